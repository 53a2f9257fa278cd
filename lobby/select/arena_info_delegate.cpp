/*
 * Provides the selection screens with the seats, the times and the local player's choices, and
 * opens the screens that fit the stage of the choice. Both room events end in UpdateAllSetInfo,
 * which rebuilds the seats and tells whether the player has confirmed; SetConfirmed then switches
 * the screens, and an event tells the views to redraw. The buttons only send requests to the room.
 * The delegate's confirmed_ follows from the seats and is never set by a button.
 */
#include "lobby/select/arena_info_delegate.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/panels/windows/window.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/pets.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/events.h"
#include "lobby/select/select_hero_delegate.h"
#include "lobby/select/select_skin_delegate.h"
#include "protocol/limits.h"

using namespace MobaRoom;
using GameUI::Window;

namespace {
// Null outside a room. It is asked for anew each time rather than kept, so callers check it on
// every use.
Ref<Room> CurRoom() { return RoomMgr::Instance().CurRoom(); }
}   // namespace

ArenaSetViewInfo::ArenaSetViewInfo(const SeatInfo& seat) {
    const Ref<Summoner> player = seat.Summoner();
    // Nobody sits there: all fields keep their defaults, and HeroState stays Null.
    if (!player) return;
    const SummonerInfo& info = *player->SummonerInfo;
    SummonerId = seat.SummonerUid();
    SummonerName = info.Name;
    HeroId = info.HeroId();
    PetId = info.PetId;
    TalentId = info.GeniusSkillId;
    // The missing hero is tested first, so a confirmed seat without a hero still counts as
    // NotSelect.
    HeroState = HeroId == 0    ? SlotState::NotSelect
                : seat.Confirm ? SlotState::Selected
                               : SlotState::Selecting;
}

std::string IArenaInfoDelegate::playerPetName() const {
    const Ref<Pet> pet = PetManager::Instance().GetPetById(playerPet());
    return pet ? pet->name : "";
}

RoomType IArenaInfoDelegate::roomType() const {
    const Ref<Room> room = CurRoom();
    // Without a room a type is still returned, so this answer doesn't tell whether there is one;
    // cutTime and cutEffect return -1 in that case.
    return room ? room->RoomInfo->Type : RoomType::Custom5V5;
}

int IArenaInfoDelegate::cutTime() const {
    const Ref<Room> room = CurRoom();
    return room ? room->cutTime : -1;
}

int IArenaInfoDelegate::cutEffect() const {
    const Ref<Room> room = CurRoom();
    return room ? room->cutEffect : -1;
}

// ---- For players in the room

Ref<SummonerInfo> BattleRoomArenaInfoDelegate::player() const {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return player ? player->SummonerInfo : nullptr;
}

int BattleRoomArenaInfoDelegate::playerHeroExpire() const {
    const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(playerHero());
    // A hero that the player doesn't have gives 0, the same as one that isn't on trial.
    return hero ? hero->ExpireTime : 0;
}

int BattleRoomArenaInfoDelegate::playerSkinExpire() const {
    const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(playerHero());
    // Skins are found through their hero, so a skin counts only together with the hero chosen now.
    const SummonerHeroSkin* const skin = hero ? hero->GetHeroSkin(playerSkin()) : nullptr;
    return skin ? skin->ExpireTime : 0;
}

void BattleRoomArenaInfoDelegate::StartBattle() {
    // Only a request. The screens change when the confirmed seat comes back through OnRoomPosInfo.
    if (const Ref<Room> room = CurRoom()) room->RaiseEvent(RoomEventDefine::ROOM_CONFIRM_SELECT_HERO_REQUEST);
}

void BattleRoomArenaInfoDelegate::DeselectHero() {
    if (const Ref<Room> room = CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_DE_SELECT_HERO_REQUEST, RoomHeroArgs{playerHero()});
}

void BattleRoomArenaInfoDelegate::SelectTalent(int id) {
    // The current talent isn't sent again.
    if (id == playerTalent()) return;
    if (!RoomHelper::SendSelected(ConfirmDataType::geniusSkillId, id))
        GameLogging::Fatal(FatalDefine::BattleRoomArenaInfoDelegateNullException,
                           "Can't choose talent {0}: there is no room", id);
}

void BattleRoomArenaInfoDelegate::OnShow() {
    using This = BattleRoomArenaInfoDelegate;
    Listen<&This::OnRoomPosInfo>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::OnInitSeat>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    // Comes before OnInitSeat, whose event may lead views to read the list of talents.
    RoomHelper::GetTalentSkillsLs(talents_);
    OnInitSeat();
}

void BattleRoomArenaInfoDelegate::OnInitSeat() {
    const bool confirmed = UpdateAllSetInfo();
    // At first confirmed_ is false, so the comparison alone would not open the hero screens; the
    // second condition does. If both values are true, the skin screen stays as it is.
    if (confirmed != confirmed_ || !confirmed) SetConfirmed(confirmed);   // the screens aren't open yet
    Raise(LobbyEvent::SELECT_SEAT_INIT, this);
}

void BattleRoomArenaInfoDelegate::OnRoomPosInfo() {
    // Switches only on a change; otherwise each update of a seat would open the screens again with
    // new delegates.
    if (const bool confirmed = UpdateAllSetInfo(); confirmed != confirmed_) SetConfirmed(confirmed);
    Raise(LobbyEvent::SELECT_SEAT_UPDATE, this);
}

bool BattleRoomArenaInfoDelegate::UpdateAllSetInfo() {
    // Cleared before the room is checked, so no seats remain from a room that is gone.
    left_.clear();
    const Ref<Room> room = CurRoom();
    if (!room) return false;
    // Finds the camp's range of seats. With five seats per camp, own seat 7 gives first = 5 and
    // the seats 5 to 9; own seat 3 gives 0 to 4.
    const int ownPos = room->RoomInfo->PlayerSeatIndex(), first = ownPos < seatsPerCamp ? 0 : seatsPerCamp;
    const bool isSolo = IsDuel(room->RoomInfo->Type);
    bool confirmed = false;
    for (int pos = first; pos < first + seatsPerCamp; ++pos) {
        const SeatInfo* const seat = room->RoomInfo->SeatAt(pos);
        // In a duel only the player's own seat is listed. The other camp is never visited, and
        // right_ stays empty.
        if (!seat || (isSolo && pos != ownPos)) continue;
        left_.emplace_back(*seat);
        // Only the player's own seat decides the result; a teammate who confirms changes just that
        // teammate's entry.
        confirmed |= pos == ownPos && left_.back().HeroState == SlotState::Selected;
    }
    return confirmed;
}

// Replaces the screens for choosing a hero with the one for its skins, or the reverse.
void BattleRoomArenaInfoDelegate::SetConfirmed(bool confirmed) {
    // Set before any screen is touched, so playerConfirm already gives the new answer to those
    // that open now.
    confirmed_ = confirmed;
    IUIUtil& ui = Core()->UI();
    constexpr const char* oneWay = "LobbyArenaSelectSingleWayHeroPanel";
    constexpr const char* heroes = "LobbyArenaSelectHeroPanel";
    constexpr const char* allHeroes = "LobbyArenaSelectFullHeroPanel";
    constexpr const char* skins = "LobbyArenaSelectSkinPanel";
    const bool singleWay = HasOneLane(RoomMgr::Instance().CurRoomType());
    if (confirmed) {
        Window::CloseAllTipPanel();
        if (singleWay) ui.Hide(oneWay);
        if (!singleWay) {
            ui.Hide(heroes);
            ui.Hide(allHeroes);
        }
        // Each opening gets a new delegate, so nothing is carried over from an earlier one.
        ui.Show(skins, {skinDelegate = make<BattleRoomSelectSkinDelegate_Common>()});
    } else {
        if (singleWay) ui.Show(oneWay, {heroDelegate = make<BattleRoomSelectHeroDelegate_SingleWay>()});
        if (!singleWay) {
            ui.Show(heroes, {heroDelegate = make<BattleRoomSelectHeroDelegate_Common>()});
            ui.Show(allHeroes, {heroDelegate = make<BattleRoomSelectHeroDelegate_Full>()});
        }
        ui.Hide(skins);
    }
    // Raised in both directions, so listeners have to ask playerConfirm which one it was.
    Raise(LobbyEvent::CONFIRMED_SELECT_HERO);
}

/*
 * Supplies the hero selection screens of someone who watches a room. Both delegates read the
 * watched player from RefereeManager, so one tap on a seat changes what their getters return.
 * SelectSeat stores that player and raises OBSERVER_TARGET_CHANGE; the pet delegate then asks for
 * the player's pets and rebuilds its list when REFEREE_SHOW_PET_INFO arrives. Room events rebuild
 * the two sides.
 */
#include "lobby/select/observe_delegates.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_competition.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/events.h"
#include "lobby/select/referee.h"
#include "native/battle/skin_ids.h"
#include "protocol/limits.h"

using namespace MobaRoom;

namespace {
// Null until a seat has been selected, and again after RefereeManager::Clear, so callers have to
// check the result.
Ref<SummonerInfo> Target() {
    const Ref<Summoner>& target = RefereeManager::Instance().currRefereeSummoner;
    return target ? target->SummonerInfo : nullptr;
}
}   // namespace

Ref<SummonerInfo> ObserveRoomArenaInfoDelegate::player() const { return Target(); }

int ObserveRoomArenaInfoDelegate::playerSkin() const {
    const int skin = IArenaInfoDelegate::playerSkin();
    return skin != 0 ? skin : DefaultSkin(playerHero());
}

std::string ObserveRoomArenaInfoDelegate::playerPetName() const {
    const Ref<PetInfo> petInfo = RefereeManager::Instance().GetSummonerPetInfo(playerSummonerId());
    if (!petInfo) return "";
    const auto pet = std::ranges::find(petInfo->petList, playerPet(), &PetInfo::PetAttrs::petId);
    const PetItemData* const row = PetItemDataMgr::Instance().Get(playerPet());
    // A pet that isn't in the list gives an empty name. A listed pet without a name of its own
    // takes the one from the item table, if it has a row there.
    return pet == petInfo->petList.end() ? "" : pet->name.empty() && row ? row->Name() : pet->name;
}

void ObserveRoomArenaInfoDelegate::OnShow() {
    using This = ObserveRoomArenaInfoDelegate;
    Listen<&This::OnRoomPosInfo>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::OnInitSeat>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    RoomHelper::GetTalentSkillsLs(talents_);
    OnInitSeat();
}

// Divides the seats by position, not by camp: an index below seatsPerCamp goes left, and
// seatsPerCamp itself is the first on the right. Referees' seats are left out. Empty seats are
// kept, except in a duel.
void ObserveRoomArenaInfoDelegate::UpdateAllSetInfo() {
    Dispose();
    const bool isSolo = IsDuel(RoomMgr::Instance().CurRoomType());
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        for (const SeatInfo& seat : room->RoomInfo->SeatsInfo)
            if (seat.Camp != Camp::Referee && (!isSolo || seat.Summoner()))
                (seat.PosIndex < seatsPerCamp ? left_ : right_).emplace_back(seat);
}

void ObserveRoomArenaInfoDelegate::OnInitSeat() {
    UpdateAllSetInfo();
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    // If the watched player isn't in the room, the first taken seat that isn't a referee's is
    // selected instead. This happens before SELECT_SEAT_INIT, so its listeners already find the
    // new target.
    if (room && !room->RoomInfo->IsInRoom(playerSummonerId())) {
        const auto& seats = room->RoomInfo->SeatsInfo;
        const auto takenSeat = std::ranges::find_if(
            seats, [](const SeatInfo& seat) { return seat.Camp != Camp::Referee && seat.Summoner(); });
        if (takenSeat != seats.end()) SelectSeat(takenSeat->PosIndex);
    }
    Raise(LobbyEvent::SELECT_SEAT_INIT, this);
}

// Rebuilds both sides but, unlike OnInitSeat, doesn't pick another player to watch.
void ObserveRoomArenaInfoDelegate::OnRoomPosInfo() {
    UpdateAllSetInfo();
    Raise(LobbyEvent::SELECT_SEAT_UPDATE, this);
    Raise(LobbyEvent::OBSERVER_SELECT_UPDATE, this);
}

void ObserveRoomArenaInfoDelegate::SelectSeat(int index) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    const SeatInfo* const seat = room ? room->RoomInfo->SeatAt(index) : nullptr;
    const Ref<Summoner> player = seat ? seat->Summoner() : nullptr;
    // Without a room, or for an empty seat, the player watched so far stays selected.
    if (!player) return;
    // Both fields have to be set before the events are raised, because listeners such as
    // RequestTargetPetInfo read the target from RefereeManager.
    RefereeManager::Instance().currRefereeIndex = index;
    RefereeManager::Instance().currRefereeSummoner = player;
    Raise(LobbyEvent::OBSERVER_TARGET_CHANGE, this);
    Raise(LobbyEvent::REFEREE_REQUEST_RUNE_INFO, player->InstanceID());
}

void ObserveRoomArenaInfoDelegate::Exit() { AskToLeaveWatchedBattle(); }

// ---- Pets

int ObserveRoomSelectPetDelegate::CurrentHeroId() const { return Target() ? Target()->HeroId() : 0; }
int ObserveRoomSelectPetDelegate::CurrentPetId() const { return Target() ? Target()->PetId : 0; }

void ObserveRoomSelectPetDelegate::OnShow() {
    using This = ObserveRoomSelectPetDelegate;
    Listen<&This::RequestTargetPetInfo>(LobbyEvent::OBSERVER_TARGET_CHANGE);
    Listen<&This::CreatePetList>(LobbyEvent::REFEREE_SHOW_PET_INFO);
    // The watched player's pets are requested from the query's callback. The reference is weak
    // because the screen may be gone by then.
    PetManager::Instance().QueryPetListData([self = Weak<This>(this)] {
        if (self) self->RequestTargetPetInfo();
    });
}

void ObserveRoomSelectPetDelegate::RequestTargetPetInfo() {
    Raise(LobbyEvent::REFEREE_REQUEST_PET_INFO, RefereeManager::Instance().currRefereeSummonerId());
}

// Ignores the pets that the event carries and looks up those of the current target. A late answer
// about a player watched earlier therefore can't put the wrong pets on the screen.
void ObserveRoomSelectPetDelegate::CreatePetList() {
    pets_.clear();
    const RefereeManager& referee = RefereeManager::Instance();
    if (const Ref<PetInfo> petInfo = referee.GetSummonerPetInfo(referee.currRefereeSummonerId()))
        for (const PetInfo::PetAttrs& pet : petInfo->petList)
            if (auto view = ViewOf(pet.petId, pet.level, pet.name)) pets_.push_back(std::move(*view));
    SortAndShow();
}

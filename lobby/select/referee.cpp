/*
 * Fetches and keeps the runes and pets of the players that a referee watches. A screen raises a
 * request event; RefereeBusiness answers from RefereeManager if it can and otherwise asks the
 * lobby. The receivers registered at the end turn the lobby's answers into response events, whose
 * handlers store the data and tell the screens. Attributes of a rune page are written into the
 * stored RunePage, whose level notifies its listeners. WatchedRunePage joins these steps for a
 * screen that shows one player's current page.
 */
#include "lobby/select/referee.h"
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/events.h"
#include "net/ask_lobby.h"
#include "net/receivers.h"
#include "protocol/messages/observe.h"

using namespace GameMsg;

Ref<PetInfo> RefereeManager::GetSummonerPetInfo(const std::string& uid) const {
    const auto found = pets_.find(uid);
    return found == pets_.end() ? nullptr : found->second;
}

// Null if the player's pages aren't stored, or if none of them has this id.
Ref<RunePage> RefereeManager::GetRunePage(const std::string& uid, int pageId) const {
    const auto found = pages_.find(uid);
    if (found == pages_.end()) return nullptr;
    const auto page =
        std::ranges::find(found->second, pageId, [](const auto& each) { return each->RunePageID; });
    return page == found->second.end() ? nullptr : *page;
}

// Runs on each change of room through RefereeBusiness::OnRoom, so that neither the target nor the
// stored data is carried into another room.
void RefereeManager::Clear() {
    currRefereeIndex = 0;
    currRefereeSummoner = nullptr;
    pets_.clear();
    pages_.clear();
}

// ---- Requests to the lobby. Its responses don't say which player they are about.

static RefereeManager& RefereeData() { return RefereeManager::Instance(); }

void RefereeBusiness::OnStart() {
    using This = RefereeBusiness;
    Listen<&This::OnAskRunes>(LobbyEvent::REFEREE_REQUEST_RUNE_INFO);
    Listen<&This::OnRunes>(LobbyEvent::REFEREE_RESPONSE_RUNE_INFO);
    Listen<&This::OnAskPage>(LobbyEvent::REFEREE_REQUEST_RUNE_PAGE_ATTRS);
    Listen<&This::OnPage>(LobbyEvent::REFEREE_RESPONSE_RUNE_PAGE_ATTRS);
    Listen<&This::OnAskPets>(LobbyEvent::REFEREE_REQUEST_PET_INFO);
    Listen<&This::OnPets>(LobbyEvent::REFEREE_RESPONSE_PET_INFO);
    Listen<&This::OnClear>(LobbyEvent::REFEREE_CLEAR_DATA);
    MobaRoom::RoomMgr::Instance().CurRoomID_TNF.AddListener(whileRunning.bind<&This::OnRoom>(this));
}

void RefereeBusiness::OnRoom() {
    OnClear();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return;
    const MobaRoom::SeatInfo* const seat = MobaRoom::RoomMgr::Instance().MySeatInfo();
    // Otherwise the player would remain the last room's referee.
    player->Camp = seat ? seat->Camp : MobaRoom::Camp();
}

void RefereeBusiness::OnAskRunes(const std::string& uid) {
    if (RefereeData().HasRunePageList(uid)) return Raise(LobbyEvent::REFEREE_SHOW_RUNE_INFO, uid);
    TellLobby<&ObserveAllRunePagesRequest::TargetId>(uid);
}

void RefereeBusiness::OnRunes(const ObserveAllRunePagesResponse& answer) {
    // The request tells whose pages these are. Without it the answer can't be assigned to a player
    // and is dropped.
    const auto request = AnsweredRequest<ObserveAllRunePagesRequest>();
    if (!request) return;
    const std::string& uid = *request->TargetId;
    // Pages that are already stored are skipped. If a player was requested twice before the first
    // answer, the second adds no duplicates, and screens keep the same RunePage objects that
    // OnPage fills in.
    for (const auto& page : answer.RunePageInfo)
        if (!RefereeData().GetRunePage(uid, page.PageId))
            RefereeData().AddRunePage(uid, make<RunePage>(page.PageId, *page.Name));
    // Pages of a player who is no longer watched are stored for later, but not shown.
    if (uid == RefereeData().currRefereeSummonerId()) Raise(LobbyEvent::REFEREE_SHOW_RUNE_INFO, uid);
}

// Unlike the list of pages, attributes are requested each time, even if the stored page already
// has some.
void RefereeBusiness::OnAskPage(const RunePageAttrsArgs& request) {
    TellLobby<&ObserveRunePageAttrsRequest::TargetId, &ObserveRunePageAttrsRequest::PageId>(
        request.targetId, request.runePageId);
}

void RefereeBusiness::OnPage(const ObserveRunePageAttrsResponse& answer) {
    using enum RuneAttributeType;
    const auto request = AnsweredRequest<ObserveRunePageAttrsRequest>();
    const Ref<RunePage> page =
        request ? RefereeData().GetRunePage(*request->TargetId, request->PageId) : nullptr;
    // OnRunes has to have stored the page first; otherwise there is nothing to fill in.
    if (!page) return;
    const auto& attributes = answer.PageAttrs;
    for (const auto& [type, value] : {std::pair(Attack_Power, attributes.Attack),
                                      {Attack_Speed, attributes.AttackSpeed},
                                      {Attack_Vampire, attributes.Vampire},
                                      {Armor_Penetration, attributes.ArmorThroughIns},
                                      {Armor_Power, attributes.Defence},
                                      {Cooling_Down, attributes.DecCdModulus},
                                      {HP_Limit, attributes.Health},
                                      {HP_Replay, attributes.RestoreHealth},
                                      {Magic_Reply, attributes.RestoreMana},
                                      {Magic_Resistance, attributes.MagicDefence},
                                      {Spell_Peneration, attributes.MagicArmorThroughInc},
                                      {Spell_Power, attributes.MagicAttack}}) {
        // An attribute of zero adds no entry to the page's list.
        if (value == 0) continue;
        auto& sums = page->LstRunePageAttr;
        // An entry of the same type is overwritten, so a repeated answer for a page doesn't list
        // its attributes twice.
        const auto found = std::ranges::find(sums, type, &RunePageAttr::RuneAttrType);
        (found == sums.end() ? sums.emplace_back(RunePageAttr{type}) : *found).RunePageAttrValue = value;
    }
    const auto& level = answer.TotalLevel;
    // The order has to match LstRuneCategory, as the loop pairs the two by index, and each
    // category needs a value here. With four categories, levels of 3, 0, 2 and 1 give a total of
    // 6.
    const int levels[] = {level.Miyin, level.Fayin, level.Hunyin, level.Jinghua};
    int total = 0;
    for (std::size_t i = 0; i < page->LstRuneCategory.size(); ++i) {
        page->LstRuneCategory[i]->Level.SetValue(levels[i]);
        total += levels[i];
    }
    // Has to come last, so that listeners find the attributes and the levels of the categories
    // already filled in.
    page->RuneTotalLevel.SetValue(total);   // notifies the screens
}

// A player without pets is stored with an empty list, so the lobby isn't asked about them again
// until the data is cleared.
void RefereeBusiness::OnAskPets(const std::string& uid) {
    if (const Ref<PetInfo> pets = RefereeData().GetSummonerPetInfo(uid))
        return Raise(LobbyEvent::REFEREE_SHOW_PET_INFO, pets);
    TellLobby<&ObserveAllPetsRequest::TargetId>(uid);
}

void RefereeBusiness::OnPets(const ObserveAllPetsResponse& answer) {
    const auto request = AnsweredRequest<ObserveAllPetsRequest>();
    if (!request) return;
    const auto pets = make<PetInfo>();
    pets->uid = *request->TargetId;
    for (const auto& pet : answer.ArrPets) pets->petList.push_back({pet.PetId, *pet.Name, pet.Level});
    RefereeData().AddSummonerPetInfo(pets);
    // Raised for whichever player was requested, watched or not. Listeners have to check whose
    // pets they show.
    Raise(LobbyEvent::REFEREE_SHOW_PET_INFO, pets);
}

// ---- For screens

void WatchedRunePage::Follow() {
    // Nothing is reported yet: shown_ is first called after the next REFEREE_SHOW_RUNE_INFO.
    // Follow therefore has to come before the request for the player's runes.
    ListenTo<&WatchedRunePage::OnPlayer>(listening_, this, LobbyEvent::REFEREE_SHOW_RUNE_INFO);
}

void WatchedRunePage::Unfollow() {
    // Both subscriptions go before the player does, because OnPageId uses player_ without checking
    // it.
    listening_.Clear();
    playerListening_.Clear();
    player_ = nullptr;
}

void WatchedRunePage::OnPlayer(const std::string& uid) {
    // The previous player's listener has to go first. Otherwise a change of their page would be
    // looked up under the new player's id.
    playerListening_.Clear();
    player_ = SummonerMgr::Instance().GetSummoner(uid);
    if (player_)
        player_->SummonerInfo->RunePageNotifier.AddListener(
            playerListening_.bind<&WatchedRunePage::OnPageId>(this));
}

void WatchedRunePage::OnPageId(int pageId) {
    RunePageAttrsArgs request{player_->InstanceID(), pageId};
    Raise(LobbyEvent::REFEREE_REQUEST_RUNE_PAGE_ATTRS, request);
    // Shows the page at once, perhaps still without attributes; OnPage adds them and notifies
    // through RuneTotalLevel. The page is null if it isn't stored.
    shown_(RefereeData().GetRunePage(player_->InstanceID(), pageId));
}

void RegisterReferee() {
    // RefereeBusiness listens to events, not to messages, so a response reaches it only through an
    // entry here.
    static constexpr Receiver receivers[] = {
        Receive<ObserveAllPetsResponse>().Tip().RaiseMessage(LobbyEvent::REFEREE_RESPONSE_PET_INFO),
        Receive<ObserveAllRunePagesResponse>().Tip().RaiseMessage(LobbyEvent::REFEREE_RESPONSE_RUNE_INFO),
        Receive<ObserveRunePageAttrsResponse>().Tip().RaiseMessage(
            LobbyEvent::REFEREE_RESPONSE_RUNE_PAGE_ATTRS),
    };
    Receivers::Add(receivers);
    UniverseClasses::Add<RefereeManager, RefereeBusiness>();
}

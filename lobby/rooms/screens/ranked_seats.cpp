/*
 * Fills one seat of a ranked team with its player's name, rank, score and penalties, or shows it
 * as free. The constructors supply control names, switches and an error code; the behaviour is in
 * the base class. Refresh looks up the seat, keeps its player in summoner_ and draws everything,
 * after which events, value listeners and a check once a second redraw parts from summoner_. Seats
 * reach each other through LOBBY_SHOW_MEMOP_ROOM, so that opening one menu closes the others.
 */
#include "lobby/rooms/screens/ranked_seats.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/seat_actions.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
// Skips a control that the layout lacks. An empty text also hides the control, and a later text
// brings it back.
template <class T> void ShowText(const Ctl<T>& text, const std::string& words) {
    if (!text) return;
    text->SetText(words);
    text->SetActive(!words.empty());
}
}   // namespace

// Controls marked optional are tested before use. Others, such as head and stateText, are
// dereferenced without a test, so a new layout has to have them.
RankedSeat::Face::Face(const Names& names)
    : head(this, names.head),
      icon(this, names.icon),
      master(this, names.master),
      sign(this, names.sign, optional),
      scoreText(this, names.score),
      stateText(this, names.state),
      rankText(this, names.rank, optional),
      freezeText(this, names.freeze, optional),
      reputationText(this, names.reputation, optional),
      emptyButton(this, names.empty, optional) {}

RankedSeat::RankedSeat(const Names& names) : names_(names), face_(names) {}

// With centersPlayer off, Index is the position in the room itself. With progress off, other
// players' seats show the plain score, and only the player's own adds the next level's.
LobbyArenaRankRoomSlotIndex::LobbyArenaRankRoomSlotIndex()
    : RankedSeat({.head = "HeadImage",
                  .icon = "Icon",
                  .score = "Score",
                  .state = "StateText",
                  .master = "MasterSign",
                  .sign = "Sign",
                  .rank = "Rank",
                  .freeze = "FreezeScoreText",
                  .reputation = "ReputationText",
                  .empty = "Empty",
                  .centersPlayer = false,
                  .progress = false,
                  .asksOnce = false}) {}

LobbyFiveRankMasterSlotIndex::LobbyFiveRankMasterSlotIndex()
    : RankedSeat({.head = "MasterHeadImg",
                  .icon = "LadderLevelImg",
                  .score = "MasterScore",
                  .state = "punishmentText",
                  .master = "isMasterTag",
                  .sign = "MasterLadderMedalImg",
                  .rank = "RankPos",
                  .freeze = "TiredScore",
                  .faultCode = FatalDefine::LobbyFiveRankMasterSlotIndexNullException}) {}

LobbyFiveRankMemberSlotIndex::LobbyFiveRankMemberSlotIndex()
    : RankedSeat({.head = "MemberHeadImg",
                  .icon = "MemberLadderImg",
                  .score = "MemberScoreText",
                  .state = "punishmentText",
                  .master = "isMasterTag",
                  .empty = "Empty",
                  .faultCode = FatalDefine::LobbyFiveRankMemberSlotIndexNullException}) {}

// The controls have to be bound before handlers are attached to them, and the menu has to exist
// before the events arrive, since OnShowOperation uses it without a test.
void RankedSeat::OnInit() {
    UIContentItem::OnInit();
    face_.Bind(*this, "Seat");
    menu_ = make<SeatMenu>(*this, names_.asksOnce);
    if (face_.emptyButton) face_.emptyButton->onClick.Add(bind<&This::OnInvite>(this));
    if (face_.headButton) face_.headButton->onClick.Add(bind<&This::OnHeadBtnClick>(this));

    ListenTo<&This::OnShowOperation>(listening_, this, LobbyEvent::LOBBY_SHOW_MEMOP_ROOM);
    ListenTo<&This::RefreshRankInfo>(listening_, this, LobbyEvent::LOBBY_RANKLIST_GET_KINGRANK);
    UserInfoManager& user = UserInfoManager::Instance();
    user.Reputation.AddListener(listening_.bind<&This::RefreshOwnState>(this));
    user.freezeLadderScore.AddListener(listening_.bind<&This::RefreshOwnState>(this));
}

void RankedSeat::OnDispose() {
    // Listening ends first; otherwise OnShowOperation could reach a menu that is already gone.
    listening_.Clear();
    menu_ = nullptr;
    UIContentItem::OnDispose();
}

void RankedSeat::OnUpdate(float elapse) {
    UIContentItem::OnUpdate(elapse);
    menu_->OnUpdate();
    // The menu runs every frame, the state once a second, so that the time shown for a punishment
    // keeps up. What exceeds a second is dropped: frames of 0.4 s add up to 1.2 on the third,
    // which redraws and restarts at 0.
    if ((elapsed_ += elapse) < 1) return;
    elapsed_ = 0;
    ShowState();
}

// Without centersPlayer, Index is the position in the room. With it, Index picks an entry of the
// sorted list, whose PosIndex leads back to the room's own seat: if entry 0 has PosIndex 3, Index
// 0 shows SeatAt(3). Null without a room or past the list's end.
SeatInfo* RankedSeat::Seat() const {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room || !names_.centersPlayer) return room ? room->RoomInfo->SeatAt(Index) : nullptr;
    const auto seats = RoomMgr::Instance().SortSeatInfo();
    const SeatInfo* const seat = Index < int(seats.size()) ? seats[Index] : nullptr;
    return seat ? room->RoomInfo->SeatAt(seat->PosIndex) : nullptr;
}

void RankedSeat::Refresh() {
    const SeatInfo* const seat = Seat();
    // A missing room is logged as an error, a missing seat in an existing room as fatal. Both go
    // on without a player, which empties the menu and shows the seat as free.
    if (!RoomMgr::Instance().CurRoom())
        GameLogging::Error("Can't show a seat: the room no longer exists");
    else if (!seat)
        GameLogging::Fatal(names_.faultCode, "The room has no seat {0}", Index);
    summoner_ = seat ? seat->Summoner() : nullptr;
    menu_->SetPlayer(summoner_);
    if (!summoner_) return ShowEmpty();
    const SummonerInfo& info = *summoner_->SummonerInfo;
    PlayerRow::ShowHead(*face_.head, info.LookFace);
    face_.head->SetActive(true);
    if (face_.emptyButton) face_.emptyButton->SetActive(false);
    if (face_.headButton) face_.headButton->SetActive(!IsOwnSeat());
    face_.master->SetActive(summoner_->IsMaster());
    face_.name->SetPlayer(info.Look());
    face_.name->SetSeatColor(IsOwnSeat());
    ShowState();
    RefreshRankInfo();
}

void RankedSeat::ShowEmpty() {
    face_.head->SetActive(false);
    if (face_.emptyButton) face_.emptyButton->SetActive(true);
    if (face_.headButton) face_.headButton->SetActive(false);
    for (const auto* const image : {&face_.icon, &face_.master, &face_.namebg, &face_.sign})
        if (*image) (*image)->SetActive(false);
    face_.name->SetPlayer({});
    for (const auto* const text :
         {&face_.scoreText, &face_.stateText, &face_.rankText, &face_.freezeText, &face_.reputationText})
        ShowText(*text, "");
}

// Shows how long the player may not join matches, or else that their reputation is too low for ranked ones.
void RankedSeat::ShowState() {
    if (!summoner_) return;
    SeatActions::ShowPunishment(*face_.stateText, *summoner_);
    const UserInfoManager& user = UserInfoManager::Instance();
    const int reputation = IsOwnSeat() ? user.Reputation.Value() : summoner_->SummonerInfo->ReputationScore;
    // Has to follow ShowPunishment, as it reads whether that left the state text visible. A
    // reputation equal to the required one isn't low: with 60 required, 59 shows the note and 60
    // doesn't.
    const bool low = reputation < user.ReqRankReputation && !face_.stateText->Active();
    ShowText(face_.reputationText, low ? LocalText("Room.ReputationCode", reputation) : "");
}

void RankedSeat::RefreshOwnState() {
    if (!IsOwnSeat()) return;
    ShowState();
    const int frozenScore = UserInfoManager::Instance().freezeLadderScore.Value();
    ShowText(face_.freezeText, frozenScore > 0 ? LocalText("Room.FreezeLadderScore", frozenScore) : "");
}

void RankedSeat::RefreshRankInfo() {
    if (!summoner_) return;
    const SummonerInfo& info = *summoner_->SummonerInfo;
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const int level = std::max(1, info.LadderLevel);
    const RankNameIconData* const row = ranks.Get(level);
    if (!row) return GameLogging::Fatal(names_.faultCode, "Rank {0} is missing from the rank table", level);
    if (face_.sign) face_.sign->SetSpriteAsync(row->smallSignPath);
    if (face_.sign) face_.sign->SetActive(true);
    face_.icon->SetSpriteAsync(ranks.GetRankIconPath(level, info.LadderStatusFlag));
    face_.icon->SetActive(true);
    face_.namebg->SetActive(true);
    RefreshOwnState();

    const bool isKing = level >= UserInfoManager::KingLevel;
    // ServerRank counts from 0: a value of 0 is shown as rank 1, and -1 gives 0, which hides the
    // text.
    const int serverRank = UserInfoManager::Instance().ServerRank.Value() + 1;
    ShowText(face_.rankText,
             isKing && IsOwnSeat() && serverRank >= 1 ? LocalText("RankRoom.ServerRank", serverRank) : "");
    // From KingLevel on, the next row isn't looked up. Below it, a score of 120 with a next
    // minScore of 200 reads 120/200.
    if (isKing || !(IsOwnSeat() || names_.progress))
        return ShowText(face_.scoreText, LocalText("RankRoom.Score", info.Score));
    if (const RankNameIconData* const next = ranks.Get(level + 1))
        return ShowText(face_.scoreText, Format("{0}/{1}", info.Score, next->minScore));
    GameLogging::Fatal(names_.faultCode, "The next rank, {0}, is missing from the rank table", level + 1);
}

// ---- The menu

void RankedSeat::OnShowOperation(int index) {
    // An index of -1 matches no seat and so closes every menu.
    if (index != Index) menu_->Close();
}

void RankedSeat::OnHeadBtnClick() {
    if (!summoner_) return;
    // Sent only when the menu is about to open. This seat ignores the event, as the index is its
    // own.
    if (!menu_->IsOpen()) Raise(LobbyEvent::LOBBY_SHOW_MEMOP_ROOM, Index);
    menu_->Toggle();
}

void RankedSeat::OnInvite() {
    if (summoner_) return;
    Raise(LobbyEvent::OPEN_INVITE_FRIEND_LIST);
    Raise(LobbyEvent::LOBBY_SHOW_MEMOP_ROOM, -1);
}
}   // namespace GameUI

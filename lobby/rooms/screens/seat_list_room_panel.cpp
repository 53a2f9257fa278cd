/*
 * Keeps at most one seat's menu open in a room drawn as lists, and fills the rows. The panel holds
 * the number of the open seat in tip_, and a row compares it with its own seat to decide whether
 * its menu shows. Taps go from a row to OpenTip, which redraws through RefreshSeats and
 * RefreshView.
 */
#include "lobby/rooms/screens/seat_list_room_panel.h"
#include "lobby/friends/events.h"
#include "lobby/rooms/events.h"

namespace GameUI {
using namespace MobaRoom;

void SeatListRoomPanel::OnShow() {
    tip_ = -1;
    LobbyArenaBaseRoomPanel::OnShow();
    mapNameText->SetText(MapName());
    Listen<&SeatListRoomPanel::RefreshSeats>(LobbyEvent::FRIEND_REFRESH_LISTDATA);
    Listen<&SeatListRoomPanel::CloseAllTips>(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void SeatListRoomPanel::OnHide() {
    LobbyArenaBaseRoomPanel::OnHide();
    tip_ = -1;
}

void SeatListRoomPanel::OpenTip(int pos) {
    // Closing when nothing is open skips the redraw; opening a seat that is open already still
    // redraws.
    if (tip_ == -1 && pos == -1) return;
    tip_ = pos;
    RefreshSeats();
}

bool SeatListRoomPanel::HasTip(const SeatInfo& seat) const {
    const Ref<Summoner> summoner = seat.Summoner();
    return summoner && !summoner->IsPlayer();
}

void SeatListRoomPanel::RefreshSeats() {
    const Ref<Room> room = CurRoom();
    const SeatInfo* const seat = room ? room->RoomInfo->SeatAt(tip_) : nullptr;
    if (!seat || !HasTip(*seat)) tip_ = -1;   // the player has left
    // Follows the check above, so that the button goes away together with the menu of a player who
    // has left.
    closeAllTipButton->SetActive(tip_ >= 0);
    RefreshView();
}

SeatRow::SeatRow(SeatListRoomPanel& panel, const char* tip) : panel_(panel), tip(this, tip) {}

SeatInfo* SeatRow::Seat() const {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    return room ? room->RoomInfo->SeatAt(Pos()) : nullptr;
}

void SeatRow::OnRefresh() {
    const SeatInfo* const seat = Seat();
    if (!seat) return;
    summoner_ = seat->Summoner();
    hasBar->SetActive(bool(summoner_));
    emptyBar->SetActive(!summoner_);
    tip->SetActive(summoner_ && IsOpen());
    ShowState();
    if (!summoner_) return;
    if (IsOpen()) Item()->UiRect().SiblingAsLast();   // over the rows beside it
    SeatActions::ShowPlayer(*summoner_, *headIcon, *headFrame, *nameBar);
    masterFlag->SetActive(summoner_->IsMaster());
    headButton->SetActive(!summoner_->IsPlayer());
    SeatActions::SetGray(*kickOutButton, !SeatActions::PlayerIsMaster() || RoomMgr::Instance().IsMatching());
    SeatActions::SetGray(*addFriendButton, summoner_->IsFriend);
}

void SeatRow::ShowState() {
    if (!stateText) return;
    if (summoner_) return SeatActions::ShowPunishment(*stateText, *summoner_, IsCovered());
    stateText->SetActive(false);
}

void SeatRow::OnUpdate(float elapse) {
    // Draws the state again about once a second, so that the time shown moves on without a redraw
    // of the whole row.
    if ((elapsed_ += elapse) < 1) return;
    elapsed_ = 0;
    ShowState();
}

void SeatRow::OnKickOutBtnClick() {
    if (!summoner_) return;
    // A reference of its own, because closing the menu redraws the rows, which may put someone
    // else or nobody into summoner_ before Kick runs.
    const Ref<Summoner> player = summoner_;
    panel_.OpenTip(-1);
    SeatActions::Kick(*player);
}

void SeatRow::OnAddFriendBtnClick() {
    if (!summoner_) return;
    const Ref<Summoner> player = summoner_;
    panel_.OpenTip(-1);
    SeatActions::AddFriend(*player);
}
}   // namespace GameUI

/*
 * Runs the menu that opens over one seat, for kicking, befriending and permitting invitations.
 * SetPlayer says whom it is about, and OnUpdate redraws the buttons from the current state, so it
 * must run again for changes to appear while the menu is open. Requests go out through
 * SeatActions, and answers come back as lobby events that the constructor subscribes to. Whether
 * the frame is active is itself the open state.
 */
#include "lobby/rooms/screens/seat_menu.h"
#include "core/events/listen.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/events.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/seat_actions.h"
#include "protocol/messages/friend_requests.h"

namespace GameUI {
void SeatPart::Bind(UIComponent& seat, std::string_view name) {
    frame = UITools::FindChild<UIContainer>(name, seat);
    if (!frame) throw std::invalid_argument("a seat's layout has no container " + std::string(name));
    BindControls(*frame);
    seat_ = &seat;
}

void SeatPart::ShowInFront() {
    frame->SetActive(true);
    seat_->UiRect().SiblingAsLast();
    // Last among its siblings, the seat lies over its neighbours; the same for its parent puts it
    // over seats in other groups.
    if (UIComponent* const seats = seat_->Parent()) seats->UiRect().SiblingAsLast();
}

SeatMenu::SeatMenu(UIComponent& seat, bool asksOnce) : asksOnce_(asksOnce) {
    Bind(seat, "OperateArea");
    ListenTo<&This::OnFriendRefresh>(listening_, this, LobbyEvent::FRIEND_REFRESH);
    ListenTo<&This::OnFriendRequestSent>(listening_, this, LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE);
    ListenTo<&This::Close>(listening_, this, LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void SeatMenu::SetPlayer(const Ref<Summoner>& player) {
    // The same player again leaves an open menu alone; a different one closes it and drops the
    // mark of the request made to the former.
    if (player == player_) return;
    Close();
    player_ = player;
    hasRequestedFriend_ = false;
}

void SeatMenu::Toggle() {
    if (IsOpen()) return Close();
    ShowInFront();
    // The button receives all taps beside the menu.
    closeButton->UiRect().SetPositionWorld({0, 0, frame->UiRect().PositionWorld().z});
    // Needs the frame to be active already, as OnUpdate returns at once for a closed menu and the
    // buttons would keep an old state.
    OnUpdate();
    if (onToggled) onToggled(true);
}

void SeatMenu::Close() {
    if (!IsOpen()) return;
    frame->SetActive(false);
    if (onToggled) onToggled(false);
}

void SeatMenu::OnUpdate() {
    if (!IsOpen() || !player_) return;
    const bool canManage = SeatActions::PlayerIsMaster() && !MobaRoom::RoomMgr::Instance().IsMatching();
    SeatActions::SetGray(*kickButton, !canManage);
    SeatActions::SetGray(*permissionsButton, !canManage || player_->SummonerInfo->InvitePermission);

    const Ref<SummonerArena> request = SummonerArenaManager::Instance().FindOrAdd(player_->InstanceID());
    const int secondsLeft = request->SecondsLeft();
    // The note takes the button's place while a request runs, unless the two are friends by now or
    // asksOnce_ keeps the gray button instead.
    const bool hasNote = request->isRequestFriend && !player_->IsFriend && !asksOnce_;
    SeatActions::SetGray(*addFriendButton, player_->IsFriend || (hasRequestedFriend_ && asksOnce_));
    addFriendButton->SetActive(!hasNote);
    sendAddFriend->SetActive(hasNote);
    if (friendTimeText) friendTimeText->SetText(std::to_string(secondsLeft));
}

void SeatMenu::OnHide() {
    Close();
    hasRequestedFriend_ = false;
}

void SeatMenu::OnKick() {
    if (!player_ || !SeatActions::PlayerIsMaster()) return;
    // Closes this menu too, through the listener from the constructor; player_ survives that, so
    // Kick can still use it.
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
    SeatActions::Kick(*player_);
}

void SeatMenu::OnAllowInvite() {
    if (player_) SeatActions::AllowInvite(player_->InstanceID());
    Close();
}

void SeatMenu::OnAddFriend() {
    if (player_ && !player_->IsFriend) SeatActions::AddFriend(*player_);
}

void SeatMenu::OnFriendRequestSent(const GameMsg::FriendRequestMakeFriendResponse& answer) {
    SummonerArenaManager& requests = SummonerArenaManager::Instance();
    // The answer is matched by curAddSummonerUid, so that a menu for another player ignores it; a
    // code other than 0 changes nothing.
    if (!player_ || int(answer.Code) != 0 || requests.curAddSummonerUid != player_->InstanceID()) return;
    Close();
    hasRequestedFriend_ = true;
    requests.FindOrAdd(player_->InstanceID())->Start();
}

void SeatMenu::OnFriendRefresh() {
    if (player_) SummonerArenaManager::Instance().FindOrAdd(player_->InstanceID())->End();
}
}   // namespace GameUI

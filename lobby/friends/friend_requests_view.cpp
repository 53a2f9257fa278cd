/*
 * Shows whether others can send friend requests and asks the lobby to change it, with the base
 * class tied to the answer to SetFriendFlag.
 */
#include "lobby/friends/friend_requests_view.h"
#include "core/settings/setting_mgr.h"
#include "lobby/friends/friend_requests.h"
#include "protocol/messages/friend_requests.h"

namespace GameUI {
FriendRequestsView::FriendRequestsView()
    : LobbySwitchView("FriendRequestsSlider", GameMsg::ELobbyMsgProto::SetFriendFlag) {}

// A set bit means blocked, so FriendFlag 0 or 2 shows the switch on, and 1 or 3 shows it off.
bool FriendRequestsView::IsOn() const { return !(SettingMgr::Instance().FriendFlag & 1); }
void FriendRequestsView::SendRequest(bool on) { FriendRequests::AllowRequests(on); }
}   // namespace GameUI

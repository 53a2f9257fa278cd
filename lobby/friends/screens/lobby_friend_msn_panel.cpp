/*
 * Lists the friend requests waiting in SummonerFriendMgr and sends the player's answers. Rows hold
 * no copy but look up their request by index whenever they are drawn or tapped, and the refresh
 * event makes the panel show the list anew. A single answer removes its request as soon as it is
 * sent, while refusing all of them empties the list only when the event for it arrives.
 */
#include "lobby/friends/screens/lobby_friend_msn_panel.h"
#include "core/events/ui_event_manager.h"
#include "lobby/chat/chat_data.h"
#include "lobby/common/events.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/friends/summoner_friend_mgr.h"

namespace GameUI {
static auto& PendingRequests() { return SummonerFriendMgr::Instance().MFriendMsnList; }

void LobbyFriendMSNPanel::OnShow() {
    Listen<&LobbyFriendMSNPanel::Refresh>(LobbyEvent::REFRESH_FRIENDMSN_VIEW);
    Listen<&LobbyFriendMSNPanel::OnAllRefused>(LobbyEvent::REFRESH_FRIENDMSN_ALL_VIEW);
    Refresh();
}

void LobbyFriendMSNPanel::Refresh() {
    const int count = int(PendingRequests().size());
    emailListContent->SetActive(count > 0);
    emailBoxInfoBg->SetActive(count > 0);
    notEmail->SetActive(count == 0);
    gridList->Show(PendingRequests());
}

void LobbyFriendMSNPanel::SendCleanUpFriendList() { FriendRequests::RefuseAll(); }

void LobbyFriendMSNPanel::OnAllRefused() {
    // The list is emptied before Refresh, which takes the visible parts from its size, and before
    // the event that has the red points checked.
    PendingRequests().clear();
    Refresh();
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

void LobbyFriendMSNPanel::LobbyFriendMSNUIListItemBusiness::OnRefresh() {
    const auto request = Entry(PendingRequests());
    if (!request) return;
    titleText->SetText(LocalText("Friend.RequestAdd", request->name));
    infoText->SetText(request->info.empty() ? "" : ChatTools::CheckChatString(request->info));
}

void LobbyFriendMSNPanel::LobbyFriendMSNUIListItemBusiness::AcceptMakeFriend() {
    Answer(&FriendRequests::Accept);
}

void LobbyFriendMSNPanel::LobbyFriendMSNUIListItemBusiness::RefuseMakeFriend() {
    Answer(&FriendRequests::Refuse);
}

void LobbyFriendMSNPanel::LobbyFriendMSNUIListItemBusiness::Answer(bool (*answer)(const std::string& uid)) {
    const auto request = Entry(PendingRequests());
    if (!request) return;
    // The copy keeps the uid valid while ForgetRequest changes the list. If the answer couldn't be
    // sent, the request stays and can be answered again.
    const std::string uid = request->uid;
    if (answer(uid)) SummonerFriendMgr::Instance().ForgetRequest(uid);
}
}   // namespace GameUI

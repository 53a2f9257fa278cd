/*
 * Keeps the red dots of the friends window up to date and shows the help button on the tab it
 * belongs to. The number of unread messages comes from a listener on the chat model, while the dot
 * for requests is worked out again after either of two lobby events.
 */
#include "lobby/friends/screens/lobby_main_friend_panel.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/common/events.h"
#include "lobby/common/top_bar.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/guide/function_guide.h"
#include "lobby/mail/events.h"
#include "lobby/windows/rule_data.h"

namespace GameUI {
void LobbyMainFriendPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "MainFriendPanelTitle", {}, "NavigationBar");
}

void LobbyMainFriendPanel::OnShow() {
    FunctionGuideHelper::Check(FunctionGuideHelper::MainFriendGuide);
    LobbyChatModel().AllFriendUnreadNum.AddListener(whileShown.bind<&LobbyMainFriendPanel::OnUnread>(this));
    Listen<&LobbyMainFriendPanel::ShowRequests>(LobbyEvent::LOBBY_RED_STATE);
    Listen<&LobbyMainFriendPanel::ShowRequests>(LobbyEvent::LOBBY_EMAIL_NEWEMAILHINT_REFRESH);
    // The events report later changes, so the state at opening has to be read once here.
    ShowRequests();
}

void LobbyMainFriendPanel::ShowRequests() {
    requestsRedPoint->SetActive(!SummonerFriendMgr::Instance().MFriendMsnList.empty());
}

void LobbyMainFriendPanel::OnUnread(int count) {
    // The text has room for two digits: 99 is shown as "99", 100 as "...". At 0 the dot is hidden.
    redNumText->SetText(count > 99 ? "..." : std::to_string(count));
    redPoint->SetActive(count > 0);
}

void LobbyMainFriendPanel::OnHelp() {
    UIHelper::ShowPanel("LobbyRuleDesPanel", {ruleType = ERuleType::FriendInvite});
}

// The help explains invite codes.
void LobbyMainFriendPanel::OnTab(UIRadio& tab) { helpButton->SetActive(tab.Key == "FriendInvit"); }
}   // namespace GameUI

/*
 * Ties the lobby's main part to the rest of the program. RegisterLobbyMain hands over a table of
 * network messages with their reactions, then the classes of panels, components, data managers and
 * businesses. Most messages in the table become lobby events for whoever listens; two have a
 * function here, which gives the player feedback.
 */
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "engine/template.h"
#include "lobby/chat/events.h"
#include "lobby/lobby_module.h"
#include "lobby/main/broadcasts/broadcast_business.h"
#include "lobby/main/broadcasts/kill_broadcasts.h"
#include "lobby/main/broadcasts/lobby_use_broad_panel.h"
#include "lobby/main/broadcasts/message_broad_panel.h"
#include "lobby/main/client_day.h"
#include "lobby/main/events.h"
#include "lobby/main/feedback_panels.h"
#include "lobby/main/growth_guide.h"
#include "lobby/main/lobby_business.h"
#include "lobby/main/lobby_introduce_panel.h"
#include "lobby/main/lobby_main_money_panel.h"
#include "lobby/main/lobby_main_new_panel.h"
#include "lobby/main/lobby_more_patterns.h"
#include "lobby/main/lobby_msg_business.h"
#include "lobby/main/rule_panels.h"
#include "net/receivers.h"
#include "protocol/messages/broadcasts.h"
#include "protocol/messages/players.h"

using namespace GameUI;
using namespace GameMsg;

static void OnBroadcast(const UserBroadcastResponse&) {
    // Confirms to the player first, then lets listeners update the number of broadcasts.
    Window::Hint("LobbyBrBroadcastOkHint");
    Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_NUMBER);
}

static void OnProblemSubmitted(const UserSubmitBugReceive& answer) {
    if (answer.Code != 0) return;   // the panel stays open, with the player's text
    Window::Hint("UserSubmitResponse");
    // There may be no scene in focus, and then there is no panel to close. The hint has been shown
    // by then in either case.
    if (SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene())
        scene->Core().UI().Hide("LobbyComplainPanel");
}

// The three broadcast channels share one event, so listeners can't tell them apart by the event
// alone. The last row has no Tip(), as its function looks at the code itself. Static storage keeps
// the table alive after the registration.
static constexpr Receiver receivers[] = {
    Receive<UserBroadcastResponse>().Tip().Call<OnBroadcast>(),
    Receive<PushBroadcastWroldChannel>().RaiseMessage(LobbyEvent::LOBBY_GET_BROADCAST_DATA),
    Receive<PushBroadcastGroupChannel>().RaiseMessage(LobbyEvent::LOBBY_GET_BROADCAST_DATA),
    Receive<PushBroadcastItemChannel>().RaiseMessage(LobbyEvent::LOBBY_GET_BROADCAST_DATA),
    Receive<GetChatRoleDocResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_REFRESH_WORLDCHANNEL_DATA),
    Receive<UserSubmitBugReceive>().Call<OnProblemSubmitted>(),
};

void RegisterLobbyMain() {
    Receivers::Add(receivers);
    // Other code names some of these panels in strings: the menus open LobbyComplainPanel, the
    // mode buttons open LobbyMorePatterns. After renaming a class, check those strings too.
    PanelClasses::Add<LobbyMainNewPanel, LobbyMainMoneyPanel, LobbyMorePatterns, MessageBroadPanel,
                      MessageNormalTypeBroadPanel, LobbyUseBroadPanel, LobbyBroadcastPanel,
                      LobbyComplainPanel, LobbyEvaluatePanel, LobbyIntroducePanel, LobbyRuleDesPanel,
                      LobbyCommonRuleDesPanel, LobbyRuleTabPanel, LobbyGrowStrongPanel, LobbyGrowFriendPanel,
                      LobbyGrowRewardPanel>();
    RegisterComponents<HorseLamp>();
    UniverseClasses::Add<BroadcastMgr, BroadcastWorldChannelMgr, ItemKillBroadcastDataMgr, BroadcastBusiness,
                         ItemKillBroadcastBusiness, ClientDayMgr, ClientDayBusiness, LobbyMsgBusiness,
                         LobbyBusiness>();
}

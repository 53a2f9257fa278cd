#include "lobby/main/main_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/main/broadcasts/broadcast_business.h"
#include "lobby/main/broadcasts/kill_broadcasts.h"
#include "lobby/main/broadcasts/lobby_use_broad_panel.h"
#include "lobby/main/broadcasts/message_broad_panel.h"
#include "lobby/main/client_day.h"
#include "lobby/main/feedback_panels.h"
#include "lobby/main/growth_guide.h"
#include "lobby/main/lobby_business.h"
#include "lobby/main/lobby_introduce_panel.h"
#include "lobby/main/lobby_main_money_panel.h"
#include "lobby/main/lobby_main_new_panel.h"
#include "lobby/main/lobby_more_patterns.h"
#include "lobby/main/lobby_msg_business.h"
#include "lobby/main/rule_panels.h"
#include "lobby/ports/main.h"

void RegisterLobbyMain() {
    PanelClasses::Add<LobbyMainNewPanel, LobbyMainMoneyPanel, LobbyMorePatterns, LobbyMorePatterns_New,
                      MessageBroadPanel, MessageNormalTypeBroadPanel, LobbyUseBroadPanel, LobbyBroadcastPanel,
                      LobbyComplainPanel, LobbyEvaluatePanel, LobbyIntroducePanel, LobbyRuleDesPanel,
                      LobbyCommonRuleDesPanel, LobbyRuleTabPanel, LobbyGrowStrongPanel, LobbyGrowFriendPanel,
                      LobbyGrowRewardPanel>();
    Ports::LobbyIntroducePopUnit::OnPop = PopIntroduction;
    RegisterComponents<HorseLamp, LobbyHorseLamp>();
    UniverseClasses::Add<BroadcastMgr, BroadcastWorldChannelMgr, ItemKillBroadcastDataMgr, BroadcastBusiness,
                         ItemKillBroadcastBusiness, ClientDayMgr, ClientDayBusiness, LobbyMsgBusiness,
                         LobbyBusiness>();
}

/*
 * Connects the legion feature to the rest of the lobby. RegisterLegion hands over the
 * behavior-tree task, the message receivers, the data managers and the panels, and fills the port
 * through which other code can read the legion's name. OpenLegion is the way in for direct callers
 * and for the ShowLegion task, so both pass the same level check. The port's callback reads the
 * legion's data when it is called, not at registration.
 */
#include "lobby/legion/legion_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "lobby/legion/legion_business.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/lucky_money_business.h"
#include "lobby/legion/screens/legion_editors.h"
#include "lobby/legion/screens/legion_pages.h"
#include "lobby/legion/screens/legion_tip_panels.h"
#include "lobby/legion/screens/lobby_legion_info_panel.h"
#include "lobby/legion/screens/lobby_legion_list_panel.h"
#include "lobby/legion/screens/lobby_legion_member_panel.h"
#include "lobby/legion/screens/lobby_legion_panel.h"
#include "lobby/legion/screens/lucky_money_panels.h"
#include "lobby/lobby_module.h"
#include "net/receivers.h"
#include "protocol/limits.h"

void OpenLegion() {
    // A player exactly at legionLevel gets in. Below it, the hint is shown and the panel isn't
    // opened.
    if (UserInfoManager::Instance().Level.Value() < legionLevel)
        return GameUI::Window::Hint("Legion.LevelNoEnough");
    GameUI::UIHelper::ShowPanel("LobbyLegionPanel");
}

namespace {
struct ShowLegion : BaseNode {
    void Do() override { OpenLegion(); }
};
}   // namespace

void RegisterLegion() {
    TreeTasks::Add<ShowLegion>();
    GameMsg::Receivers::Add(LegionMessages());
    UniverseClasses::Add<LegionItemDataMgr, LegionUIDataMgr, LegionBadgeItemDataMgr, LegionEmailItemDataMgr,
                         LegionShopRefreshDataMgr, LegionMemberItemDataMgr, LegionRuleDataMgr, LegionBusiness,
                         LegionLuckyMoneyBusiness>();
    // The lambda asks the manager anew on each call, so the name follows joining, leaving and
    // renaming. Without a formed legion the answer is empty, which callers have to expect. The
    // leading :: picks the global manager rather than the port of the same name.
    Ports::LegionUIDataMgr::LegionName = [] {
        const ::LegionUIDataMgr& legion = ::LegionUIDataMgr::Instance();
        return legion.IsFormed() ? legion.myLegionInfoData.LegionName : "";
    };
    using namespace GameUI;
    PanelClasses::Add<LobbyLegionPanel, LobbyLookLegionListPanel, LobbyLegionListPanel,
                      LobbyLegionCreatePanel, LobbyLegionPrepareListPanel, LobbyLegionInfoTipPanel,
                      LobbyLegionLeaderCheckPanel, LobbyLegionInfoPanel, LobbyLegionLevelUpPanel,
                      LobbyLegionDonatePanel, LobbyLegionManagePanel, LobbyLegionMoreLadderLevelPanel,
                      LobbyLegionAnnouEidtPanel, LobbyLegionDeclarationEidtPanel, LobbyLegionChangeBadgePanel,
                      LobbyLegionSendEmailPanel, LobbyLegionMemberPanel, LobbyLegionMemberListOperationPanel,
                      LobbyLegionOutMemberPanel, LobbyLegionRequireListPanel, LobbyLegionLogPanel,
                      LobbyLegionWelfarePanel, LobbyLegionShopPanel, LobbyLegionChatMemberPanel,
                      LobbySendLuckyMoneyPanel, LobbyGetLuckyMoneyPanel, LobbyLegionRedListPanel,
                      LobbyLuckyMoneyInfoPanel>();
}

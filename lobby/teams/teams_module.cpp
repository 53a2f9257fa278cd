/*
 * Makes the team feature known to the application in one call: message handlers, data managers and
 * business, tasks, components and panels. A new handler list, manager or panel class of this
 * feature has to be added to its list here.
 */
#include "lobby/teams/teams_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/teams/screens/recruit_panels.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_business.h"
#include "lobby/teams/team_model.h"
#include "net/receivers.h"

void RegisterTeams() {
    GameMsg::Receivers::Add(TeamMessages());
    GameMsg::Receivers::Add(RecruitingMessages());
    UniverseClasses::Add<BattleTeamDataMgr, RecruitDataMgr, BattleTeamBusiness>();
    RegisterTeamTasks();
    using namespace GameUI;
    // From here on the names come from GameUI; the registrations above don't need that namespace.
    RegisterComponents<MulSelectGroup, MulSelectItem>();
    PanelClasses::Add<
        LobbyBattleTeamMemberPanel, LobbyBattleTeamCaptainPanel, LobbyBattleTeamOtherPanel,
        LobbyBattleTeamInfoForSelfPanel, LobbyBattleTeamInfoForOtherPanel, LobbyBattleTeamJoinPanel,
        LobbyBattleTeamCreatePanel, LobbyBattleTeamEditorDeclarationPanel, LobbyBattleTeamMemberPosMgrPanel,
        LobbyBattleTeamInviteFriendPanel, LobbyBattleTeamRecommendMailPanel, LobbyBattleTeamRecruitPanel,
        LobbyBattleTeamApplyMgrPanel, LobbyBattleTeamRecruitMgrPanel>();
}

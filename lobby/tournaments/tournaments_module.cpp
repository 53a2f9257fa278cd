/*
 * Hooks the tournaments into the program: the handlers for the lobby's messages, the two classes
 * behind the result screen, the parts that draw the bracket as a tree, and the panels.
 */
#include "lobby/tournaments/tournaments_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/tournaments/screens/match_panels.h"
#include "lobby/tournaments/screens/promoted_table_panel.h"
#include "lobby/tournaments/screens/team_records_panels.h"
#include "lobby/tournaments/screens/tournament_panels.h"
#include "net/receivers.h"

void RegisterTournaments() {
    GameMsg::Receivers::Add(TournamentMessages());
    UniverseClasses::Add<CompetitionEndDataMgr, CompetitionEndBusiness>();
    using namespace GameUI;
    // Layouts refer to these three by class name, as in "TreeNode Root", so they have to be
    // registered before a layout with a bracket is loaded.
    RegisterComponents<BinaryTree, BinaryTreeLinesDrawer, TreeNode>();
    PanelClasses::Add<LobbyBattleTeamTournamentPanel, LobbyBattleteamTournamentMsgPanel,
                      LobbyBattleTeamTournamentSchedulePanel, LobbyBattleTeamTournamentRewardPanel,
                      LobbyBattleTeamTournamentShowPanel, LobbyBattleTeamTournamentPopPanel,
                      LobbyBattleTeamPromotedTablePanel, LobbyCustomMatchCpSelectPanel,
                      LobbyPenalizeWaiverPanel, CompetitionEndPanel, LobbyBattleTeamSeasonPanel,
                      LobbyBattleTeamOtherSeasonPanel, LobbyBattleTeamRankPanel>();
}

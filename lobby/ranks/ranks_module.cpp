/*
 * Makes the rankings known to the program: their message receivers, data classes and panels.
 */
#include "lobby/ranks/ranks_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/ranks/great_players.h"
#include "lobby/ranks/nameplate_ranks.h"
#include "lobby/ranks/screens/lobby_rank_list_panel.h"
#include "lobby/ranks/screens/lobby_rank_reward_panel.h"
#include "net/receivers.h"

// A new ranking is added in up to three places: its receivers in RankMessages, its data class and
// its panel in the lists here.
void RegisterRanks() {
    GameMsg::Receivers::Add(RankMessages());
    UniverseClasses::Add<RankListUIDataMgr, NameplatePointRankListItemDataMgr, RankListGreatPlayerUIDataMgr,
                         RankListGreatPlayerBusiness>();
    using namespace GameUI;
    PanelClasses::Add<LobbyRankListPanel, LobbyRankListGreatPlayerPanel, LobbyRankListNameplatePanel,
                      LobbyRankRewardPanel>();
}

/*
 * Registers the panel classes of the battle details and analysis screens, so that these can be
 * opened by name.
 */
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/scoreboard/battle_analysis_panel.h"
#include "lobby/scoreboard/battle_details_panel.h"

using namespace GameUI;

void RegisterScoreboard() {
    PanelClasses::Add<BattleDetailsPanelNew, BattleDetailsSharePanel, LobbyDetailsPanel,
                      LobbyDetailsOtherPanel, LobbyBattleAnalysPanelNew>();
}

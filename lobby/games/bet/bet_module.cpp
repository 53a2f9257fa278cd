#include "lobby/games/bet/bet_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/games/bet/bet_panels.h"
#include "lobby/lobby_module.h"
#include "net/receivers.h"

using namespace GameUI;

void RegisterBets() {
    GameMsg::Receivers::Add(BetReceivers());
    UniverseClasses::Add<BetGameDataMgr, BetGameBusiness>();
    PanelClasses::Add<LobbyBetGamePanel, LobbyBetGameTeamGroupPanel, LobbyBetGameChampionBetPanel,
                      LobbyBetOpearationPanel, LobbyBetGameTaskPanel, LobbyBetExchangeShopPanel>();
}

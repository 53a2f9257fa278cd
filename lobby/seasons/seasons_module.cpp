/*
 * Makes the seasons known to the program: the message handlers, the managers and business classes,
 * and the panels. The types are listed one by one, so a new one has to be added here as well.
 */
#include "lobby/seasons/seasons_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/seasons/ladder.h"
#include "lobby/seasons/ladder_seasons.h"
#include "lobby/seasons/new_season.h"
#include "lobby/seasons/screens/seasons_panels.h"
#include "net/receivers.h"

void RegisterSeasons() {
    GameMsg::Receivers::Add(SeasonsMessages());
    UniverseClasses::Add<LadderSeasonDataMgr, LadderDataManager, NewSeasonMgr, LadderBusiness,
                         NewSeasonBusiness>();
    using namespace GameUI;
    // The three pages are panels of their own and are listed beside LobbyNewSeasonPanel. Their
    // base NewSeasonPage is abstract and isn't.
    PanelClasses::Add<LobbySeasonsInfoPanel, LobbyLadderHistoryPanel, LobbyNewSeasonPanel,
                      LobbyLastSeasonBaseInfoPanel, LobbyLastSeasonDetailInfoPanel,
                      LobbyNewSeasonAdvertisePanel>();
}

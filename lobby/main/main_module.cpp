#include "lobby/main/main_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/main/client_day.h"
#include "lobby/main/lobby_business.h"
#include "lobby/main/lobby_main_money_panel.h"
#include "lobby/main/lobby_main_new_panel.h"
#include "lobby/main/lobby_msg_business.h"

void RegisterLobbyMain() {
    PanelClasses::Add<LobbyMainNewPanel, LobbyMainMoneyPanel>();
    UniverseClasses::AddData<ClientDayMgr>("ClientDayMgr");
    UniverseClasses::AddBusiness<ClientDayBusiness>("ClientDayBusiness");
    UniverseClasses::AddBusiness<LobbyMsgBusiness>("LobbyMsgBusiness");
    UniverseClasses::AddBusiness<LobbyBusiness>("LobbyBusiness");
}

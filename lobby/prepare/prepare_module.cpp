#include "lobby/prepare/prepare_module.h"
#include "core/panels/panel_classes.h"
#include "lobby/prepare/lobby_prepare_war_panel.h"

void RegisterPrepare() { PanelClasses::Add<LobbyPrepareWarPanel>(); }

/*
 * Announces the nameplate's parts to the program in one call: the receivers of its messages, the
 * classes of its panels, and the classes that hold its tables, server data and business logic.
 */
#include "lobby/profile/nameplate/nameplate_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/profile/nameplate/custom_business.h"
#include "lobby/profile/nameplate/custom_panels.h"
#include "lobby/profile/nameplate/custom_tables.h"
#include "lobby/profile/nameplate/nameplate_page.h"
#include "lobby/profile/nameplate/nameplate_points.h"
#include "net/receivers.h"

using namespace GameUI;

// This declares a function, not a variable. The source with the receivers defines it, and
// RegisterNameplate calls it.
ReceiverTable NameplateReceivers;

void RegisterNameplate() {
    GameMsg::Receivers::Add(NameplateReceivers());
    PanelClasses::Add<LobbyNamePlatePanel, LobbyNameplatePointFromPanel, LobbyNameplatePointRewardPanel,
                      LobbyNamePlateGuildMsgPanel, LobbyCustomPanel, LobbyCustomHeadPanel,
                      LobbyCustomHeadBoxPanel, LobbyCustomNamePlateBoxPanel, LobbyCustomDecorationBoxPanel,
                      LobbyCustomInterestLabelPanel, LobbyCustomCampPanel, LobbyHeadBoxDesPanel,
                      LobbyCustomHeadClipPanel>();
    UniverseClasses::Add<CustomStaticManager, CustomServerManager, CustomBusiness>();
}

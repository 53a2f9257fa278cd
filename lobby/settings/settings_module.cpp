/*
 * Registers the lobby's settings with the program: a view component, the business class and the
 * panels. It creates none of them itself; a new settings panel has to be added to the list here as
 * well.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/settings/base_setting_business.h"
#include "lobby/settings/lobby_push_notification_panel.h"
#include "lobby/settings/settings_panels.h"
#include "lobby/settings/web_set_panel.h"

void RegisterLobbySettings() {
    using namespace GameUI;
    RegisterComponents<NetDelayInfoView>();
    UniverseClasses::Add<BaseSettingBusiness>();
    PanelClasses::Add<LobbySettingPanelTab, LobbyBaseSetPanel, LobbySetViewPanel, LobbySetSoundPanel,
                      LobbyOperatePanel, WebSetPanel, LobbyPushNotificationPanel>();
}

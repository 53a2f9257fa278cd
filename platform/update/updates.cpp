/*
 * Fills the registries and function slots through which other code reaches the update scenes
 * without including their headers. Panels, components and singletons are each registered by type
 * in a registry of their own.
 */
#include "platform/update/updates.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/start/game_app.h"
#include "engine/template.h"
#include "platform/update/advert_sprite_mgr.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/check_update_panel.h"
#include "platform/update/delete_update_file.h"
#include "platform/update/game_box_manager.h"
#include "platform/update/game_repair_panel.h"
#include "platform/update/unzip_package_panel.h"
#include "platform/update/update_ports.h"

using namespace GameUI;

void RegisterUpdates() {
    UniverseClasses::Add<APKAssetVersion, DeleteUpdateFile, AdvertSpriteMgr>();
    RegisterComponents<UIUpdateProgressView>();
    PanelClasses::Add<GameRepairPanel, UnZipPackagePanel, CheckApkUpdatePanel, CheckAssetUpdatePanel>();

    // Instance() is evaluated when the port is called, not here, so connecting it doesn't yet need
    // the manager.
    Ports::GameBoxManager::ConnectToGameBox = [](const GameBoxManager::Finished& finished) {
        GameBoxManager::Instance().ConnectToGameBox(finished);
    };
    Ports::GameApp::Quit = [] { GameApp::Quit(); };
}

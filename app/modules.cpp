/*
 * Calls the registration function of each module in turn, from the frame and controls to the
 * lobby, the battle and the console, so that one call makes the classes of the whole client known.
 */
#include "app/modules.h"
#include "app/console/commands.h"
#include "battle/battle_module.h"
#include "core/app/universe_classes.h"
#include "core/assets/common_assets.h"
#include "core/assets/font_mgr.h"
#include "core/assets/id_manifest.h"
#include "core/assets/share_resources_mgr.h"
#include "core/assets/unload_scene_data_mgr.h"
#include "core/behavior/behavior_module.h"
#include "core/panels/panels.h"
#include "core/settings/settings_module.h"
#include "core/sound/wwise_state.h"
#include "core/start/scene_businesses.h"
#include "core/ui/controls.h"
#include "engine/scene_object.h"
#include "engine/text/localization.h"
#include "lobby/lobby_module.h"
#include "net/net_manager.h"
#include "platform/device/device_module.h"
#include "platform/sdk/sdk_module.h"
#include "platform/update/updates.h"

void RegisterModules() {
    RegisterFrameClasses();
    GameUI::RegisterControls();
    RegisterPanels();
    RegisterBehavior();
    RegisterSettings();
    RegisterDevice();
    RegisterSDK();
    // These classes are added directly instead of through a function of their own. A class added
    // here must also be listed by a universe, or the test EveryRegisteredClassIsListedInAUniverse
    // prints its name.
    UniverseClasses::Add<CommonAssetsMgr, FontMgr, H5PathMgr, ShareResourcesMgr, UnloadSceneDataMgr,
                         WwiseStateDataMgr, WwiseStateBusiness>();

    RegisterNet();
    RegisterLobby();
    RegisterBattle();
    RegisterUpdates();
    RegisterConsole();
}

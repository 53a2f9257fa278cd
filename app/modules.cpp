#include "app/modules.h"
#include "app/console/commands.h"
#include "battle/battle_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/assets/authoring.h"
#include "core/assets/common_assets.h"
#include "core/assets/font_mgr.h"
#include "core/assets/id_manifest.h"
#include "core/assets/share_resources_mgr.h"
#include "core/assets/unload_scene_data_mgr.h"
#include "core/behavior/behavior_module.h"
#include "core/panels/panels.h"
#include "core/settings/settings_module.h"
#include "core/sound/art_events.h"
#include "core/sound/battle_special_sound.h"
#include "core/sound/wwise_state.h"
#include "core/start/game_app.h"
#include "core/start/scene_businesses.h"
#include "core/ui/controls.h"
#include "engine/scene_object.h"
#include "engine/template.h"
#include "engine/text/localization.h"
#include "lobby/lobby_module.h"
#include "net/net_manager.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device_module.h"
#include "platform/sdk/sdk_module.h"
#include "platform/update/update_ports.h"
#include "platform/update/updates.h"
#include "platform/uploads/uploads_module.h"

// For the updates, which can't include the server list.
static void ConnectServerList() {
    using List = ServerInfoManager;
    Ports::ServerInfoManager::GetUpdateServer =
        [](const std::string& name) -> std::optional<std::pair<std::string, int>> {
        const Ref<ServerInfo> server = List::Instance().GetUpdateServer(name);
        if (!server) return {};
        return std::pair(server->Domain(), server->Port());
    };
    Ports::ServerInfoManager::CanReceiveGameServer = [] { return List::Instance().CanReceiveGameServer(); };
}

void RegisterModules() {
    RegisterFrameClasses();
    GameUI::RegisterControls();
    RegisterPanels();
    RegisterBehavior();
    RegisterSettings();
    RegisterDevice();
    RegisterSDK();
    UniverseClasses::Add<BattleSpecialSoundDataMgr, CommonAssetsMgr, FontMgr, H5PathMgr, ShareResourcesMgr,
                         UnloadSceneDataMgr, WwiseStateDataMgr, BattleSpecialSoundBusiness,
                         WwiseStateBusiness>();

    RegisterNet();
    RegisterLobby();
    RegisterBattle();
    RegisterUpdates();
    RegisterUploads();
    RegisterConsole();
    ConnectServerList();
    RegisterComponents<ArtEventHelper>();
    RegisterAuthoring();

    // On desktops, the window keeps the size that the player gave it, and vertices always have two bones.
    Ports::Screen::SetResolution = [](int, int, bool) {};
    static int bonesPerVertex = 2;   // the requested number
    Ports::Screen::SetBonesPerVertex = [](int bones) { bonesPerVertex = bones; };
    Ports::Screen::BonesPerVertex = [] { return bonesPerVertex; };
    static void (*onRenderEvent)(unsigned event) = nullptr;   // the client draws on this thread
    Ports::RTSPlugins::SetRenderEvent = [](void (*heard)(unsigned event)) { onRenderEvent = heard; };
    Ports::RTSPlugins::IssueRenderEvent = [](unsigned event) {
        if (onRenderEvent) onRenderEvent(event);
    };
    Ports::RTSPlugins::GetMaxVT = [] { return 16; };   // the minimum that the graphics library guarantees
}

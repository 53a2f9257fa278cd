/*
 * Makes the battle's classes, panels, message handlers and services known to the rest of the
 * program in one call. Other code finds them through these registries and through the functions
 * stored in Ports, without naming the battle's own types. The stored functions look up their
 * objects when they are called, not when they are registered, so no battle has to exist yet.
 */
#include "battle/battle_module.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/scene/battle_guide_business.h"
#include "battle/scene/battle_reconnect_manager.h"
#include "battle/scene/battle_scene_business.h"
#include "battle/scene/battle_ui_business.h"
#include "battle/scene/battle_universe.h"
#include "battle/scene/debug_panel.h"
#include "battle/scene/loading_business.h"
#include "battle/scene/loading_data.h"
#include "battle/scene/loading_panel.h"
#include "battle/scene/network_reports.h"
#include "battle/scene/pre_cache_business.h"
#include "battle/scene/receivers.h"
#include "battle/scene/reconnect_business.h"
#include "battle/scene/rts_module.h"
#include "battle/view/battle_camera.h"
#include "battle/view/cluster_render_manager.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/mesh_combine_helper.h"
#include "battle/world/battle_time_mgr.h"
#include "battle/world/terrain.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/panels/theme_manager.h"
#include "lobby/ports/battle.h"
#include "net/ports.h"

using namespace GameUI;

// What is added here is looked up later, so this has to run before the first battle begins.
void RegisterBattleScene() {
    using Classes = UniverseClasses;
    // Managers and scene businesses share one list. A new class of either kind has to be added
    // here to be known to UniverseClasses.
    Classes::Add<BattleTimeMgr, TerrainDataMgr, MapDataMgr, PrefabProfilerDataMgr, ProgressorMgr,
                 BattleLoadingData, LoadingTipDataMgr, CacheGODataMgr, EyePreCacheDataMgr,
                 PreCacheDataCollection, NormalPreCacheDataBusiness, WatchPreCacheDataBusiness, RTSModule,
                 BattleTimeBusiness, BattleReconnectBusiness, PingWriteBusiness, CloudMonitorBusiness,
                 NormalBattleSceneBusiness, NormalBattleUIBusiness, MobaLoadingBusiness,
                 TrainingLoadingBusiness, WatchLoadingBusiness, BSEndBusiness, LoadingBusiness,
                 BattleGuideBusiness>();
    PanelClasses::Add<BattleLoadingPanel, BattleLoadingNewPlayer1V1Panel, DebugPanel>();
    // ReceiverTable is a function type, so the list holds addresses and each call yields a span.
    // The arrays behind the spans live as long as the program.
    for (ReceiverTable* const table : {&BattleStartReceivers, &BattleActorReceivers, &BattleTeamReceivers})
        GameMsg::Receivers::Add((*table)());
    SceneUniverseCreator::Add({&BSBaseUniverse::Create, &BSBaseUniverse::FindMissing});
    Ports::BattleScene::Has = [](const std::string& drawer) {
        // Built anew with each call, because the instances can change between battles. A name that
        // isn't listed gives false, and so does a listed one whose instance is null:
        // "MinimapDrawer" is true only while there is one.
        const std::pair<std::string_view, const Component*> drawers[] = {
            {"BattleCamera", BattleCamera::Instance()},
            {"FOWDrawer", FOWDrawer::Instance()},
            {"ClusterRenderManager", ClusterRenderManager::Instance()},
            {"MinimapDrawer", MinimapDrawer::Instance()},
            {"MeshCombineHelper", MeshCombineHelper::Instance()}};
        return std::ranges::any_of(drawers,
                                   [&](const auto& one) { return one.first == drawer && one.second; });
    };
    Ports::RTSPlugins::Init = [] { return RTSModule::IsInitialized(); };
    // This runs on the connection's thread, so it must not do more than call OnSync, which takes
    // the lock.
    Ports::RTSPlugins::Rts_OnSync = [](std::string_view package) { RTSModule::OnSync(package); };
    // BattleReconnectBusiness accepts events of the same two remote types, so a further battle
    // connection has to be added in both places.
    ReconnectClasses::Add<BattleReconnectManager>(RemoteType::COMBAT);
    ReconnectClasses::Add<Played<BattleReconnectManager>>(RemoteType::PLAY_COMBAT);
    // The leading :: picks the battle's class instead of its namesake in Ports. An unknown scene
    // gives nullopt, which callers can tell from a known scene with an empty list.
    Ports::MapDataMgr::EngineScenes = [](SceneType scene) -> std::optional<std::vector<std::string>> {
        const ::MapData* const map = ::MapDataMgr::Instance().GetTerrainData(scene);
        return map ? std::optional(map->EngineScene) : std::nullopt;
    };
    Ports::MapDataMgr::ApplyTheme = [](const GameTheme* theme) {
        ::MapDataMgr::Instance().ApplyTheme(theme);
    };
    Ports::MapDataMgr::GetTerrainData = [](int id) -> std::optional<Ports::MapData> {
        const ::MapData* const map = ::MapDataMgr::Instance().GetTerrainData(id);
        if (!map) return std::nullopt;
        // Hands on name, description and lobby path only, so the battle's MapData type stays
        // unknown outside.
        return Ports::MapData{map->MapName(), map->MapDesc(), map->LobbyMapPath};
    };
}

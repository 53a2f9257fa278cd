/*
 * Fills the battle's preload collection and the map's default marks from several list assets. Each
 * asset is looked up on its own, so an absent one doesn't keep the others from being used.
 */
#include "core/start/battle_scene_manifest.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "core/assets/id_manifest.h"
#include "core/assets/resources_mgr.h"
#include "core/start/battle_map_data.h"

void BattleSceneManifest::OnLoad() {
    namespace Collection = Ports::PreCacheDataCollection;
    ResourcesMgr& resources = ResourcesMgr::Instance();
    const auto missing = [](const std::string& path) {
        GameLogging::Warn("The battle preload list is missing: {0}", path);
    };

    // This asset feeds two consumers: the marks of the map and the collection of objects to
    // preload. Without it, neither gets data from here, and loading goes on with the actors.
    if (const auto map = resources.GetRes<MapDataObject>(MapPath())) {
        Ports::MapDefaultMarksDataMgr::LoadAsset(map->staticData.SpecificMapMarks);
        Collection::LoadMapData(map->staticData.lstGameObjcet);
    } else {
        missing(MapPath());
    }
    if (const auto actors = resources.GetRes<PreCacheActorDataObj>(PrePath()))
        Collection::LoadPrecacheData(*actors);
    else
        missing(PrePath());
    if (const auto counts = resources.GetRes<StatisticsDataObj>(StatisticsPath()))
        Collection::LoadStatisticsData(*counts);
    else
        missing(StatisticsPath());
    // The same for all battles.
    if (const auto states =
            resources.GetRes<IdManifestDataObj>(std::string(basePath) + "Item/SKillBuff.asset"))
        Collection::LoadSkillBuffData(states->staticData.ids);
}

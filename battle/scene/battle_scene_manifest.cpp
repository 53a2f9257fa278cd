/*
 * Reads a battle's preload lists from asset files and passes them to the data managers. The files
 * are independent of each other: a missing map, actor or statistics file is logged and the others
 * still load, while the shared list of skill states is skipped without a message.
 */
#include "battle/scene/battle_scene_manifest.h"
#include "base/game_logging.h"
#include "battle/scene/pre_cache_data.h"
#include "battle/view/map_default_marks.h"
#include "battle/world/battle_map_data.h"
#include "core/assets/id_manifest.h"
#include "core/assets/resources_mgr.h"

void BattleSceneManifest::OnLoad() {
    PreCacheDataCollection& collection = PreCacheDataCollection::Instance();
    ResourcesMgr& resources = ResourcesMgr::Instance();
    const auto missing = [](const std::string& path) {
        GameLogging::Warn("The battle preload list is missing: {0}", path);
    };

    if (const auto map = resources.GetRes<MapDataObject>(MapPath())) {
        MapDefaultMarksDataMgr::Instance().LoadAsset(map->staticData.SpecificMapMarks);
        collection.LoadMapData(map->staticData.lstGameObjcet);
    } else {
        missing(MapPath());
    }
    // May belong to another scene than the map: hero practice takes its actors from
    // BattleHeroPractice, but map and statistics from BattleScene5V5.
    if (const auto actors = resources.GetRes<PreCacheActorDataObj>(PrePath()))
        collection.LoadPrecacheData(*actors);
    else
        missing(PrePath());
    if (const auto counts = resources.GetRes<StatisticsDataObj>(StatisticsPath()))
        collection.LoadStatisticsData(*counts);
    else
        missing(StatisticsPath());
    // The same for all battles.
    if (const auto states =
            resources.GetRes<IdManifestDataObj>(std::string(basePath) + "Item/SKillBuff.asset"))
        collection.LoadSkillBuffData(states->staticData.ids);
}

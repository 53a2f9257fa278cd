#include "core/app/battle_scene_manifest.h"
#include "base/game_logging.h"
#include "core/app/ports.h"

void BattleSceneManifest::OnLoad() {
    using Asset = Ref<Object>;
    const auto hand = [](const Asset& asset, const std::string& path, const auto&... receivers) {
        if (!asset) return GameLogging::Warn("{0} not found", path);
        (receivers(asset), ...);
        Ports::ResourcesMgr::RecycleRes(asset);
    };
    const Asset map = Ports::ResourcesMgr::GetRes(MapPath()), actors = Ports::ResourcesMgr::GetRes(PrePath()),
                statistics = Ports::ResourcesMgr::GetRes(StatiPath());
    hand(map, MapPath(), Ports::MapDefultMarksDataMgr::LoadAsset, Ports::PreCacheDataCollection::LoadMapData);
    hand(actors, PrePath(), Ports::PreCacheDataCollection::LoadPrecacheData);
    hand(statistics, StatiPath(), Ports::PreCacheDataCollection::LoadStatisticsData);

    const std::string skillsAndBuffs = std::string(basePath) + "Item/SKillBuff.asset";
    if (const Asset ids = Ports::ResourcesMgr::GetRes(skillsAndBuffs))
        hand(ids, skillsAndBuffs, Ports::PreCacheDataCollection::LoadSkillBuffData);
}

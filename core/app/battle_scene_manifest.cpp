/*
 * Passes the paths of a battle's data files, one after another, to the readers of the precache
 * collection.
 */
#include "core/app/battle_scene_manifest.h"
#include "base/game_logging.h"
#include "core/app/ports.h"

void BattleSceneManifest::OnLoad() {
    using Collection = Ports::PreCacheDataCollection;
    const auto read = [](const Port<bool(const std::string&)>& reader, const std::string& path) {
        // A reader that isn't set is skipped silently; a failed one gives a warning, and the next
        // file still follows.
        if (reader && !reader(path)) GameLogging::Warn("{0} not found", path);
    };
    read(Collection::LoadMapData, MapPath());
    read(Collection::LoadPrecacheData, PrePath());
    read(Collection::LoadStatisticsData, StatiPath());
    Collection::LoadSkillBuffData(std::string(basePath) +
                                  "Item/SKillBuff.asset");   // of all battles; may be missing
}

/*
 * Gets a scene type's engine scene names through a port; an unconnected port or an unlisted type
 * yields an empty list, and only the unlisted type is logged.
 */
#include "core/app/map.h"
#include "base/game_logging.h"
#include "core/app/ports.h"

namespace {
std::vector<std::string> EngineScenes(SceneType type) {
    if (!Ports::MapDataMgr::EngineScenes) return {};
    auto names = Ports::MapDataMgr::EngineScenes(type);
    if (!names) GameLogging::Error("Can't load scene {0}: it is missing from the map table", ToString(type));
    return names.value_or(std::vector<std::string>());
}
}   // namespace

Map::Map(SceneType type) : Map(EngineScenes(type)) {}

#include "core/app/map.h"
#include "base/game_logging.h"
#include "core/app/ports.h"

namespace {
std::vector<std::string> EngineScenes(SceneType type) {
    if (!Ports::MapDataMgr::EngineScenes) return {};
    auto names = Ports::MapDataMgr::EngineScenes(type);
    if (!names) GameLogging::Error("The scene {0} has no ground, and can't be loaded", ToString(type));
    return names.value_or(std::vector<std::string>());
}
}   // namespace

Map::Map(SceneType type) : Map(EngineScenes(type)) {}

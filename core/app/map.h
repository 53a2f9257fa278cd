#pragma once
#include "core/app/engine_scene.h"
#include "core/app/scene_type.h"

// The scenery behind a scene's panels: the engine scenes that the table of maps lists for it.
class Map {
public:
    explicit Map(SceneType type);
    void Load() { scenes_.Load(); }
    void Unload() { scenes_.Unload(); }
    AsyncEngineScene& Async() { return async_; }   // loads it over several frames, as part of a loading bar

private:
    explicit Map(const std::vector<std::string>& names) : scenes_(names), async_(names) {}
    SyncEngineScene scenes_;
    AsyncEngineScene async_;
};

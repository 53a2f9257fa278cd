#pragma once
#include "base/format.h"
#include "base/singleton.h"
#include "core/app/scene_type.h"

// What a battle's scene is to load ahead, and what stands on its minimap from the beginning. The data
// managers that get it are loaded before.
class BattleSceneManifest final : public CountedData {
public:
    static constexpr std::string_view basePath = "Assets/EditorResources/configs/Map/";

    // `map` is the scene whose map and statistics are read, `precache` the one whose list of actors and
    // effects is.
    BattleSceneManifest(SceneType map, SceneType precache) : map_(map), precache_(precache) {}
    std::string MapPath() const { return Path("map", map_); }
    std::string PrePath() const { return Path("pre", precache_); }
    std::string StatiPath() const { return Path("sta", map_); }

protected:
    void OnLoad() override;

private:
    static std::string Path(std::string_view what, SceneType scene) {
        return Format("{0}{1}_{2}.asset", basePath, what, ToString(scene));
    }
    const SceneType map_, precache_;
};

#pragma once
#include "base/format.h"
#include "base/singleton.h"
#include "core/app/scene_type.h"

// Lists what a battle's scene loads ahead, and what its minimap shows from the beginning. Each kind of battle
// has its own files, some of them shared. The data managers that receive the lists must be loaded before.
class BattleSceneManifest final : public CountedData {
public:
    static constexpr std::string_view basePath = "Assets/EditorResources/configs/Map/";

    // `map`: the scene whose map and statistics are used; `precache`: the scene whose list of actors and
    // effects is used.
    struct Files {
        SceneType map, precache;
        constexpr Files(SceneType scene) : map(scene), precache(scene) {}
        constexpr Files(SceneType m, SceneType p) : map(m), precache(p) {}
    };

    explicit BattleSceneManifest(const Files& files) : files_(files) {}
    std::string MapPath() const { return Path("map", files_.map); }
    std::string PrePath() const { return Path("pre", files_.precache); }
    std::string StatisticsPath() const { return Path("sta", files_.map); }

protected:
    void OnLoad() override;

private:
    static std::string Path(std::string_view kind, SceneType scene) {
        return Format("{0}{1}_{2}.asset", basePath, kind, ToString(scene));
    }

    const Files files_;
};

inline constexpr BattleSceneManifest::Files BattleScene5V5Manifest = SceneType::BattleScene5V5,
                                            NewPlayer1V1Manifest = SceneType::NewPlayerMap1V1,
                                            NewPlayer5V5Manifest = SceneType::NewPlayerMap5V5,
                                            BattleSingleWayManifest = SceneType::SingleWayBattle,
                                            BattleAdvanceTeachManifest = SceneType::BattleAdvanceTeach,
                                            BattleWildTeachManifest = SceneType::BattleWildTeach,
                                            BattleFunctionTeachManifest = SceneType::BattleFunctionTeach,
                                            BattlePreciseTeachManifest = SceneType::BattlePreciseTeach,
                                            BattleHeroPracticeManifest{SceneType::BattleScene5V5,
                                                                       SceneType::BattleHeroPractice},
                                            SingleWay1v1Manifest = SceneType::SingleWay1v1,
                                            FireMatch5V5Manifest = SceneType::FireMatch5V5;

#pragma once
#include "base/fields.h"

// The scenes of the client. Battle records hold these numbers.
enum class SceneType : std::int32_t {
    CheckAssetUpdate = -4,
    UnZipPackage = -3,
    CheckApkUpdate = -2,
    CheckNetScene = -1,
    Root = 0,   // all that isn't in a scene
    Login = 1,
    Lobby = 2,
    BattleScene5V5 = 3,
    MobaLoading = 4,
    NewPlayerMap1V1 = 5,
    NewPlayerMap5V5 = 6,
    BattleResult = 7,
    SingleWayBattle = 8,
    BattleAdvanceTeach = 9,
    BattleWildTeach = 10,
    BattleFunctionTeach = 11,
    BattlePreciseTeach = 12,
    BattleHeroPractice = 13,
    WatchLoadingScene = 14,
    TrainingLoading = 15,
    SingleWay1v1 = 16,
    SingleWay1v1Arena = 17,
    FireMatch5V5 = 18,
};
std::span<const EnumText> EnumTexts(SceneType);
std::string ToString(SceneType type);   // a number beyond them as such

struct SceneHelper {
    static bool IsBattle1v1(SceneType type) {
        return type == SceneType::SingleWay1v1 || type == SceneType::SingleWay1v1Arena;
    }
};

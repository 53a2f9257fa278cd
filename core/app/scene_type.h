#pragma once
#include "core/app/scene_types.h"

std::string ToString(SceneType type);   // a number beyond them as such

struct SceneHelper {
    static bool IsBattle1v1(SceneType type) {
        return type == SceneType::SingleWay1v1 || type == SceneType::SingleWay1v1Arena;
    }
    // The other battles are lessons and practice.
    static bool IsMatch(SceneType type) {
        return type == SceneType::BattleScene5V5 || type == SceneType::SingleWayBattle ||
               type == SceneType::FireMatch5V5 || IsBattle1v1(type);
    }
};

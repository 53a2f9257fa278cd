#pragma once
#include "core/app/scene_types.h"

std::string ToString(SceneType type);   // unknown values become their number

struct SceneHelper {
    static bool IsBattle(SceneType type);
    static bool IsMatch(SceneType type);   // the other battles are lessons and practice

    static bool IsBattle1v1(SceneType type) {
        return type == SceneType::SingleWay1v1 || type == SceneType::SingleWay1v1Arena;
    }
};

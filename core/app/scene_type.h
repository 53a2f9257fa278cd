#pragma once
#include "core/app/scene_types.h"

std::string ToString(SceneType type);   // unknown values become their number

// Each battle is a match, one of the guide's first two battles, a lesson or hero practice: see the table in
// scene_type.cpp.
struct SceneHelper {
    static bool IsBattle(SceneType type);
    static bool IsMatch(SceneType type);
    static bool IsFirstBattle(SceneType type);
    static bool IsLesson(SceneType type);

    static bool IsBattle1v1(SceneType type) {
        return type == SceneType::SingleWay1v1 || type == SceneType::SingleWay1v1Arena;
    }
};

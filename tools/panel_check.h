#pragma once
#include "engine/scene_object.h"

// What a player would stumble over.
struct ScreenFault {
    std::string control;
    const char* what;
    std::string measure;
};
// The faults of the screen as it is now: controls too small for a finger; texts that are cut, tiny or lie
// over others.
std::vector<ScreenFault> ScreenFaults(SceneObject& screen);

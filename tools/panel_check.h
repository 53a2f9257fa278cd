#pragma once
#include "engine/scene_object.h"

// A problem that players would notice.
struct ScreenFault {
    std::string control;
    const char* what;
    std::string measure;
};

// The problems of a screen in its current state: controls too small for a finger; texts that are cut off,
// tiny, or overlap others.
std::vector<ScreenFault> ScreenFaults(SceneObject& screen);

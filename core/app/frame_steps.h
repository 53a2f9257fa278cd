#pragma once
#include "engine/engine.h"
#include <algorithm>

// Some speeds are told for a frame of which there are 30 a second. How many of these the present frame lasts,
// however many the player has chosen; after a long pause nothing leaps.
inline float FrameSteps() {
    constexpr float most = 0.1f;   // seconds
    return std::min(Engine::Get().RealDeltaTime(), most) * 30;
}

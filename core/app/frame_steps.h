#pragma once
#include "engine/engine.h"
#include <algorithm>

// Some speeds are given per frame at 30 frames a second. Returns how many such frames the current frame
// lasts, whatever the actual frame rate is; capped, so that nothing jumps after a long pause.
inline float FrameSteps() {
    constexpr float maxSeconds = 0.1f;
    return std::min(Engine::Get().RealDeltaTime(), maxSeconds) * 30;
}

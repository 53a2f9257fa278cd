/*
 * Derives the wait from the time since the last Measure, and averages the rates of single frames
 * between reports.
 */
#include "core/start/frame_limiter.h"
#include <algorithm>

int FrameLimiter::RemainingMs(double now) const {
    const double frame = 1000.0 / target_, left = frame - (now - last_) * 1000;
    // At a target of 50, a frame is 20 ms: 5 ms after last_, 15 are left; after 30 ms, 0.
    return int(std::clamp(left, 0.0, frame));
}

std::optional<float> FrameLimiter::Measure(double now) {
    const float passed = float(now - last_);
    last_ = now;
    if (passed <= 0) return std::nullopt;
    accumTime_ += passed;
    accum_ += 1 / passed;
    ++frames_;
    if (accumTime_ < frequency) return std::nullopt;
    const float fps = accum_ / float(frames_);
    accum_ = accumTime_ = 0;
    frames_ = 0;
    return fps;
}

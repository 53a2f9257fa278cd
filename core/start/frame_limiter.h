#pragma once
#include <optional>

// Limits the frame rate of the main thread, and measures it. Times are in seconds since the start.
class FrameLimiter {
public:
    void SetTarget(int framesPerSecond) { target_ = framesPerSecond; }
    int Target() const { return target_; }

    // Called at the end of a frame. Returns how many milliseconds to wait before the next one.
    int RemainingMs(double now) const;
    // Called after the wait. Returns the frame rate about ten times a second, and otherwise nullopt.
    std::optional<float> Measure(double now);

private:
    static constexpr float frequency = 0.1f;   // seconds per measurement
    int target_ = 30;                          // frames a second
    double last_ = 0;
    float accum_ = 0, accumTime_ = 0;
    int frames_ = 0;
};

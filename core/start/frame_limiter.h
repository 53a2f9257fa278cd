#pragma once
#include <optional>

// Keeps the main thread from running faster than wanted, and measures how fast it runs. Times are in seconds
// since the start.
class FrameLimiter {
public:
    void SetTarget(int framesPerSecond) { target_ = framesPerSecond; }
    int Target() const { return target_; }

    // At the end of a frame: how many milliseconds to wait before the next one.
    int Rest(double now) const;
    // Called after the wait. Gives the frame rate about ten times a second.
    std::optional<float> Measure(double now);

private:
    static constexpr float frequency = 0.1f;   // seconds of a measurement
    int target_ = 30;                          // frames a second
    double last_ = 0;
    float accum_ = 0, accumTime_ = 0;
    int frames_ = 0;
};

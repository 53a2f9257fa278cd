#pragma once
#include "base/vector.h"

// For films: while it is on, the camera circles round the point that it looks at.
class VideoCameraControl {
public:
    bool Enable() const { return enable_; }
    void SetEnable(bool enable) {
        enable_ = enable;
        Clear();
    }
    void Clear() { yaw_ = 0, pitch_ = 45; }
    void AdjustDirection(const Vector2& delta);   // of a finger
    void AdjustDistance(float offset);
    // Where it stands, and which way it looks; false: it is off, or looks at nothing.
    bool OnRotationChange(const Vector3& target, Vector3& position, Quaternion& rotation) const;

private:
    bool enable_ = false;
    float yaw_ = 0, pitch_ = 45, distance_ = 30;   // degrees, metres
};

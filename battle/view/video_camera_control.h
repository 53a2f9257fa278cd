#pragma once
#include "base/vector.h"

// For recording videos: while enabled, the camera circles around the point that it looks at.
class VideoCameraControl {
public:
    bool Enable() const { return enable_; }

    void SetEnable(bool enable) {
        enable_ = enable;
        Clear();
    }

    void Clear() {
        yaw_ = 0;
        pitch_ = 45;
    }

    void AdjustDirection(const Vector2& delta);   // movement of a finger
    void AdjustDistance(float offset);
    // Returns the camera's position and rotation; false if disabled or without a target.
    bool OnRotationChange(const Vector3& target, Vector3& position, Quaternion& rotation) const;

private:
    bool enable_ = false;
    float yaw_ = 0, pitch_ = 45, distance_ = 30;   // degrees, degrees, meters
};

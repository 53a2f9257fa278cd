/*
 * Turns finger movements into yaw, pitch and distance, and derives from them where the camera
 * stands to look at its target.
 */
#include "battle/view/video_camera_control.h"
#include <algorithm>
#include <cmath>

void VideoCameraControl::AdjustDirection(const Vector2& delta) {
    constexpr float degreesPerUnit = 10, minAngle = 15, maxAngle = 120;
    yaw_ = std::fmod(yaw_ + delta.x * degreesPerUnit, 360.f);
    pitch_ = std::clamp(pitch_ - delta.y * degreesPerUnit, minAngle, maxAngle);
}

void VideoCameraControl::AdjustDistance(float offset) {
    constexpr float minDistance = 10, maxDistance = 55;
    distance_ = std::clamp(distance_ + offset, minDistance, maxDistance);
}

bool VideoCameraControl::OnRotationChange(const Vector3& target, Vector3& position,
                                          Quaternion& rotation) const {
    // The origin stands for a missing target. Position and rotation are left untouched then, so
    // callers must check the result.
    if (!enable_ || target == Vector3()) return false;
    rotation = Quaternion::Euler({pitch_, yaw_, 0});
    position = target + rotation * Vector3{0, 0, -distance_};
    return true;
}

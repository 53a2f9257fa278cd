#pragma once
#include "base/vector.h"

// The battle's messages have the height behind x and y, the world has it in the middle. Directions are in
// radians there, counterclockwise from the east, and in degrees here, clockwise from the north.
constexpr Vector3 WorldPlace(float x, float y, float height) { return {x, height, y}; }
constexpr float WorldYaw(float direction) { return 90 - ToDegrees(direction); }

// The reverse of WorldPlace, for the three fields of a message.
constexpr void SetPlace(float& x, float& y, float& height, const Vector3& place) {
    x = place.x;
    y = place.z;
    height = place.y;
}

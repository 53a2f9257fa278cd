#pragma once
#include "base/vector.h"

// For code that treats both axes alike; 0 is x.
namespace GameUI {
inline constexpr float Vector2::* axes[] = {&Vector2::x, &Vector2::y};
inline float Of(const Vector2& v, int axis) { return v.*axes[axis]; }
inline bool Same(const Vector2& a, const Vector2& b) { return DistanceSquareEx(a, b) < 1e-10f; }
}   // namespace GameUI

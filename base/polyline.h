#pragma once
#include "base/vector.h"
#include <algorithm>
#include <vector>

// How something changes over time: straight lines between points of time and value.
using Polyline = std::vector<Vector2>;

// Before the first point and after the last one, their values apply.
inline float ValueAt(const Polyline& line, float time) {
    const auto next = std::ranges::find_if(line, [=](const Vector2& point) { return point.x > time; });
    if (next == line.begin()) return line.empty() ? 0 : line.front().y;
    const Vector2& from = next[-1];
    return next == line.end() ? from.y : from.y + (next->y - from.y) * (time - from.x) / (next->x - from.x);
}

// The line's duration, in milliseconds.
inline int LengthOf(const Polyline& line) { return line.empty() ? 0 : int(line.back().x * 1000); }

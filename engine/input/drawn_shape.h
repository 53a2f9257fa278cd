#pragma once
#include "base/vector.h"
#include <vector>

// A figure that players can draw with a finger, wherever and as large as they like, in either direction.
struct DrawnShape {
    std::string name;
    std::vector<Vector2> points;   // of its line
};

// How alike two lines are: from 0 to 1 for the very same.
float Likeness(const std::vector<Vector2>& a, const std::vector<Vector2>& b);

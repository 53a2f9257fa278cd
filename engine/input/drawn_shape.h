#pragma once
#include "base/vector.h"
#include <vector>

// A shape that players can draw with a finger, at any place and size, and in either direction.
struct DrawnShape {
    std::string name;
    std::vector<Vector2> points;   // points of its line
};

// From 0 to 1 for identical lines.
float Similarity(const std::vector<Vector2>& a, const std::vector<Vector2>& b);

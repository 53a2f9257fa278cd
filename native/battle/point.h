#pragma once
#include <cstdint>

// Places in a battle: millimetres on the ground, x to the east and y to the north. All of this is whole
// numbers, so that client and server come to the same results on any machine.
struct Point {
    int x = 0, y = 0;
    Point operator+(Point other) const { return {x + other.x, y + other.y}; }
    Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    bool operator==(const Point&) const = default;
};
// Directions: 65536 is a full turn, from the east by way of the north.
using Face = std::uint16_t;

int Length(Point way);
inline int Distance(Point from, Point to) { return Length(to - from); }
Point Toward(Face face, int length);
Face FaceOf(Point way);   // 0 for no way at all
// The way, made so long.
Point WithLength(Point way, int length);

// World units of the client: metres and radians.
inline float Metres(int millimetres) { return float(millimetres) / 1000; }
int Millimetres(float metres);   // as far as battles reach; 0 for what is no number
float Radians(Face face);
Face FaceOfRadians(float radians);

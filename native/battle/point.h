#pragma once
#include <cstdint>

// Places in a battle: millimeters on the ground, x to the east and y to the north. All calculations use
// integers, so that client and server get the same results on any machine.
struct Point {
    int x = 0, y = 0;
    Point operator+(Point other) const { return {x + other.x, y + other.y}; }
    Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    bool operator==(const Point&) const = default;
};

// Directions: 65536 is a full turn, counterclockwise from the east.
using Face = std::uint16_t;

int Length(Point way);
inline int Distance(Point from, Point to) { return Length(to - from); }
Point Toward(Face face, int length);
Face FaceOf(Point way);   // 0 if `way` has no length
// The same direction with another length.
Point WithLength(Point way, int length);

// Conversions from and to the client's world units: meters and radians.
inline float Metres(int millimetres) { return float(millimetres) / 1000; }
int Millimetres(float metres);   // limited to 1000 meters; 0 if it isn't a finite number
float Radians(Face face);
Face FaceOfRadians(float radians);

#pragma once
#include "native/battle/walk_map.h"

// Why somebody is where he is; the client's events have these numbers.
enum class Going : std::uint8_t {
    Stands = 0,
    Arrived = 1,
    PutThere = 4,   // at once, as by a leap
    Follows = 12,   // a way that the server leads him
    Walks = 13,     // where his player steers
};

// How somebody moves. Between two messages of the server, it and the client run the same steps.
struct MoverPlace {
    std::uint32_t id = 0;
    Point at;
    Face face = 0;
    std::uint16_t speed = 0;   // millimetres a frame when he walks; 0: he can't
    Going kind = Going::Stands;

    bool Moves() const { return kind == Going::Follows || kind == Going::Walks; }
    bool operator==(const MoverPlace&) const = default;
};
// Adds one in the order of their ids, on which it depends who is pushed where.
void Add(std::vector<Obstacle>& obstacles, const Obstacle& obstacle);

// One frame: past walls and obstacles he slides along.
void Step(MoverPlace& mover, const WalkMap& map, const std::vector<Obstacle>& obstacles);
// The nearest place to it outside of walls and obstacles.
Point FreePlace(Point place, const WalkMap& map, const std::vector<Obstacle>& obstacles);

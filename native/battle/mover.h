#pragma once
#include "native/battle/walk_map.h"

// How a mover came to its position; the client's events use these numbers.
enum class MoveKind : std::uint8_t {
    Stands = 0,
    Arrived = 1,
    PutThere = 4,   // immediately, as by a leap
    Follows = 12,   // on a way that the server chooses
    Walks = 13,     // where the player steers
};

// How a unit moves. Between two messages from the server, server and client run the same steps.
struct MoverPlace {
    std::uint32_t id = 0;
    Point at;
    Face face = 0;
    std::uint16_t speed = 0;   // millimeters per frame when walking; 0: can't walk
    MoveKind kind = MoveKind::Stands;

    bool IsMoving() const { return kind == MoveKind::Follows || kind == MoveKind::Walks; }
    bool operator==(const MoverPlace&) const = default;
};

constexpr int goalRadiusMm = 300;    // a hero that is sent somewhere stops so close to it
constexpr int maxBlindFrames = 20;   // a hero that is steered walks on for so long if the line breaks

// Inserts an obstacle in the order of ids, which determines who is pushed where.
void Add(std::vector<Obstacle>& obstacles, const Obstacle& obstacle);

// Moves by one frame, sliding along walls and obstacles.
void Step(MoverPlace& mover, const WalkMap& map, const std::vector<Obstacle>& obstacles);
// Removes the first corners if somebody at that place has reached them. Speed: millimeters per frame.
void RemoveReached(std::vector<Point>& way, Point at, int speed);
// The nearest place outside of walls and obstacles.
Point FreePlace(Point place, const WalkMap& map, const std::vector<Obstacle>& obstacles);

#include "native/battle/mover.h"
#include <algorithm>

void Add(std::vector<Obstacle>& obstacles, const Obstacle& obstacle) {
    obstacles.insert(std::ranges::upper_bound(obstacles, obstacle.id, {}, &Obstacle::id), obstacle);
}

void RemoveReached(std::vector<Point>& way, Point at, int speed) {
    while (!way.empty() && Distance(at, way.front()) <= std::max(speed, 200)) way.erase(way.begin());
}

Point FreePlace(Point place, const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    for (const Obstacle& obstacle : obstacles) {
        const Point away = place - obstacle.at;
        const int minDistance = obstacle.radius + WalkMap::body;
        if (std::abs(away.x) >= minDistance || std::abs(away.y) >= minDistance || Length(away) >= minDistance)
            continue;
        place = obstacle.at + (away == Point{} ? Point{minDistance, 0} : WithLength(away, minDistance));
    }
    return map.Free(place);
}

// The way around an obstacle that is straight ahead, on the nearer side. Zero if it isn't needed.
static Point WayAroundObstacle(Point from, Point way, const std::vector<Obstacle>& obstacles) {
    for (const Obstacle& obstacle : obstacles) {
        const Point away = from - obstacle.at;
        const int minDistance = obstacle.radius + WalkMap::body;
        if (std::abs(away.x) > 2 * minDistance || std::abs(away.y) > 2 * minDistance ||
            Length(away + way) >= minDistance)
            continue;
        const std::int64_t side = std::int64_t(away.x) * way.y - std::int64_t(away.y) * way.x;
        return side >= 0 ? Point{-away.y, away.x} : Point{away.y, -away.x};
    }
    return {};
}

// Walls consist of squares, so a mover that runs along a slanting one gets stuck at each corner. Returns the
// way to the nearer side from which it can go on, if that is only a few steps away. Otherwise zero: it has
// run into a wall.
static Point WayAlongWall(Point from, Face face, const WalkMap& map) {
    constexpr int maxDetourMm = 1600, stepMm = 400, freeAheadMm = 600;
    for (int distance = stepMm; distance <= maxDetourMm; distance += stepMm)
        for (const Face turn : {Face(0x4000), Face(0xC000)}) {
            const Point way = Toward(Face(face + turn), distance), beside = from + way;
            if (map.IsFree(from, beside) && map.IsFree(beside, beside + Toward(face, freeAheadMm)))
                return way;
        }
    return {};
}

void Step(MoverPlace& mover, const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    if (!mover.IsMoving()) return;
    constexpr int stride = 400;   // no wall is thinner than this
    for (int left = mover.speed; left > 0; left -= stride) {
        const int length = std::min(left, stride);
        const Point way = Toward(mover.face, length);
        Point next = FreePlace(mover.at + way, map, obstacles);
        if (Distance(mover.at, next) < length / 2) {
            Point aside = WayAroundObstacle(mover.at, way, obstacles);
            if (aside == Point{}) aside = WayAlongWall(mover.at, mover.face, map);
            if (aside != Point{})
                next = FreePlace(mover.at + WithLength(aside, length * 2 / 3), map, obstacles);
        }
        mover.at = next;
    }
}

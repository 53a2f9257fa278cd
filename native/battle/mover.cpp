#include "native/battle/mover.h"
#include <algorithm>

void Add(std::vector<Obstacle>& obstacles, const Obstacle& obstacle) {
    obstacles.insert(std::ranges::upper_bound(obstacles, obstacle.id, {}, &Obstacle::id), obstacle);
}

Point FreePlace(Point place, const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    for (const Obstacle& obstacle : obstacles) {
        const Point away = place - obstacle.at;
        const int least = obstacle.radius + WalkMap::body;
        if (std::abs(away.x) >= least || std::abs(away.y) >= least || Length(away) >= least) continue;
        place = obstacle.at + (away == Point{} ? Point{least, 0} : WithLength(away, least));
    }
    return map.Free(place);
}

// Who runs straight into something goes round it, by the nearer side; nothing: he gets past by himself.
static Point Aside(Point from, Point way, const std::vector<Obstacle>& obstacles) {
    for (const Obstacle& obstacle : obstacles) {
        const Point away = from - obstacle.at;
        const int least = obstacle.radius + WalkMap::body;
        if (std::abs(away.x) > 2 * least || std::abs(away.y) > 2 * least || Length(away + way) >= least)
            continue;
        const std::int64_t side = std::int64_t(away.x) * way.y - std::int64_t(away.y) * way.x;
        return side >= 0 ? Point{-away.y, away.x} : Point{away.y, -away.x};
    }
    return {};
}

void Step(MoverPlace& mover, const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    if (!mover.Moves()) return;
    constexpr int stride = 400;   // no wall is thinner
    for (int left = mover.speed; left > 0; left -= stride) {
        const int length = std::min(left, stride);
        const Point way = Toward(mover.face, length);
        Point next = FreePlace(mover.at + way, map, obstacles);
        if (Distance(mover.at, next) < length / 2)
            if (const Point aside = Aside(mover.at, way, obstacles); aside != Point{})
                next = FreePlace(mover.at + WithLength(aside, length / 2), map, obstacles);
        mover.at = next;
    }
}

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

void Step(MoverPlace& mover, const WalkMap& map, const std::vector<Obstacle>& obstacles) {
    if (!mover.Moves()) return;
    constexpr int stride = 400;   // no wall is thinner
    for (int left = mover.speed; left > 0; left -= stride)
        mover.at = FreePlace(mover.at + Toward(mover.face, std::min(left, stride)), map, obstacles);
}

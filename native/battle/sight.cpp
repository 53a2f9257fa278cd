/*
 * Keeps, for each side, a count of how many lookers see each square. When a looker moves to
 * another square or changes otherwise, Look takes its old squares off the counts, lets Find follow
 * prepared rays from the new one, and adds what was found; Forget takes them off for good. Each
 * looker keeps its list of squares, so that exactly what was added is subtracted later.
 */
#include "native/battle/sight.h"
#include <algorithm>

Sight::Sight(const WalkMap& map) : map_(map), found_(map.Columns() * map.Rows()) {
    seen_.fill(std::vector<std::uint16_t>(found_.size()));
}

void Sight::Look(std::uint32_t id, int camp, Point from, int rangeMm) {
    if (camp < 0 || camp >= campCount) return;
    Looker& looker = lookers_[id];
    const int cell = map_.CellOf(from);
    if (looker.camp == camp && looker.from == cell && looker.rangeMm == rangeMm) return;
    for (const int seenCell : looker.cells) --seen_[looker.camp][seenCell];
    ++version_;
    looker.camp = camp;
    looker.from = cell;
    looker.rangeMm = rangeMm;
    Find(looker);
    for (const int seenCell : looker.cells) ++seen_[camp][seenCell];
}

void Sight::Forget(std::uint32_t id) {
    const auto looker = lookers_.find(id);
    if (looker == lookers_.end()) return;
    for (const int cell : looker->second.cells) --seen_[looker->second.camp][cell];
    ++version_;
    lookers_.erase(looker);
}

// Straight lines to all squares of a border at that distance, step by step; each ends at the circle.
const std::vector<Sight::Ray>& Sight::RaysOf(int reach) {
    std::vector<Ray>& rays = rays_[reach];
    if (!rays.empty()) return rays;
    const auto addRay = [&](int x, int y) {
        Ray& ray = rays.emplace_back();
        // At reach 0, a ray is just the viewer's square; the 1 avoids a division by zero.
        const int steps = std::max({std::abs(x), std::abs(y), 1});
        for (int i = 0; i <= steps; ++i) {
            // The middle of each step, rounded the same way in all directions.
            const int dx = (2 * x * i + (x >= 0 ? steps : -steps)) / (2 * steps),
                      dy = (2 * y * i + (y >= 0 ? steps : -steps)) / (2 * steps);
            // With a reach of 5, the ray to (5, 5) ends at (3, 3): 9 + 9 fits into 25, but 16 + 16
            // doesn't.
            if (dx * dx + dy * dy > reach * reach) return;
            ray.push_back({dx, dy});
        }
    };
    for (int i = -reach; i <= reach; ++i) {
        addRay(i, reach);
        addRay(i, -reach);
        addRay(reach, i);
        addRay(-reach, i);
    }
    return rays;
}

// Follows each ray up to a wall.
void Sight::Find(Looker& looker) {
    ++search_;
    looker.cells.clear();
    const int columns = map_.Columns(), column = looker.from % columns, row = looker.from / columns;
    const int reach = std::min(looker.rangeMm / WalkMap::cell, 60), weedPatch = map_.WeedAt(looker.from);
    for (const Ray& ray : RaysOf(reach))
        for (const Point step : ray) {
            const int x = column + step.x, y = row + step.y;
            if (x < 0 || x >= columns || y < 0 || y >= map_.Rows()) break;
            const int cell = y * columns + x;
            // Weeds don't stop the ray, so open ground behind them stays visible.
            const bool isHidden = map_.WeedAt(cell) && map_.WeedAt(cell) != weedPatch;
            if (!isHidden && std::exchange(found_[cell], search_) != search_) looker.cells.push_back(cell);
            // The wall itself is seen, but nothing behind it. Somebody who stands on a wall square
            // still sees out.
            if (cell != looker.from && map_.IsWall(cell)) break;
        }
}

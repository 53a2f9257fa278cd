/*
 * Reads a battle map from a drawing in text and answers where one can stand and walk. The
 * constructor turns the lines into a grid of cells, takes out markers and ways, and then calls
 * Measure, which derives clearances, heights and patches of weeds from the finished ground.
 * Clearance and Height blend these values between cells; Free uses the clearance to push a place
 * away from walls. FindWay first moves both ends with Free, tries the straight line, and only then
 * searches from cell to cell.
 */
#include "native/battle/walk_map.h"
#include <algorithm>
#include <charconv>
#include <queue>
#include <stdexcept>

namespace {
constexpr int maxCellsPerSide = 200;
constexpr std::string_view grounds = "#.\"~^=";

std::vector<int> ParseNumbers(std::string_view text) {
    std::vector<int> numbers;
    for (const char *at = text.data(), *const end = at + text.size(); at < end;) {
        int number = 0;
        const auto [next, error] = std::from_chars(at, end, number);
        if (error == std::errc()) numbers.push_back(number);
        // At least one character further, as from_chars stays where it is if there is no number.
        // This skips the word and the separators: "way 3,4 10,4" gives 3, 4, 10, 4.
        at = std::max(next, at + 1);
    }
    return numbers;
}

int HeightOf(char ground) { return ground == '~' ? -250 : ground == '^' ? 700 : ground == '#' ? 900 : 0; }
}   // namespace

WalkMap::WalkMap(std::string_view drawing) {
    std::vector<std::string_view> lines;
    std::size_t ended = 0;
    for (int number = 1; !drawing.empty(); ++number) {
        const std::string_view line = drawing.substr(0, drawing.find('\n'));
        drawing.remove_prefix(std::min(line.size() + 1, drawing.size()));
        const auto fail = [&](const char* reason) {
            throw std::runtime_error("line " + std::to_string(number) + " of the map: " + reason);
        };
        if (line.starts_with("way ")) {
            std::vector<Point>& way = ways_.emplace_back();
            const std::vector<int> numbers = ParseNumbers(line);
            for (std::size_t i = 0; i + 1 < numbers.size(); i += 2)
                way.push_back({numbers[i] * 1000, numbers[i + 1] * 1000});
            if (way.size() < 2) fail("a way needs at least two points");
            ended = lines.size();
        } else if (!line.empty()) {
            if (ended) fail("unexpected line after the drawing");
            if (line.size() > maxCellsPerSide || lines.size() == maxCellsPerSide) fail("too large");
            if (!lines.empty() && line.size() != lines[0].size()) fail("not as long as the first line");
            lines.push_back(line);
        }
    }
    if (lines.empty()) throw std::runtime_error("the map is empty");
    columns_ = int(lines[0].size());
    rows_ = int(lines.size());
    // The last line is the south, where y is 0, so the rows are stored from the bottom up.
    for (int row = rows_; row--;) ground_ += lines[row];
    for (int i = 0; i < int(ground_.size()); ++i) {
        char& ground = ground_[i];
        if (grounds.find(ground) != std::string_view::npos) continue;
        const Point place = CentreOf(i);
        // 1 on the southwest side of the diagonal, else 0. On a map of 100 by 60 meters, a marker
        // at (30, 20) gives 50 < 80, so 1.
        const int camp = place.x + place.y < (Size().x + Size().y) / 2;
        // It stands on the ground beside it, on the side of its own base.
        const std::size_t beside = camp ? i - 1 : i + 1;
        // For camp 1 at i = 0, i - 1 wraps around to a huge number, which counts as a wall. A
        // neighbor that is itself still a marker isn't open either; then '.' is used.
        const char kind = beside < ground_.size() ? ground_[beside] : '#';
        const bool isOpen = kind != '#' && grounds.find(kind) != std::string_view::npos;
        markers_.push_back({std::exchange(ground, isOpen ? kind : '.'), place, camp});
    }
    Measure();
}

int WalkMap::CellOf(Point place) const {
    // Places outside the map count as the nearest cell at its edge, so the index is always valid.
    return std::clamp(place.y / cell, 0, rows_ - 1) * columns_ + std::clamp(place.x / cell, 0, columns_ - 1);
}

Point WalkMap::CentreOf(int index) const {
    return {index % columns_ * cell + cell / 2, index / columns_ * cell + cell / 2};
}

void WalkMap::Measure() {
    constexpr int maxCells = 3;
    clearance_.resize(ground_.size());
    heights_.resize(ground_.size());
    for (int i = 0; i < int(ground_.size()); ++i) {
        const int column = i % columns_, row = i / columns_;
        int nearest = (maxCells + 1) * cell;   // distance to the nearest cell of the other kind
        for (int y = -maxCells; y <= maxCells; ++y)
            for (int x = -maxCells; x <= maxCells; ++x) {
                const bool outside =
                    column + x < 0 || column + x >= columns_ || row + y < 0 || row + y >= rows_;
                const bool isWall = outside || IsWall(i + y * columns_ + x);
                if (isWall != IsWall(i)) nearest = std::min(nearest, Length({x * cell, y * cell}));
            }
        // Positive on open ground, negative in walls. An open cell beside a wall gets half a cell
        // and the wall minus half a cell, so the blend of both is 0 just at the border. Without a
        // border within three cells, it stays at 3.5 cells.
        clearance_[i] = short(IsWall(i) ? cell / 2 - nearest : nearest - cell / 2);
        heights_[i] = short(HeightOf(Ground(i)));
    }
    // Weeds that touch each other form one patch.
    weeds_.resize(ground_.size());
    int patches = 0;
    for (int i = 0; i < int(ground_.size()); ++i) {
        if (Ground(i) != '"' || weeds_[i]) continue;
        ++patches;
        for (std::vector<int> open{i}; !open.empty();) {
            const int next = open.back();
            open.pop_back();
            if (Ground(next) != '"' || weeds_[next]) continue;
            // From 1, as 0 means no weeds. Patches from the 255th on share a number instead of
            // wrapping round to 0.
            weeds_[next] = static_cast<unsigned char>(std::min(patches, 255));
            const int column = next % columns_, row = next / columns_;
            if (column) open.push_back(next - 1);
            if (column + 1 < columns_) open.push_back(next + 1);
            if (row) open.push_back(next - columns_);
            if (row + 1 < rows_) open.push_back(next + columns_);
        }
    }
}

int WalkMap::Interpolate(const std::vector<short>& values, Point place) const {
    // Counted from the centers of cells, as the values belong there. The upper limit keeps the
    // cells to the right and above within the map.
    const int x = std::clamp(place.x - cell / 2, 0, (columns_ - 1) * cell - 1),
              y = std::clamp(place.y - cell / 2, 0, (rows_ - 1) * cell - 1);
    const std::size_t at = std::size_t(y / cell * columns_ + x / cell), up = at + std::size_t(columns_);
    const int right = x % cell, above = y % cell;
    const int low = values[at] * (cell - right) + values[at + 1] * right,
              high = values[up] * (cell - right) + values[up + 1] * right;
    // The weights add up to cell * cell. A quarter of the way from a center with 0 to one with 400
    // gives 100.
    return int((std::int64_t(low) * (cell - above) + std::int64_t(high) * above) / (cell * cell));
}

int WalkMap::Clearance(Point place) const { return Interpolate(clearance_, place); }
int WalkMap::Height(Point place) const { return Interpolate(heights_, place); }

Point WalkMap::Free(Point place, int radius) const {
    place = {std::clamp(place.x, 0, Size().x), std::clamp(place.y, 0, Size().y)};
    constexpr int probeMm = 200;
    for (int tries = 0; tries < 4; ++tries) {
        const int missing = radius - Clearance(place);
        if (missing <= 0) return place;
        const Point out{Clearance({place.x + probeMm, place.y}) - Clearance({place.x - probeMm, place.y}),
                        Clearance({place.x, place.y + probeMm}) - Clearance({place.x, place.y - probeMm})};
        if (out == Point{}) break;
        // With a radius of 400 and a clearance of 250, it moves by 151; the extra millimeter
        // leaves room for rounding.
        place = place + WithLength(out, missing + 1);
    }
    if (Clearance(place) >= radius * 3 / 4) return place;   // the best that is possible in a corner
    int best = -1, distance = 0;
    for (int i = 0; i < int(ground_.size()); ++i) {
        if (clearance_[i] < radius) continue;
        if (const int newDistance = Distance(place, CentreOf(i)); best < 0 || newDistance < distance) {
            best = i;
            distance = newDistance;
        }
    }
    // If no cell has enough room, the place comes back as it is, so callers can't rely on the
    // radius.
    return best < 0 ? place : CentreOf(best);
}

bool WalkMap::IsFree(Point from, Point to, const Obstacles& obstacles) const {
    constexpr int step = 300;
    const int distance = Distance(from, to);
    for (const Obstacle& obstacle : obstacles) {   // how close the way comes to its center
        const Point way = to - from, toObstacle = obstacle.at - from;
        const std::int64_t dotProduct =
            std::int64_t(way.x) * toObstacle.x + std::int64_t(way.y) * toObstacle.y;
        // How far along the way the obstacle is closest: from (0, 0) to (4000, 0), one at (1000,
        // 300) gives 1000. At 0, it lies beside or behind the start and doesn't block, so that
        // somebody who touches it can still walk away.
        const int part = distance ? int(std::clamp<std::int64_t>(dotProduct / distance, 0, distance)) : 0;
        if (part && Distance(from + WithLength(way, part), obstacle.at) < obstacle.radius + body - 60)
            return false;
    }
    // The start isn't checked, and the end comes last: a way of 1000 mm is tested at 300, 600, 900
    // and 1000.
    for (int at = step; at < distance; at += step)
        if (!IsFree(from + WithLength(to - from, at))) return false;
    return IsFree(to);
}

std::vector<Point> WalkMap::FindWay(Point from, Point to, const Obstacles& obstacles) const {
    from = Free(from);
    to = Free(to);
    if (IsFree(from, to, obstacles)) return {to};
    const int begin = CellOf(from), end = CellOf(to);
    struct Open {
        int cost, index;

        bool operator<(const Open& other) const {
            // The priority queue puts the largest on top, so this is reversed to get the cheapest;
            // the index settles ties.
            return cost != other.cost ? cost > other.cost : index > other.index;
        }
    };
    std::vector<int> costs(ground_.size(), 1 << 30), before(ground_.size(), -1);
    std::priority_queue<Open> open;
    costs[begin] = 0;
    for (const Obstacle& obstacle : obstacles) {   // a cost of 0 can't be improved: ways lead around
        const int reach = obstacle.radius + body, cells = reach / cell + 1, middle = CellOf(obstacle.at);
        for (int y = -cells; y <= cells; ++y)
            for (int x = -cells; x <= cells; ++x) {
                const int cellIndex = middle + y * columns_ + x;
                // The goal's own cell stays open, else no way could end close to an obstacle.
                if (cellIndex < 0 || cellIndex >= int(ground_.size()) || cellIndex == end) continue;
                if (Distance(CentreOf(cellIndex), obstacle.at) < reach) costs[cellIndex] = 0;
            }
    }
    open.push({Distance(from, to), begin});
    while (!open.empty() && open.top().index != end) {
        const int cellIndex = open.top().index, column = cellIndex % columns_, row = cellIndex / columns_;
        open.pop();
        for (int y = -1; y <= 1; ++y)
            for (int x = -1; x <= 1; ++x) {
                if (column + x < 0 || column + x >= columns_ || row + y < 0 || row + y >= rows_) continue;
                const int next = cellIndex + y * columns_ + x;
                if (next == cellIndex || IsWall(next)) continue;
                if (x && y && (IsWall(cellIndex + x) || IsWall(cellIndex + y * columns_)))
                    continue;   // not across corners
                const int cost = costs[cellIndex] + (x && y ? 1414 : 1000);
                // A cell may wait in the queue more than once; the older entry finds nothing to
                // improve when its turn comes.
                if (cost >= costs[next]) continue;
                costs[next] = cost;
                before[next] = cellIndex;
                open.push({cost + Distance(CentreOf(next), to), next});
            }
    }
    if (open.empty()) return {};
    std::vector<Point> way{to};
    for (int cellIndex = before[end]; cellIndex >= 0 && cellIndex != begin; cellIndex = before[cellIndex])
        way.push_back(CentreOf(cellIndex));
    std::ranges::reverse(way);
    // Keep only the corners: from each one, take the farthest place that can be reached straight.
    std::vector<Point> corners;
    for (std::size_t i = 0; i < way.size();) {
        // The next place is taken even if it can't be reached straight, so each round makes
        // progress.
        std::size_t next = i;
        while (next + 1 < way.size() && IsFree(from, way[next + 1], obstacles)) ++next;
        corners.push_back(from = way[next]);
        i = next + 1;
    }
    return corners;
}

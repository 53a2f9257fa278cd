#pragma once
#include "native/battle/point.h"
#include <string>
#include <string_view>
#include <vector>

// What stands in the way besides walls.
struct Obstacle {
    std::uint32_t id;
    Point at;
    int radius;
};

// The ground of a battle. It is drawn in letters, the north on top, each a square of one metre:
//
//     # wall   . sand   " weed, which hides   ~ shallow water   ^ a bank   = planks
//
// Any other letter is something that stands there; what, the battle's rules know. After the drawing
// come the ways that soldiers take, from the south-western base to the other one, in metres:
//
//     way 8,12 55,20 102,12
//
// Side B has the south-west, side A is its reflection.
class WalkMap {
public:
    static constexpr int cell = 1000, body = 400;   // millimetres; of those who walk, between the walls

    // Throws std::runtime_error with the line that is wrong.
    explicit WalkMap(std::string_view drawing);

    struct Thing {
        char letter;
        Point place;
        int camp;   // 0: A, 1: B
    };
    const std::vector<Thing>& Things() const { return things_; }
    const std::vector<std::vector<Point>>& Ways() const { return ways_; }

    int Columns() const { return columns_; }
    int Rows() const { return rows_; }
    Point Size() const { return {columns_ * cell, rows_ * cell}; }   // it begins at 0, 0
    int CellOf(Point place) const;   // the nearest; from the south-west, by rows
    Point CentreOf(int cellIndex) const;

    char Ground(int cellIndex) const { return ground_[std::size_t(cellIndex)]; }
    bool IsWall(int cellIndex) const { return Ground(cellIndex) == '#'; }
    int Weed(Point place) const { return weeds_[std::size_t(CellOf(place))]; }   // which patch; 0: none
    int WeedAt(int cellIndex) const { return weeds_[std::size_t(cellIndex)]; }
    int Height(Point place) const;   // smooth

    // How far it is to the next wall, up to some metres; below 0 in walls.
    int Clearance(Point place) const;
    // The nearest place where somebody can stand.
    Point Free(Point place, int radius = body) const;
    bool IsFree(Point place) const { return Clearance(place) >= body - 60; }
    using Obstacles = std::vector<Obstacle>;
    bool IsFree(Point from, Point to, const Obstacles& obstacles = {}) const;   // and all of the straight way
    // The corners of a short way; none when there is no way.
    std::vector<Point> FindWay(Point from, Point to, const Obstacles& obstacles = {}) const;

private:
    void Measure();
    int Smooth(const std::vector<short>& values, Point place) const;

    int columns_ = 0, rows_ = 0;
    std::string ground_;
    std::vector<short> clearance_, heights_;   // at the centres
    std::vector<unsigned char> weeds_;
    std::vector<Thing> things_;
    std::vector<std::vector<Point>> ways_;
};

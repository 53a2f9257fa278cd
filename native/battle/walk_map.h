#pragma once
#include "native/battle/point.h"
#include <string>
#include <string_view>
#include <vector>

// Something besides walls that is in the way.
struct Obstacle {
    std::uint32_t id;
    Point at;
    int radius;
};

// The ground of a battle. It is drawn with letters, north at the top; each is a square of one meter:
//
//     # wall   . sand   " weed, which hides   ~ shallow water   ^ a bank   = planks
//
// Any other letter is an object; the battle's rules know which. After the drawing come the ways of the
// soldiers, from the south-western base to the other one, in meters:
//
//     way 8,12 55,20 102,12
//
// Side B is in the south-west, and side A is its mirror image.
class WalkMap {
public:
    static constexpr int cell = 1000, body = 400;   // millimeters; body: radius at walls and obstacles

    // Throws std::runtime_error with the invalid line.
    explicit WalkMap(std::string_view drawing);

    struct Marker {
        char letter;
        Point place;
        int camp;   // 0: A, 1: B
    };

    const std::vector<Marker>& Markers() const { return markers_; }
    const std::vector<std::vector<Point>>& Ways() const { return ways_; }

    int Columns() const { return columns_; }
    int Rows() const { return rows_; }
    Point Size() const { return {columns_ * cell, rows_ * cell}; }   // it starts at 0, 0
    int CellOf(Point place) const;   // the nearest cell; numbered by rows, from the south-west
    Point CentreOf(int cellIndex) const;

    char Ground(int cellIndex) const { return ground_[cellIndex]; }
    bool IsWall(int cellIndex) const { return Ground(cellIndex) == '#'; }
    int Weed(Point place) const { return weeds_[CellOf(place)]; }   // the patch; 0: none
    int WeedAt(int cellIndex) const { return weeds_[cellIndex]; }
    int Height(Point place) const;   // smooth

    // The distance to the nearest wall, up to a few meters; negative within walls.
    int Clearance(Point place) const;
    // The nearest place where somebody can stand.
    Point Free(Point place, int radius = body) const;
    bool IsFree(Point place) const { return Clearance(place) >= body - 60; }
    using Obstacles = std::vector<Obstacle>;
    // Also checks the straight way between them.
    bool IsFree(Point from, Point to, const Obstacles& obstacles = {}) const;
    // The corners of a short way; empty if there is none.
    std::vector<Point> FindWay(Point from, Point to, const Obstacles& obstacles = {}) const;

private:
    void Measure();
    int Interpolate(const std::vector<short>& values, Point place) const;

    int columns_ = 0, rows_ = 0;
    std::string ground_;
    std::vector<short> clearance_, heights_;   // at the centers
    std::vector<unsigned char> weeds_;
    std::vector<Marker> markers_;
    std::vector<std::vector<Point>> ways_;
};

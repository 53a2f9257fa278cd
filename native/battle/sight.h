#pragma once
#include "native/battle/walk_map.h"
#include <array>
#include <map>

// What each side sees of the map, by squares. Walls block the view, and weeds hide what is in them from
// anybody outside.
class Sight {
public:
    static constexpr int campCount = 2;
    explicit Sight(const WalkMap& map);

    // Somebody of that side is at that place and sees that far. Cheap while they stay on the same square.
    void Look(std::uint32_t id, int camp, Point from, int rangeMm);
    void Forget(std::uint32_t id);

    bool Sees(int camp, int cellIndex) const {
        return camp >= 0 && camp < campCount && seen_[camp][cellIndex] > 0;
    }

    bool Sees(int camp, Point place) const { return Sees(camp, map_.CellOf(place)); }
    std::uint32_t Version() const { return version_; }   // changes with what is visible

private:
    struct Looker {
        int camp = 0, from = -1, rangeMm = 0;
        std::vector<int> cells;
    };

    using Ray = std::vector<Point>;   // squares, starting from the viewer
    const std::vector<Ray>& RaysOf(int reach);
    void Find(Looker& looker);

    const WalkMap& map_;
    std::map<std::uint32_t, Looker> lookers_;
    std::map<int, std::vector<Ray>> rays_;                     // by reach
    std::array<std::vector<std::uint16_t>, campCount> seen_;   // how many see each square
    std::vector<std::uint32_t> found_;   // the search that last found each square, so that none counts twice
    std::uint32_t search_ = 0, version_ = 0;
};

#pragma once
#include "base/vector.h"
#include "native/battle/walk_map.h"

// The look of a battle's ground, computed from its map: sand, weed, water and stone. Positions are in meters.
// tools/make_battle draws it into the picture that covers the ground.
class GroundLook {
public:
    static constexpr float margin = 20;   // meters drawn beyond the edge of the map, for wide screens

    explicit GroundLook(const WalkMap& map) : map_(map) {}
    Color ColorAt(float x, float z) const;
    float HeightAt(float x, float z) const;
    Vector3 NormalAt(float x, float z) const;
    Vector2 ToPicture(float x, float z) const;   // position within the picture, 0 to 1

private:
    // Share of that kind of ground at this position, 0 to 1.
    float GroundShare(char ground, float x, float z) const;
    void AddFlowers(Color& color, float x, float z) const;
    void AddPlaces(Color& color, float x, float z) const;   // places of towers and creatures
    void AddPlanks(Color& color, float x, float z) const;
    const WalkMap& map_;
};

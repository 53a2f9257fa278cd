#pragma once
#include "base/vector.h"
#include "native/battle/walk_map.h"

// What the ground of a battle looks like: made from its map, in colours of sand, weed, water and stone.
// Places are metres. tools/make_battle draws its picture, which then lies on the ground.
class GroundLook {
public:
    static constexpr float around = 12;   // what is seen beyond the map

    explicit GroundLook(const WalkMap& map) : map_(map) {}
    Color ColorAt(float x, float z) const;
    float HeightAt(float x, float z) const;
    Vector3 NormalAt(float x, float z) const;
    Vector2 InPicture(float x, float z) const;   // 0 to 1

private:
    float Part(char ground, float x, float z) const;   // how much of that ground there is, 0 to 1
    void AddFlowers(Color& color, float x, float z) const;
    void AddPlaces(Color& color, float x, float z) const;   // where towers stand, and creatures live
    void AddPlanks(Color& color, float x, float z) const;
    const WalkMap& map_;
};

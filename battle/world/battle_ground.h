#pragma once
#include "engine/component.h"
#include "engine/render/mesh.h"
#include "native/battle/walk_map.h"

// What the ground of a battle looks like: made from its map, in colours of sand, weed, water and stone.
class GroundLook {
public:
    explicit GroundLook(const WalkMap& map) : map_(map) {}
    Color ColorAt(float x, float z) const;   // metres
    float HeightAt(float x, float z) const;
    Vector3 NormalAt(float x, float z) const;

private:
    float Part(char ground, float x, float z) const;   // how much of that ground there is, 0 to 1
    const WalkMap& map_;
};

// The ground itself, in a battle's scene. Its pieces are drawn only where they are seen.
class BattleGround : public Component {
public:
    HAS_FIELDS;
    std::string map;   // the file's path
    void WhenStarted() override;
};

#pragma once
#include "base/vector.h"
#include "lobby/actors/effect_define.h"
#include <vector>

// The ground that an effect covers, as a few points of it: it is seen while one of them is.
class SkillActionArea {
public:
    SkillActionArea() = default;
    SkillActionArea(EffectAreaType type, float length, float range)
        : type_(type), length_(length), range_(range) {}

    // The second is a direction, or for that of an actor his id in its first place.
    void SetOrigin(const Vector3& origin, const Vector3& director);
    bool IsVisible() const;   // to the player's side
    bool InScreen() const;
    EffectAreaType Type() const { return type_; }
    const std::vector<Vector3>& Points() const { return points_; }

private:
    void Add(const Vector2& point) { points_.push_back({point.x, 0, point.y}); }
    EffectAreaType type_ = EffectAreaType::None;
    float length_ = 0, range_ = 0;
    int actor_ = 0;
    std::vector<Vector3> points_;   // the first is where it lies
};

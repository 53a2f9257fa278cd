#pragma once
#include "base/vector.h"
#include "lobby/actors/effect_define.h"
#include <vector>

// The ground that an effect covers, as a few sample points. The area counts as visible if one of them is.
class SkillActionArea {
public:
    SkillActionArea() = default;

    SkillActionArea(EffectAreaType type, float length, float range)
        : type_(type), length_(length), range_(range) {}

    // `director` is a direction; for the area of an actor, its x is the actor's id.
    void SetOrigin(const Vector3& origin, const Vector3& director);
    bool IsVisible() const;   // to the player's team
    bool InScreen() const;
    EffectAreaType Type() const { return type_; }
    const std::vector<Vector3>& Points() const { return points_; }

private:
    void Add(const Vector2& point) { points_.push_back({point.x, 0, point.y}); }
    EffectAreaType type_ = EffectAreaType::None;
    float length_ = 0, range_ = 0;
    int actor_ = 0;
    std::vector<Vector3> points_;   // the first one is the origin
};

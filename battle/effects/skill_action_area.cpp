/*
 * Turns the shape of an effect into sample points on the ground, which the fog and screen checks
 * then test one by one until one passes.
 */
#include "battle/effects/skill_action_area.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/fow_module.h"

void SkillActionArea::SetOrigin(const Vector3& origin, const Vector3& director) {
    constexpr int steps = 8;
    constexpr float pi = 3.14159265f;
    const Vector2 o{origin.x, origin.z}, d{director.x, director.z};
    points_.assign(1, origin);
    switch (type_) {
    case EffectAreaType::Circle:
        for (int i = 0; i < steps && length_ > 0; ++i) Add(o + Rotate({length_, 1}, float(i) * pi / steps));
        return;
    case EffectAreaType::Rectangle:
        // Three lines run along the direction, in the middle and half of range_ to each side, with
        // nine points each: for a direction of length 1, a length of 16 puts a point at every 2
        // units.
        for (const float side : {0.f, 0.5f, -0.5f})
            for (int i = 0; i <= steps; ++i)
                Add(o + Vector2{-d.y, d.x} * (range_ * side) + d * (length_ * float(i) / steps));
        return;
    case EffectAreaType::Sector:
        for (const float side : {0.f, 1.f, -1.f}) Add(o + Rotate(d * length_, side * range_ * pi / 720));
        return;
    case EffectAreaType::Actor: actor_ = int(director.x); return;
    default: return;
    }
}

bool SkillActionArea::IsVisible() const {
    const FOWModuleDataMgr& fog = FOWModuleDataMgr::Instance();
    if (type_ == EffectAreaType::Actor) {
        int cause = 0;
        const bool isVisible = fog.IsVisible(actor_, cause);
        // Only the cause NO_OBJ lets the check go on to the points, which for an actor's area are
        // just the origin.
        if (isVisible || cause != NO_OBJ) return isVisible;
    }
    return std::ranges::any_of(points_,
                               [&](const Vector3& point) { return fog.IsVisible(point.x, point.z); });
}

bool SkillActionArea::InScreen() const {
    return !BattleCamera::Instance() || std::ranges::any_of(points_, [](const Vector3& point) {
        return BattleCameraHelper::IsInViewport(point, 1);
    });
}

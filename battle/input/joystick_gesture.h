#pragma once
#include "battle/input/skill_gesture.h"

// Aims with the small stick that comes up on a skill's button. A tap, or a thumb that stays in the middle,
// casts smartly; pushed away from there the stick aims until the finger is lifted.
class SkillGestureJoystick final : public SkillGesture {
public:
    explicit SkillGestureJoystick(SkillInput& input);
    ~SkillGestureJoystick() override;
    void Update() override;

private:
    bool OnFingerDown(const Gesture& gesture, bool onButton) override;
    bool OnFingerUp(const Gesture& gesture, bool onButton) override;
    void OnMove(Vector2 axis, float angle);

    GameUI::Joystick* Stick() const;   // null: the button has none
    bool InCenterArea() const;
    bool UseLockedHead() const;   // the target is chosen among the heads beside the button
    bool IsTap() const { return !aimed_ && InCenterArea(); }
    std::optional<Vector3> GetPoint(const Vector2& axis) const;   // none: there is nothing to aim from
    void JoystickSetData(const Vector3& point);

    // Whom the stick points at, among those that the skill can have.
    bool CanHave(const DynamicCharactor& actor) const;
    ActorRef AutoSelectTarget() const;
    ActorRef AutoRangeSelectTarget() const;
    void SetTarget(const ActorRef& target);

    Subscriptions listening_;
    int interval_ = 0;     // frames in which it was aimed by hand
    Vector2 face_;         // where the stick points, on the ground
    bool aimed_ = false;   // by hand, since the finger went down
    ActorRef target_;
};

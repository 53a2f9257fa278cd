#pragma once
#include "battle/input/skill_gesture.h"

// Aims with the small stick that comes up on a skill's button. A tap, or a thumb that stays in the middle,
// casts smartly; pushed away from there the stick aims until the finger is lifted.
class SkillGestureJoystick : public SkillGesture {
public:
    explicit SkillGestureJoystick(SkillInput& input);
    void Update() override;

protected:
    bool OnFingerDown(const Gesture& gesture, bool onButton) override;
    bool OnFingerUp(const Gesture& gesture, bool onButton) override;

    virtual bool InCenterArea() const;   // the stick
    bool IsTap() const { return !aimed_ && InCenterArea(); }
    void JoystickSetData(const Vector3& point);
    void TriggerAimed();   // where the stick has aimed, or at whom

    int interval_ = 0;     // frames in which it was aimed by hand
    Vector2 face_;         // where the stick points, on the ground
    bool aimed_ = false;   // by hand, since the finger went down

    // Whom the stick points at, among those that the skill can have.
    ActorRef AutoSelectTarget() const;

private:
    void OnMove(Vector2 axis, float angle);
    GameUI::Joystick* Stick() const;   // null: the button has none
    bool UseLockedHead() const;        // the target is chosen among the heads beside the button
    std::optional<Vector3> GetPoint(const Vector2& axis) const;   // none: there is nothing to aim from
    bool CanHave(const DynamicCharacter& actor) const;
    ActorRef AutoRangeSelectTarget() const;

    Subscriptions listening_;
};

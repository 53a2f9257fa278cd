#pragma once
#include "battle/input/skill_gesture.h"

// Aims with the small joystick that appears on a skill's button. A tap, or a release in the middle,
// smart-casts; once the stick is moved away from the middle, it aims until released.
class SkillGestureJoystick : public SkillGesture {
public:
    explicit SkillGestureJoystick(SkillInput& input);
    void Update() override;

protected:
    void OnFingerDown(const Gesture& gesture) override;
    bool OnFingerUp(const Gesture& gesture, bool onButton) override;

    virtual bool InCenterArea() const;   // the joystick is in the middle
    bool IsTap() const { return !aimed_ && InCenterArea(); }
    void JoystickSetData(const Vector3& point);
    void TriggerAimed();   // casts at the aimed position or target

    // Frames with manual aiming since the button was pressed. The target is looked for in the first of them,
    // as the button may be released soon, and then in every third.
    int interval_ = 0;
    Vector2 face_;         // direction of the joystick on the ground
    bool aimed_ = false;   // aimed manually since the finger went down

    // The actor that the joystick points at, among valid targets of the skill.
    ActorRef AutoSelectTarget() const;

private:
    void OnMove(Vector2 axis, float angle);
    GameUI::Joystick* Stick() const;   // null if the button has none
    bool UseLockedHead() const;        // the target is chosen among the portraits beside the button
    std::optional<Vector3> GetPoint(const Vector2& axis) const;   // empty if there is no point to aim from
    bool CanTarget(const DynamicCharacter& actor) const;
    ActorRef AutoRangeSelectTarget() const;

    Subscriptions listening_;
};

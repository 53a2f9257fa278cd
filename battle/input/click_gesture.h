#pragma once
#include "battle/input/skill_gesture.h"

// Aims with a mouse. Held, the skill's key shows where it would go, and released it casts there; so does the
// button on the screen when it is dragged from. A click on that button aims until the next click: one of the
// mouse's first button casts, the other one drops it.
class SkillGestureClick final : public SkillGesture {
public:
    using SkillGesture::SkillGesture;
    bool OnGesture(const Gesture& gesture, bool onButton) override;
    void Update() override;
    bool AttackAtPointer() override;

private:
    bool OnFingerDown(const Gesture& gesture, bool onButton) override;
    bool OnFingerUp(const Gesture& gesture, bool onButton) override;
    void OnCommandKeyDown() override;
    void OnCommandKeyUp() override;
    void OnCommandTriggerSkill() override { TriggerSkill(&Caster()); }

    bool OnFingerPointHover(const Gesture& gesture) const;
    void Toggle();      // begins to aim, or ends it
    void RayToData();   // aims where the pointer is
    Vector3 BeyondTheScreen() const;
    // Who is there and can have the skill, or stands so many metres beside; null: nobody.
    ActorRef Pointed(float beside) const;
    bool Cast(bool onUI);   // false: it is still being aimed
    void CastAtPointer();

    bool isClick_ = false;   // a button is held: the aim stays
    Vector2 pressed_;        // where it went down
    bool dragged_ = false;   // away from the skill's button
};

#pragma once
#include "battle/input/skill_gesture.h"

// Aims with a mouse: a click on the button, or the skill's key, begins and ends that; then the aim follows
// the pointer, one click there casts, and the other button drops it.
class SkillGestureClick final : public SkillGesture {
public:
    using SkillGesture::SkillGesture;
    bool OnGesture(const Gesture& gesture, bool onButton) override;
    void Update() override;

private:
    bool OnFingerDown(const Gesture& gesture, bool onButton) override;
    bool OnFingerUp(const Gesture& gesture, bool onButton) override;
    void OnCommandKeyDown() override;
    void OnCommandKeyUp() override;
    void OnCommandTriggerSkill() override { TriggerSkill(&Caster()); }

    bool OnFingerPointHover(const Gesture& gesture) const;
    void RayToData();       // aims where the pointer is
    bool Cast(bool onUI);   // false: it is still being aimed
    void CastAtPointer();

    bool isClick_ = false;   // a button is held: the aim stays
};

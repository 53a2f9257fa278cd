#pragma once
#include "battle/input/skill_gesture.h"

// Aims with a mouse. Holding the skill's key shows the aim, releasing it casts; so does dragging from the
// button on the screen. A click on that button aims until the next click: the left button casts, the right
// one cancels.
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
    bool CastsOnKeyUp() const override;
    void OnCommandTriggerSkill() override { TriggerSkill(&Caster()); }

    bool OnFingerPointHover(const Gesture& gesture) const;
    void ToggleAiming();
    void AimAtPointer();
    Vector3 ScreenToSkillRange() const;
    ActorRef PortraitAtPointer() const;
    // The actor at the pointer, or up to `beside` meters away, that the skill can target; null if there is
    // none.
    ActorRef ActorAtPointer(float beside) const;
    bool Cast(bool onUI);   // returns false if still aiming
    void CastAtPointer();

    bool isButtonHeld_ = false;   // a mouse button was pressed during the aim: it stays until the release
    Vector2 pressPosition_;
    bool dragged_ = false;   // the pointer has left the skill's button
};

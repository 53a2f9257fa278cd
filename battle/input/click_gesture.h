#pragma once
#include "battle/input/skill_gesture.h"

// Aims with a mouse. Holding the skill's key shows the aim, releasing it casts; so does dragging from the
// button on the screen. After a click on that button, the aim stays until the next click.
class SkillGestureClick final : public SkillGesture {
public:
    using SkillGesture::SkillGesture;
    bool OnGesture(const Gesture& gesture, bool onButton) override;
    void Update() override { AimAtPointer(); }
    bool AttackAtPointer() override;

private:
    void OnFingerDown(const Gesture& gesture) override;
    bool OnFingerUp(const Gesture& gesture, bool onButton) override;
    void OnCommandKeyDown() override;
    bool OnCommandKeyUp() override;
    bool CastsOnKeyUp() const override { return NeedsAim(); }
    bool AimsUntilClick() const override;

    bool OnFingerPointHover(const Gesture& gesture) const;
    void AimAtPointer();
    Vector3 ScreenToSkillRange() const;
    ActorRef PortraitAtPointer() const;
    // The actor at the pointer, or up to `beside` meters away, that the skill can target; null if there is
    // none.
    ActorRef ActorAtPointer(float beside) const;
    bool CastWithoutAim();   // false if the skill needs one
    void CastAtPointer();

    Vector2 pressPosition_;
    bool dragged_ = false;   // the pointer has left the skill's button
};

#pragma once
#include "battle/input/skill_gesture.h"

// Casts at the enemy whose gesture icon matches the direction of the player's swipe.
class SkillGestureGesture final : public SkillGesture {
public:
    using SkillGesture::SkillGesture;
    bool OnFingerDragIn(const GameUI::GestureDragIn& drag) override;

private:
    bool OnFingerSwipe(const Gesture& gesture) override;
    bool CastAt(EGestureType mark);
};

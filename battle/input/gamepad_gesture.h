#pragma once
#include "battle/input/joystick_gesture.h"

// Aims while the skill's key is held, with a gamepad's stick, and casts when it is released. The aim follows
// the stick by and by, as quickly as the player has chosen. A finger on the button casts smartly.
class SkillGestureGamepad final : public SkillGestureJoystick {
public:
    using SkillGestureJoystick::SkillGestureJoystick;
    void Update() override;

private:
    struct JoyStruct {
        Vector2 Axis;
        float Angle = 0;
    };
    bool OnFingerDown(const Gesture& gesture, bool onButton) override {
        return SkillGesture::OnFingerDown(gesture, onButton);
    }
    bool OnFingerUp(const Gesture& gesture, bool onButton) override {
        return SkillGesture::OnFingerUp(gesture, onButton);
    }
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2& axis, float angle) override;
    void OnCommandKeyDown() override;
    void OnCommandKeyUp() override;
    bool InCenterArea() const override { return stick_.LengthSquared() < 0.1f; }
    void SmoothUpdate();

    Vector2 stick_;
    JoyStruct CurJoyStruct_, EndJoyStruct_;        // the aim as it is, and as the stick wants it
    bool bKeyDown_ = false, bMoveState_ = false;   // bMoveState_: the aim is on its way
};

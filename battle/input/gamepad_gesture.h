#pragma once
#include "battle/input/joystick_gesture.h"

// Aims with a gamepad's stick while the skill's button is held, and casts when it is released. The aim
// follows the stick gradually, at the speed chosen in the settings. Touching the button on the screen
// smart-casts.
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
    JoyStruct curJoystick_, endJoystick_;   // the current aim, and the one that the stick requests
    bool keyDown_ = false, isAimMoving_ = false;
};

#pragma once
#include "battle/input/joystick_gesture.h"

// Aims with a gamepad's stick while the skill's button is held, and casts when it is released. The aim
// follows the stick gradually, at the speed chosen in the settings. A finger can hold the button on the
// screen instead.
class SkillGestureGamepad final : public SkillGestureJoystick {
public:
    using SkillGestureJoystick::SkillGestureJoystick;
    void Update() override;

private:
    struct JoyStruct {
        Vector2 Axis;
        float Angle = 0;
    };

    void OnFingerDown(const Gesture&) override { OnCommandKeyDown(); }
    bool OnFingerUp(const Gesture&, bool) override { return OnCommandKeyUp(); }
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2& axis, float angle) override;
    void OnCommandKeyDown() override;
    bool OnCommandKeyUp() override;
    bool CastsOnKeyUp() const override { return Skill().Type != SK_ATTACK && Skill().Type != SK_TOWN_PORTAL; }
    bool InCenterArea() const override { return stick_.LengthSquared() < 0.1f; }
    void Push(const Vector2& axis, float angle);
    void SmoothUpdate();

    Vector2 stick_;
    JoyStruct curJoystick_, endJoystick_;   // the current aim, and the one that the stick requests
    bool isAimMoving_ = false;
};

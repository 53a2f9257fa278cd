#pragma once
#include "base/vector.h"
#include "core/app/gamepad_event.h"

// Raises events for all input from a gamepad: ELE_GAMEPAD_JOYSTICK_EVENT and ELE_GAMEPAD_KEY_EVENT.
class EngineKeyDetector {
public:
    void OnUpdate();   // called each frame
    static bool IsKeyDown(GamepadEvent::PadKeyCode key);
    static Vector2 Stick(GamepadEvent::PadJoystickIndex index);   // (0, 0): it is released
    static float StickAngle(const Vector2& axis);   // in degrees, from the right to the top; -1: released
    static void SendJoystickEvent(GamepadEvent::PadJoystickIndex index, const Vector2& axis);
    static void SendKeyEvent(GamepadEvent::PadKeyCode code, GamepadEvent::PadKeyEvent keyEvent);

private:
    Vector2 sticks_[2], cross_;   // previous values
};

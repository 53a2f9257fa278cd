#pragma once
#include "base/vector.h"
#include "core/app/gamepad_event.h"

// Tells all that is done on a gamepad: ELE_GAMEPAD_JOYSTICK_EVENT and ELE_GAMEPAD_KEY_EVENT.
class EngineKeyDetector {
public:
    void OnUpdate();   // each frame
    static bool IsKeyDown(GamepadEvent::PadKeyCode key);
    static Vector2 Stick(GamepadEvent::PadJoystickIndex index);   // 0, 0: it is let go
    static void SendJoystickEvent(GamepadEvent::PadJoystickIndex index, const Vector2& axis);
    static void SendKeyEvent(GamepadEvent::PadKeyCode code, GamepadEvent::PadKeyEvent keyEvent);

private:
    Vector2 sticks_[2], cross_;   // as they were
};

#pragma once
#include "core/app/gamepad_event.h"

// Arguments of the battle's gamepad events.
struct GamepadKeyArgs {   // ELE_GAMEPAD_KEY_EVENT
    GamepadEvent::PadKeyCode keyCode{};
    GamepadEvent::PadKeyEvent keyEvent{};
    float keyPressure = 0;
};

struct GamepadJoystickArgs {   // ELE_GAMEPAD_JOYSTICK_EVENT
    GamepadEvent::PadJoystickIndex index{};
    float x = 0, y = 0;
    float angle = -1;   // degrees; -1: the stick is released
};

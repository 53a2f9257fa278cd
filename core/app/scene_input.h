#pragma once
#include "core/app/gamepad_event.h"
#include "core/app/keyboard_event.h"
#include "engine/input/input.h"

// Handles the player's touch, keyboard and gamepad input in a scene. Each function returns true if it used
// the input.
struct IInput {
    virtual bool OnGesture(const Gesture& gesture) = 0;
    virtual bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis,
                                   float angle) = 0;
    virtual bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) = 0;
    virtual ~IInput() = default;
};

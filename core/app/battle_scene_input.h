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

enum class eCameraMode { FixedMode, FreeMode, FollowMode, DeadMode, MoveCameraMode, EndMode, FixedPosMode };

// Input of a player in the battle: while the hero is dead, dragging moves the camera and a tap changes the
// view.
class NormalBattleSceneInput final : public IInput {
public:
    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle) override;
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) override;
};

// Input of a spectator: dragging always moves the camera.
class WatchBattleSceneInput final : public IInput {
public:
    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2&, float) override { return false; }
    bool OnKey(KeyboardEvent::KeyCode, KeyboardEvent::KeyEvent) override { return false; }
};

#pragma once
#include "core/app/gamepad_event.h"
#include "core/app/keyboard_event.h"
#include "engine/input/input.h"

// What players do on the screen, the keyboard and the gamepad, for a scene that plays with it. True: it has
// been used.
struct IInput {
    virtual bool OnGesture(const Gesture& gesture) = 0;
    virtual bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis,
                                   float angle) = 0;
    virtual bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) = 0;
    virtual ~IInput() = default;
};

enum class eCameraMode { FixedMode, FreeMode, FollowMode, DeadMode, MoveCameraMode, EndMode, FixedPosMode };

// Somebody who plays: while the hero is dead, he looks around by dragging, and changes the view by a tap.
class NormalBattleSceneInput final : public IInput {
public:
    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle) override;
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) override;
};

// Somebody who watches: dragging always moves the camera.
class WatchBattleSceneInput final : public IInput {
public:
    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2&, float) override { return false; }
    bool OnKey(KeyboardEvent::KeyCode, KeyboardEvent::KeyEvent) override { return false; }
};

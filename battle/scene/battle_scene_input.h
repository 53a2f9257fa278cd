#pragma once
#include "core/app/scene_input.h"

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

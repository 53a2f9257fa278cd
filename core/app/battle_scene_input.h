#pragma once
#include "engine/input/input.h"

// What players do on the screen, the keyboard and the gamepad, for a scene that plays with it. True: it has
// been used.
struct IInput {
    virtual bool OnGesture(const Gesture& gesture) = 0;
    virtual bool OnGamepadJoystick(int index, const Vector2& axis, float angle) = 0;
    virtual bool OnKey(int keyCode, int keyEvent) = 0;
    virtual ~IInput() = default;
};

enum class eCameraMode { FixedMode, FreeMode, FollowMode, DeadMode, MoveCameraMode, EndMode, FixedPosMode };

// Somebody who plays: while the hero is dead, he looks around by dragging, and changes the view by a tap.
class NormalBattleSceneInput final : public IInput {
public:
    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(int index, const Vector2& axis, float angle) override;
    bool OnKey(int keyCode, int keyEvent) override;
};

// Somebody who watches: dragging always moves the camera.
class WatchBattleSceneInput final : public IInput {
public:
    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(int, const Vector2&, float) override { return false; }
    bool OnKey(int, int) override { return false; }
};

#pragma once
#include "base/multicast.h"
#include "battle/actors/character_controller.h"
#include "core/gamepad/game_pad_mgr.h"

// State of the on-screen joystick, updated by its panel, and of the other ways to steer the hero.
class MoveJoystick : public TDataSingleton<MoveJoystick> {
public:
    int fingerID = -1;       // the finger on the joystick; -1: none
    bool IsMoving = false;   // true once that finger has moved
    // Called every frame with the axis, and the angle in degrees from the right; -1 in the middle.
    Multicast<Vector2, float> OnMove;
    Multicast<> OnMoveEnd;
    Multicast<> OnOrder;   // called before a blow, a skill or a position is sent to the server

    enum InputDevice { Stick, Pad, Keys, all };
    std::array<float, all> deviceAngles{-1, -1, -1};   // -1: not steering
    float keysAngle = -1;             // of the keys that are held; the hero may turn there a moment later
    bool wasSentToPosition = false;   // the hero is walking to a position that the player pointed at
    static constexpr std::int64_t never = -1'000'000;
    std::int64_t attackedAt = never;   // time of the last attack command, by the battle's clock

    // Whether the hero moves as the player wants, by any device.
    bool IsSteering(const DynamicCharacter& hero) const {
        return IsMoving || (wasSentToPosition && hero.Moving.Value()) || std::ranges::max(deviceAngles) != -1;
    }

    // The hero now stands still, or first walks to its target if that is too far away.
    void OnAttack(bool isTooFar);
    void OnSkill(bool isTooFar);   // the same, but after a skill in reach, it goes on to the position

protected:
    void OnUnload() override {
        deviceAngles.fill(-1);
        keysAngle = -1;
        wasSentToPosition = false;
        attackedAt = never;
        OnMove.Clear();
        OnMoveEnd.Clear();
        OnOrder.Clear();
    }
};

// Sends the player's hero to a position, on a path that the server finds.
void WalkTo(const Vector3& place);

// Steers the player's hero with joystick, keys or gamepad, by sending the direction to the battle's map.
class JoystickMoveController : public DynamicCharacterController {
protected:
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;

private:
    void Steer(MoveJoystick::InputDevice device, float angle);

    void OnMoveChange(Vector2, float angle) {
        if (angle != -1) Steer(MoveJoystick::Stick, angle);
    }

    void OnMovingEnd() { Steer(MoveJoystick::Stick, -1); }
    void OnKeyboard(const KeyboardArgs& args);
    void SteerByKeys();
    void OnGamepadStick(const GamepadJoystickArgs& args);
    void OnPadMode(GamePadMode mode);

    std::int64_t pressedAt_ = 0;   // time of the last press of a key that steers
};

#pragma once
#include "base/multicast.h"
#include "battle/actors/character_controller.h"
#include "core/gamepad/game_pad_mgr.h"

// The stick on the screen by which the player steers; its panel calls these. And how he steers otherwise.
class MoveJoystick : public TDataSingleton<MoveJoystick> {
public:
    int fingerID = -1;                  // that has it; -1: none
    bool IsMoving = false;              // that finger has moved
    Multicast<Vector2, float> OnMove;   // each frame: the axis, and degrees from the right, -1 in the middle
    Multicast<> OnMoveEnd;

    enum By { Stick, Pad, Keys, all };
    std::array<float, all> held{-1, -1, -1};   // where each steers now, as above
    bool sent = false;                         // if the hero goes, it is to a place that was pointed at
    static constexpr std::int64_t never = -1'000'000;
    std::int64_t attackedAt = never;   // when he was last told to attack, by the battle's clock

    bool Steers(const DynamicCharacter& hero) const {   // he goes where the player wants him, by any of them
        return IsMoving || (sent && hero.Moving.Value()) || std::ranges::max(held) != -1;
    }
    void OnAttack();   // he goes after somebody, or stands

protected:
    void OnUnload() override {
        held.fill(-1);
        sent = false;
        attackedAt = never;
        OnMove.Clear();
        OnMoveEnd.Clear();
    }
};

// The player's hero goes there by a way that the server finds.
void WalkTo(const Vector3& place);

// Steers the player's hero by stick, keys or gamepad: tells the battle's map where he wants to go.
class JoystickMoveController : public DynamicCharacterController {
protected:
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;

private:
    void Steer(MoveJoystick::By by, float angle);
    void OnMoveChange(Vector2, float angle) {
        if (angle != -1) Steer(MoveJoystick::Stick, angle);
    }
    void OnMovingEnd() { Steer(MoveJoystick::Stick, -1); }
    void OnKeyboard(const KeyboardArgs& args);
    void OnGamepadStick(const GamepadJoystickArgs& args);
    void OnPadMode(GamePadMode mode, GamePadMode);
};

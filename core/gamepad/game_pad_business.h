#pragma once
#include "core/app/gamepad_args.h"
#include "core/app/universe_parts.h"
#include "core/gamepad/game_pad_mgr.h"
#include <set>

// Decides what a gamepad does, and moves the cursor with it. Outside battles, that is all a gamepad can do.
class GamePadBusiness final : public BaseAppBusiness, public IUpdate {
    using This = GamePadBusiness;
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;

    bool InBattle() const;
    bool IsMeantForBattle() const;
    void SetGamePadMode();   // called on every input from the gamepad
    void SwitchGamepadMode();
    void OnPress(bool down);
    void OnGamepadJoystickEvent(const GamepadJoystickArgs& args);
    void OnGamepadKeyEvent(const GamepadKeyArgs& args);
    void OnGamepadModeChange(GamePadMode mode, GamePadMode last);

    // Keys held down. While there are any, or a stick is pushed, the gamepad counts as in use.
    std::set<GamepadEvent::PadKeyCode> held_;
    std::array<bool, 2> pushed_{};
    bool covered_ = false;         // the battle's controls, by its settings or another window
    std::int64_t coveredAt_ = 0;   // by the client's clock
    std::int64_t pressedAt_ = 0;   // the cursor's last press, unless it was the second of a double click
    Vector2 pressPlace_;
    FGGamepadInputProvider fingers_;
};

void RegisterGamePad();

#pragma once
#include "core/app/gamepad_args.h"
#include "core/app/universe_parts.h"
#include "core/gamepad/game_pad_mgr.h"
#include <set>

// Decides what a gamepad does, and moves the cursor by it. Outside battles it can do no more than that.
class GamePadBusiness final : public BaseAppBusiness, public IUpdate {
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;

    bool InBattle() const;
    void SetGamePadMode();   // the player is here
    void SwitchGamepadMode();
    void OnGamepadJoystickEvent(const GamepadJoystickArgs& args);
    void OnGamepadKeyEvent(const GamepadKeyArgs& args);
    void OnGamepadModeChange(GamePadMode mode, GamePadMode);

    std::set<GamepadEvent::PadKeyCode>
        held_;   // while there is one, or a stick is pushed, the player is here
    std::array<bool, 2> pushed_{};
    bool settings_ = false;   // those of the battle are open
    FGGamepadInputProvider fingers_;
};
void RegisterGamePad();

#pragma once
#include "base/subscriptions.h"
#include "core/app/gamepad_args.h"
#include "core/app/keyboard_event.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/settings/setting_types.h"
#include <map>

class BattleInputBusiness;

// What a gamepad does in a battle: its buttons stand for keys, its right stick aims or learns skills.
class BattleGamepad final : public Object {
    using This = BattleGamepad;
    using KeyCode = KeyboardEvent::KeyCode;
    using KeyEvent = KeyboardEvent::KeyEvent;

public:
    explicit BattleGamepad(BattleInputBusiness& input) : input_(input) {}
    void Start();
    void End();
    void UpdateCover();   // finds out whether a window covers the battle: then the gamepad is a cursor

private:
    void OnGamepadModeChange(GamePadMode mode, GamePadMode last);
    void OnDiySkillMode(DiySkillMode mode);
    void OnGamepadKeyEvent(const GamepadKeyArgs& args);
    void OnGamepadJoystickEvent(const GamepadJoystickArgs& args);
    KeyCode GetDiyKeyCode(KeyCode defaultKeyCode) const;

    BattleInputBusiness& input_;
    Subscriptions whileRunning_, whileUsed_;
    std::map<GamepadEvent::PadKeyCode, KeyCode> heldButtons_;   // with their meaning when they were pressed
    bool stickWasCentered_ = true;                              // the right stick, since the last push
    std::optional<ESkillInputType> aimBefore_;   // how the player aimed before the gamepad took over
    std::vector<int> buttonAtPosition_;          // empty: the default order
};

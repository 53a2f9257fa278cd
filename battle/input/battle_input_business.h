#pragma once
#include "core/app/gamepad_args.h"
#include "core/app/keyboard_event.h"
#include "core/app/universe_parts.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/settings/setting_types.h"

// What the keys of a keyboard and the buttons of a gamepad mean in a battle.
class BattleInputBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    using KeyCode = KeyboardEvent::KeyCode;
    using KeyEvent = KeyboardEvent::KeyEvent;
    void OnKey(KeyCode keyCode, KeyEvent keyEvent);

private:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;   // reads the keyboard

    void OnOperatorMode(ESkillInputType mode, ESkillInputType);
    void OnGamepadModeChange(GamePadMode mode, GamePadMode last);
    void OnDiySkillMode(DiySkillMode mode, DiySkillMode);
    void OnGamepadKeyEvent(const GamepadKeyArgs& args);
    void OnGamepadJoystickEvent(const GamepadJoystickArgs& args);
    KeyCode GetDiyKeyCode(KeyCode defaultKeyCode) const;
    void ShowRecord(const char* page);   // the same page again closes it
    void TogglePanel(const char* name);
    void OnFreeEscape();   // nothing covers the battle
    void OnBattleOver() {
        over_ = true;
        attacks_.reset();
    }

    std::map<std::string_view, KeyCode> held_;   // keys that were pressed for the battle, and what they meant
    bool away_ = false;                          // the player typed, or saw the settings, in the frame before
    std::optional<float> attacks_;               // while that key is held: seconds since he was last told to
    std::vector<int> places_;                    // the number of the button that stands at each place
    bool over_ = false;                          // how it has ended isn't covered
    Subscriptions pad_;                          // while it plays
    std::map<GamepadEvent::PadKeyCode, KeyCode> padHeld_;   // as held_, its buttons
    bool stickRested_ = true;                               // the right one, since it was pushed last
    std::optional<ESkillInputType> fingers_;                // how the player aimed before it did
};

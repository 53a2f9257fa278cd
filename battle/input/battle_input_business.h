#pragma once
#include "battle/input/battle_gamepad.h"
#include "core/app/keyboard_event.h"
#include "core/app/universe_parts.h"
#include "core/settings/setting_types.h"
#include <map>

// Handles the keyboard and the buttons of a gamepad in a battle.
class BattleInputBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = BattleInputBusiness;

public:
    using KeyCode = KeyboardEvent::KeyCode;
    using KeyEvent = KeyboardEvent::KeyEvent;
    void OnKey(KeyCode keyCode, KeyEvent keyEvent);
    void StopAttack() { isAttackKeyHeld_ = false; }   // while its key or button is still held

private:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;
    void ReadKeys(float elapse);
    void ContinueAttack(float elapse);

    void OnOperatorMode(ESkillInputType mode);
    void SetTouches(bool touches);
    void ShowRecord(const char* page);   // showing the same page again closes it
    void TogglePanel(const char* name);
    void OnFreeEscape();   // Escape was pressed while no window covers the battle

    void OnBattleOver();

    // Held keys that were pressed for the battle, with their meaning at that time.
    std::map<std::string_view, KeyCode> heldKeys_;
    // Since keys were ignored: the player was typing, or did not see the battle. 0: in the previous frame.
    float secondsSinceIgnored_ = 1;
    bool wasAway_ = false;   // in the previous frame: another window had the keyboard
    bool isAttackKeyHeld_ = false;
    float secondsSinceAttack_ = 0;   // while the attack key or button is held
    bool over_ = false;              // the battle is over: keys must not cover the result
    bool touchReplacesMouse_ = false;
    const Ref<BattleGamepad> gamepad_ = make<BattleGamepad>(*this);
};

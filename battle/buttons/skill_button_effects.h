#pragma once
#include "battle/buttons/skill_button_controller.h"

// Lets a button light up when its skill is cast, and turns what shows its aim red while the finger is where
// it calls the cast off.
class SkillButtonEffectController final : public SkillButtonController {
protected:
    void OnEnable() override;

private:
    void OnActorSkillInput(const ActorSkillInputArgs& args);
    void OnSkillButtonCancel(const EventArg& sender, const EventArg& args);
};

struct SkillButtonHelper {
    static constexpr bool IsAuxiliaryBtn(SkillType type) {
        return type >= SK_KILLBOSS && type <= SK_HITTOWER;
    }
    static void AssistButton(JoystickAttackArgs::AttackType type,
                             DynamicCharacter& actor);   // he attacks such a one
    static int TriggerEffect(SkillType type);            // 0: it has none
};

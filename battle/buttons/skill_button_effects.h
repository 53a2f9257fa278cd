#pragma once
#include "battle/buttons/skill_button_controller.h"

// Lights up a button when its skill is cast, and turns the aim red while releasing the finger would cancel
// the cast.
class SkillButtonEffectController final : public SkillButtonController {
protected:
    void OnEnable() override;

private:
    void OnActorSkillInput(const ActorSkillInputArgs& args);
    void OnSkillButtonCancel(const EventArg& sender, const ActorSkillButtonArgs& change);
};

struct SkillButtonHelper {
    // A button next to the attack button: it finds a target, and attacks it at once.
    static constexpr bool IsAuxiliaryBtn(SkillType type) {
        return type >= SK_KILLBOSS && type <= SK_HITTOWER;
    }

    // Attacks a target of that type.
    static void AssistButton(JoystickAttackArgs::AttackType type, DynamicCharacter& actor);
    static int TriggerEffect(SkillType type);   // 0 if there is none
};

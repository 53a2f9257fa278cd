/*
 * Gives feedback on the button for two kinds of events: a cast by the hero plays an effect, and a
 * pending cancel changes the aim and the joystick until it is over. Both handlers first filter out
 * events that belong to another skill. The helper chooses the effect by skill type and also sends
 * attack orders for the auxiliary buttons.
 */
#include "battle/buttons/skill_button_effects.h"
#include "battle/buttons/events.h"
#include "battle/input/events.h"
#include "battle/input/skill_indicator.h"
#include "core/app/global_define.h"
#include "core/events/game_event_manager.h"
#include "core/ui/effects/ui_effect_define.h"

namespace Event = LevelEventDefine;

void SkillButtonHelper::AssistButton(JoystickAttackArgs::AttackType type, DynamicCharacter& actor) {
    JoystickAttackArgs args{type};
    GameEventManager::Instance().RaiseEvent(Event::ELE_JOYSTICK_ATTACK, &actor, args);
}

int SkillButtonHelper::TriggerEffect(SkillType type) {
    using Define = UIEffectDefine;
    if (type == SK_ATTACK) return 0;
    if (IsAuxiliaryBtn(type)) return Define::EFFECT_LASTHIT;
    if (type == SK_TOWN_PORTAL || type == SK_SUMMOR_1) return Define::EFFECT_SUMMONER_FANKUI;
    // The range test relies on the six item types being consecutive in the enum. SK_ITEM_3 gets
    // the item effect, while SK_SKILL_2 falls through to the general one.
    return type >= SK_ITEM_1 && type <= SK_ITEM_6 ? Define::EFFECT_ITEMFANKUI : Define::EFFECT_FANKUI;
}

void SkillButtonEffectController::OnEnable() {
    if (!IsActivePlayers()) return Deactivate();
    Hero()->AddEventListener(Event::ELE_ACTOR_SKILL_INPUT,
                             listening_.bind<&SkillButtonEffectController::OnActorSkillInput>(this));
    ListenTo<&SkillButtonEffectController::OnSkillButtonCancel>(listening_, this,
                                                                Event::ELE_ACTOR_SKILLBUTTON_EVENT);
}

void SkillButtonEffectController::OnActorSkillInput(const ActorSkillInputArgs& args) {
    // The hero reports input for its skills in general, so the ID picks out this button's. A press
    // during the cooldown, when the skill isn't ready, shows no effect.
    if (!Skill() || args.type != ActorSkillInputArgs::SET_Trigger ||
        args.skillID != Skill()->SkillID.Value() || !Skill()->Ready())
        return;
    if (const int effect = SkillButtonHelper::TriggerEffect(Skill()->Type))
        Model().Root()->PlayUIEffect(effect);
}

void SkillButtonEffectController::OnSkillButtonCancel(const EventArg& sender,
                                                      const ActorSkillButtonArgs& change) {
    using enum SkillButtonAction;
    if (!Skill() || change.type != Skill()->Type || !ConcernsHero(sender)) return;
    const bool isCancelling = change.action == StartCancelSkill;
    // StartCancelSkill sets the warning look; CancelSkill and EndCancelSkill both take it back,
    // whether or not the cast was dropped. Other actions must not touch the colors.
    if (!isCancelling && change.action != CancelSkill && change.action != EndCancelSkill) return;
    SkillInput* const input = Button().SkillInput();
    if (SkillIndicator* const indicator = input ? input->Indicator() : nullptr) {
        if (isCancelling)
            indicator->SetColor(GlobalDefine::INDICATOR_RED_COLOR);
        else
            indicator->RollBackColor();
    }
    // Handled apart from the indicator, since either can be missing without the other.
    if (GameUI::Joystick* const stick = Model().Joystick()) {
        if (isCancelling)
            stick->ShowCancelImage();
        else
            stick->RollBackImage();
    }
}

/*
 * Joins an actor's scene object to the SkillButtonView interface, through which the joystick and
 * the visibility of the button are controlled. The skill and cooldown methods are for the button's
 * states and owner, which work on the class directly.
 */
#pragma once
#include "battle/actors/models/actor_model.h"
#include "battle/buttons/skill_button_data.h"
#include "battle/buttons/skill_button_view.h"
#include "battle/input/skill_input.h"

// The visible part of a skill button, including its joystick for aiming.
class SkillButtonModel final : public ActorModel<SkillButtonModelData>, public SkillButtonView {
public:
    GameUI::UIComponent* Root() const override { return root_.get(); }
    GameUI::Joystick* Joystick() const override { return joystick_.get(); }
    // Must not be called before InitEngineObject has filled view_, since there is no null check.
    GameUI::SkillButtonModelBehavior& View() const { return *view_; }
    // Keeps its initial value until RefreshHeroSkillModel meets a skill that has an icon path.
    TSimpleNotifier<bool> Passive{true};   // the skill is passive

    void Show(bool show) override;
    void SetActive(bool active);   // only its image; it still receives touches
    void SetParent(GameUI::UIComponent& place);

    void RefreshHeroSkillModel(const HeroSkillModel& skill);
    void ShowCD(float seconds, float max);
    void HideCD();
    void ShowAbsorbValue(int value, int max);
    void ShowJoystick(const Vector2& touchPosition, int finger) override;
    void HideJoystick() override;
    void Dispose() override;

private:
    void InitEngineObject(SceneObject& object) override;
    Ref<GameUI::UIComponent> root_, ignoreCast_;
    Ref<GameUI::SkillButtonModelBehavior> view_;
    // Null before InitEngineObject, after Dispose, or when there was no root to create it under.
    Ref<GameUI::Joystick> joystick_;
};

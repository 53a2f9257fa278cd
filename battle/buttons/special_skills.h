#pragma once
#include "battle/buttons/skill_button_controller.h"
#include "core/ui/ui_button.h"

// Button controllers for skills that can be enhanced, charged or filled.

// Lets the player enhance the skill while the hero has an enhancement point for it.
class SkillButtonSkillEnhanceController final : public SkillButtonController, public IDataEvent {
    using This = SkillButtonSkillEnhanceController;

public:
    void OnEnter() override;
    void OnExit() override;

protected:
    void OnEnable() override;

private:
    void OnDataChange(int type, int points, int last) override;
    void OnLevelUpSkill(SkillType type);
    void OnSkillEnhanceBtnClick();
    void OnHeroSkill(const UserSkillArgs& args);
    Ref<GameUI::UIComponent> enhance_;
    Ref<GameUI::UIButton> enhanceButton_;
    Subscriptions whileEntered_;
};

// Shows the number of charges, and the time until the next one. Without a charge the skill can't be used.
class SkillButtonTierDisplayController final : public SkillButtonController, public IUpdate {
    using This = SkillButtonTierDisplayController;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate(float elapse) override;

private:
    void OnContext(Ref<HeroSkillModel> skill);
    void OnSkillTierStateHandler(const SkillStateInfo* info);
    int MaxTierLevel() const;
    void OnEnd() { isInsEnd_ = true; }

    float totalCooldown_ = 1;   // milliseconds per charge
    int curLevel_ = 0;
    std::int64_t endTime_ = 0;   // when the next charge is ready, by the battle's clock
    bool isInsEnd_ = false;
    Subscriptions skillListening_;
};

// Shows how much is missing until the skill triggers.
class SkillButtonAbsorbValueDisplayController final : public SkillButtonController {
protected:
    void OnEnable() override;

private:
    void OnAbsorbValue(int value);
    int maxAbsorbValue_ = 0;
};

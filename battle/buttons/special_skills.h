#pragma once
#include "battle/buttons/skill_button_controller.h"
#include "core/ui/ui_button.h"

// What buttons show of skills that are enhanced, charged or filled.

// Lets the player enhance the skill while his hero has a point for it.
class SkillButtonSkillEnhanceController final : public SkillButtonController, public IDataEvent {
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
    Ref<GameUI::UIComponent> m_SkillEnhance_;
    Ref<GameUI::UIButton> m_EnhanceBtn_;
    Subscriptions entered_;
};

// How often it is charged, and when the next charge comes. Without one it can't be used.
class SkillButtonTierDisplayController final : public SkillButtonController, public IUpdate {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate(float elapse) override;

private:
    void OnContext(Ref<HeroSkillModel> skill, Ref<HeroSkillModel>);
    void OnSkillTierStateHandler(const SkillStateInfo* info);
    int MaxTierLevel() const;
    void OnEnd() { isInsEnd_ = true; }

    float TotalCDTime_ = 1;   // milliseconds for a charge
    int curLevel_ = 0;
    std::int64_t endTime_ = 0;   // when the next one is there, by the battle's clock
    bool isInsEnd_ = false;
    Subscriptions following_;
};

// How much is missing until it works.
class SkillButtonAbsorbValueDisplayController final : public SkillButtonController {
protected:
    void OnEnable() override;

private:
    void OnAbsorbValue(int value, int);
    int MaxAbsorbValue_ = 0;
};

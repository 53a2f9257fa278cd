#pragma once
#include "battle/buttons/skill_button_controller.h"
#include "core/ui/ui_button.h"
#include <array>

// Lets the player learn or upgrade a button's skill while the hero has skill points.
class SkillButtonSkillPointController final : public SkillButtonController, public IDataEvent {
    using This = SkillButtonSkillPointController;

public:
    static constexpr int maxHeroLevel = 18;
    // Maximum level of a skill, by hero level (starting at 0). For some heroes, skills define the hero level
    // at which each of their levels is unlocked.
    using Caps = std::array<int, maxHeroLevel + 1>;
    static Caps CapsOf(SkillType type, const std::vector<int>& unlockedAt);

    void OnEnter() override;
    void OnExit() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnChangeSkillModel(Ref<HeroSkillModel> skill);
    void OnDataChange(int type, int value, int last) override;
    void OnLevelUpEnable(const SkillButtonSkillPointArgs& args);
    void OnRecommendSkillPoint(int type);
    void OnLevelUpSkill(SkillType type);
    void OnSkillLevelUpClick();
    void RefreshSkillPoint();
    void SetSkillLevelUp(bool show);
    void OnSkillTypeText(bool show);

    Caps skillMaxLevel_{};
    int heroLevel_ = 0, skillPoints_ = 0;
    bool isSkillEnhance_ = false;   // the hero must enhance a skill first
    Ref<GameUI::UIComponent> levelUp_, levelUpEffect_;
    Ref<GameUI::UIComponent> local_, recommended_;
    Ref<GameUI::UIButton> levelUpButton_;
    Subscriptions whileEntered_, skillListening_;
};

#pragma once
#include "battle/buttons/skill_button_controller.h"
#include "core/ui/ui_button.h"
#include <array>

// Lets the player learn a button's skill, or its next level, while his hero has points to spend.
class SkillButtonSkillPointController final : public SkillButtonController, public IDataEvent {
public:
    static constexpr int highestLevel = 18;   // of heroes
    // How high a skill may be, by the hero's level from 0 on. Skills of some heroes name the levels at which
    // each of theirs comes.
    using Caps = std::array<int, highestLevel + 1>;
    static Caps CapsOf(SkillType type, const std::vector<int>& unlockedAt);

    void OnEnter() override;
    void OnExit() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnChangeSkillModel(Ref<HeroSkillModel> skill, Ref<HeroSkillModel>);
    void OnDataChange(int type, int value, int last) override;
    void OnLevelUpEnable(const SkillButtonSkillPointArgs& args);
    void OnRecommendSkillPoint(int type, int);
    void OnLevelUpSkill(SkillType type);
    void OnSkillLevelUpClick();
    void RefreshSkillPoint();
    void SetSkillLevelUp(bool show);
    void OnSkillTypeText(bool show);

    Caps skillMaxLevel_{};
    int m_heroLevel_ = 0, m_skillPoint_ = 0;
    bool isSkillEnhance_ = false;   // he has to enhance one first
    Ref<GameUI::UIComponent> m_SkillLevelUp_, m_SkillLevelUpEffect_;
    Ref<GameUI::UIComponent> m_local_, m_skillRecomm_;
    Ref<GameUI::UIButton> m_levelUpButton_;
    Subscriptions entered_, following_;   // following its skill
};

#pragma once
#include "battle/actors/character_controller.h"
#include <map>

// Tells the player which skill to learn next, as the tables of his hero's skills advise: his ultimate as soon
// as he can have it. It also counts the points with which he may enhance one, of which no message tells.
class HeroRecommendSkillController final : public DynamicCharacterController, public IDataEvent {
    struct sk_lv {
        SkillType skillType;
        int skillLv;
    };
    using Advice = std::map<int, sk_lv>;   // what he should have, by his own level

    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnDeInit() override;
    void OnEnable() override;
    void OnDataChange(int, int, int) override { Refresh(); }
    void Refresh();
    void FlushSkillRecommendUI(int heroLevel);
    bool CanEnhance(int heroLevel) const;
    int GetRecommendSkill(int heroLevel) const;                // or -1
    Advice skillRecommendDataPri1_, skillRecommendDataPri2_;   // of the ultimate, and of the others
};

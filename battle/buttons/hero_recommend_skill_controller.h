#pragma once
#include "battle/actors/character_controller.h"
#include <map>

// Suggests which skill to learn next, based on the skill tables of the player's hero: the ultimate as soon as
// it is available. Also calculates the enhancement points, which the server doesn't send.
class HeroRecommendSkillController final : public DynamicCharacterController, public IDataEvent {
    struct sk_lv {
        SkillType skillType;
        int skillLv;
    };

    using Advice = std::map<int, sk_lv>;   // recommended skill levels, by hero level

    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnDeInit() override;
    void OnEnable() override;
    void OnDataChange(int, int, int) override { Refresh(); }
    void Refresh();
    void FlushSkillRecommendUI(int heroLevel);
    bool CanEnhance(int heroLevel) const;
    int GetRecommendSkill(int heroLevel) const;                // -1 if there is none
    Advice skillRecommendDataPri1_, skillRecommendDataPri2_;   // for the ultimate, and for the other skills
};

#include "battle/buttons/hero_recommend_skill_controller.h"
#include "battle/actors/skills/actor_skill_helper.h"

using This = HeroRecommendSkillController;

void This::OnDeInit() {
    skillRecommendDataPri1_.clear();
    skillRecommendDataPri2_.clear();
}
void This::OnEnable() {
    for (const SkillType type : {SK_SKILL_1, SK_SKILL_2, SK_SKILL_3, SK_SKILL_4}) {
        const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(Actor(), type, false);
        if (skill == nullptr) continue;
        Advice& advice = type == SK_SKILL_4 ? skillRecommendDataPri1_ : skillRecommendDataPri2_;
        for (int level = 1; const SkillLevel& row : skill->Data.listLevel)
            advice.try_emplace(row.RecommendLevel, sk_lv{type, level++});
        skill->Level.AddListener(listening_.bind<&This::FlushSkillRecommedUI>(this));
    }
    for (const int number : {HERO_CURR_SKILL_POINT, HERO_CURR_LEVEL})
        Actor().DynamicData.AddDataChangeListener(number, listening_.listener(this));
}
void This::FlushSkillRecommedUI() {
    if (Actor().Value(HERO_CURR_SKILL_POINT) < 1) return;
    if (const int skill = _GetRecommendSkill(Actor().Value(HERO_CURR_LEVEL)); skill != -1)
        Actor().RecommendSkillPoint.SetValue(skill);
}
int This::_GetRecommendSkill(int heroLevel) const {
    for (const Advice* const advice : {&skillRecommendDataPri1_, &skillRecommendDataPri2_})
        for (const auto& [from, wanted] : *advice) {
            if (from > heroLevel) break;
            const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(Actor(), wanted.skillType, false);
            if (skill != nullptr && skill->Level.Value() < wanted.skillLv) return wanted.skillType;
        }
    return -1;
}

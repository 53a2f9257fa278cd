/*
 * Builds two tables from the hero's skill rows when enabled, one for SK_SKILL_4 and one for the
 * other three skills, both sorted by hero level. A change of skill level, skill points or hero
 * level then leads to Refresh, which publishes the next skill to learn and writes the enhancement
 * points into the hero's data. The tables stay until OnDeInit empties them.
 */
#include "battle/buttons/hero_recommend_skill_controller.h"
#include "battle/actors/skills/actor_skill_helper.h"

void HeroRecommendSkillController::OnDeInit() {
    skillRecommendDataPri1_.clear();
    skillRecommendDataPri2_.clear();
}

void HeroRecommendSkillController::OnEnable() {
    for (const SkillType type : {SK_SKILL_1, SK_SKILL_2, SK_SKILL_3, SK_SKILL_4}) {
        const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(Actor(), type, false);
        if (!skill) continue;
        Advice& advice = type == SK_SKILL_4 ? skillRecommendDataPri1_ : skillRecommendDataPri2_;
        // The level counts up even if try_emplace finds the hero level taken, so a row's place
        // still gives its skill level. Rows for hero levels 1, 4 and 4 store level 1 at 1 and
        // level 2 at 4; the third is dropped.
        for (int level = 1; const SkillLevel& row : skill->Data.listLevel)
            advice.try_emplace(row.RecommendLevel, sk_lv{type, level++});
        skill->Level.AddListener(listening_.bind<&HeroRecommendSkillController::Refresh>(this));
    }
    for (const Ref<HeroSkillModel>& skill : std::vector(Actor().LstSkill))
        if (skill->Model().learnWay == Learn_Enhance)
            skill->Level.AddListener(listening_.bind<&HeroRecommendSkillController::Refresh>(this));
    for (const int number : {HERO_CURR_SKILL_POINT, HERO_CURR_LEVEL})
        Actor().DynamicData.AddDataChangeListener(number, listening_.listener(this));
}

void HeroRecommendSkillController::Refresh() {
    const int points = Actor().Value(HERO_CURR_SKILL_POINT), heroLevel = Actor().Value(HERO_CURR_LEVEL);
    if (points > 0) FlushSkillRecommendUI(heroLevel);
    // This value is not among the numbers listened to, so writing it doesn't lead back here.
    Actor().DynamicData.ModifyCurrentValue(HERO_CURR_SKILL_ENHANCE_POINT, CanEnhance(heroLevel) ? points : 0);
}

void HeroRecommendSkillController::FlushSkillRecommendUI(int heroLevel) {
    if (const int skill = GetRecommendSkill(heroLevel); skill != -1)
        Actor().RecommendSkillPoint.SetValue(skill);
}

// True if a learned skill has an enhancement that is unlocked, but not learned yet.
bool HeroRecommendSkillController::CanEnhance(int heroLevel) const {
    return std::ranges::any_of(Actor().LstSkill, [&](const Ref<HeroSkillModel>& enhancement) {
        const SkillModel& row = enhancement->Model();
        if (row.learnWay != Learn_Enhance || enhancement->Level.Value() > 0) return false;
        const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(Actor(), enhancement->Type, false);
        // The enhancement is still at level 0, so the first entry decides: with {8, 12}, hero
        // level 7 is too low and 8 is enough. An empty list means no limit.
        const auto& from = row.SkillEnableUpgradeLevel;
        return skill && skill->Level.Value() > 0 && skill->LevelModel &&
               skill->LevelModel->MaxEnhanceNum > float(skill->Model().Section) &&
               (from.empty() || heroLevel >= from.front());
    });
}

int HeroRecommendSkillController::GetRecommendSkill(int heroLevel) const {
    for (const Advice* const advice : {&skillRecommendDataPri1_, &skillRecommendDataPri2_})
        for (const auto& [from, wanted] : *advice) {
            // The map is sorted, so the rest is out of reach too. With SK_SKILL_4 wanted at 6 and
            // 11, a level 6 hero without it gets SK_SKILL_4; once it has level 1, the row for 11
            // ends this table and the other skills get their turn.
            if (from > heroLevel) break;
            const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(Actor(), wanted.skillType, false);
            if (skill && skill->Level.Value() < wanted.skillLv) return wanted.skillType;
        }
    return -1;
}

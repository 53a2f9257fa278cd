/*
 * Shows a spectator the skills of the watched hero, one row for each. A change of ActivePlayer
 * rebuilds skills_, and the rows then take their skill from it and subscribe to its cooldown,
 * level and charges. Plain cooldowns are drawn when CD changes; skills with charges get theirs in
 * OnUpdate, computed from the end time in tier_.
 */
#include "battle/panels/hero/ui_battle_skill_list_panel.h"
#include "base/game_time.h"
#include "battle/world/battle_data_manager.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;

void UIBattleSkillListPanel::OnStart() {
    BattleDataManager::Instance().ActivePlayer.AddListener(running_.listener(this));
}

void UIBattleSkillListPanel::OnEnd() {
    running_.Clear();
    skills_.clear();
}

void UIBattleSkillListPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    if (!hero) return;
    skills_.clear();
    for (const Ref<HeroSkillModel>& skill : hero->LstSkill) {
        // Relies on SK_SKILL_1 to SK_SKILL_4 being consecutive, in this order.
        const bool isHeroSkill = skill->Type >= SK_SKILL_1 && skill->Type <= SK_SKILL_4;
        if (skill->Model().Section == 0 &&
            (isHeroSkill || skill->Type == SK_SUMMOR_1 || skill->Type == SK_EYE))
            skills_.push_back(skill);
    }
    skillUiList->Show(skills_);
}

void UIBattleSkillListPanel::WatchPlayerSkillItem::OnRefresh() {
    const auto shown = Entry(panel_.skills_);
    if (!shown) return;
    // Must come before skill_ is replaced: the handlers read skill_, so a late report from the old
    // skill would be drawn with the new skill's maximum.
    listening_.Clear();
    ShowCD(0, 0);   // resets the previous hero's cooldown
    skill_ = shown.get();
    const bool hasFiveLevels = skill_->Type >= SK_SKILL_1 && skill_->Type <= SK_SKILL_3,
               hasThreeLevels = skill_->Type == SK_SKILL_4;
    skillIcon->SetSpriteAsync(skill_->Model().IconPath);
    skillLevel->SetActive(hasFiveLevels);
    skill4Level->SetActive(hasThreeLevels);
    skill_->CD.AddListener(listening_.bind<&WatchPlayerSkillItem::OnCD>(this));
    skill_->skillTierStateHandler.AddListener(listening_.bind<&WatchPlayerSkillItem::OnTier>(this));
    if (hasFiveLevels || hasThreeLevels)
        skill_->Level.AddListener(listening_.bind<&WatchPlayerSkillItem::OnLevel>(this));
    if (skill_->Type == SK_EYE)
        skill_->Active.AddListener(listening_.bind<&WatchPlayerSkillItem::OnActive>(this));
}

void UIBattleSkillListPanel::WatchPlayerSkillItem::OnLevel(int level) {
    // Both images get the amount, though at most one of them is active: level 2 of 5 fills 0.4.
    // The max keeps a MaxLevel of 0 from dividing by zero.
    for (const auto* const image : {&skillLevel, &skill4Level})
        (*image)->SetFillAmount(float(level) / float(std::max(1, skill_->Model().MaxLevel)));
    UITools::SetGray(*skillIcon, level == 0);
}

void UIBattleSkillListPanel::WatchPlayerSkillItem::OnCD(float seconds) {
    if (!IsCharged()) ShowCD(seconds, skill_->MaxCDTime);
}

void UIBattleSkillListPanel::WatchPlayerSkillItem::ShowCD(float seconds, float duration) {
    // 12.7 is shown as 12, while 1 and less keep a decimal: 0.4 stays 0.4.
    cdTimeText->SetText(seconds > 1 ? std::to_string(int(seconds)) : Format("{0:0.0}", seconds));
    cdTimeText->SetActive(seconds > 0);
    darkCd->SetFillAmount(duration > 0 ? seconds / duration : 0);
    darkCd->SetActive(seconds > 0);
}

// While charges are left, only the shade shows the time until the next one.
void UIBattleSkillListPanel::WatchPlayerSkillItem::OnTier(const SkillStateInfo* tier) {
    tier_ = tier ? *tier : SkillStateInfo();
    if (tier) tierLevelText->SetText(std::to_string(tier->TierLevel));
    tierLevelText->SetActive(tier_.TierLevel > (skill_->Type == SK_EYE ? 1 : 0));
}

void UIBattleSkillListPanel::WatchPlayerSkillItem::OnUpdate(float) {
    if (!skill_ || !IsCharged() || tier_.TierLevel == skill_->LevelModel->MaxTierLevel) return;
    // tier_ counts in milliseconds, LevelModel in seconds. With a TierCD of 8000 and 2000 left
    // until TierEndTime, the shade is 2 / 8 = 0.25.
    const float duration = tier_.TierCD > 0 ? float(tier_.TierCD) / 1000 : skill_->LevelModel->TierCD,
                left = float(tier_.TierEndTime - Clocks::Battle().Now()) / 1000;
    ShowCD(std::max(0.f, left), duration);
    // Has to follow ShowCD, which turns the text on while time is left.
    if (tier_.TierLevel > 0) cdTimeText->SetActive(false);
}

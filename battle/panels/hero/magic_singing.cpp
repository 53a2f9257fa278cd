/*
 * Keeps the running casts of the player's hero and shows the newest in a panel with a shrinking
 * bar. Start, break and finish events change the list, and CheckSkillList then drops expired casts
 * and reopens the panel. The panel itself raises the finish event when its time is up, which leads
 * back to the list.
 */
#include "battle/panels/hero/magic_singing.h"
#include "base/game_time.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/panels/events.h"

using namespace GameUI;

static constexpr const char* panelName = "MagicSingingPanel";

int MagicSingingInfo::Left() const { return int(startTime + totalTime - Clocks::Battle().Now()); }

void MagicSingingBusiness::OnStart() {
    Listen<&This::OnSingingStart>(BattleEvent::BATTLE_MAGIC_SINGING_ADD);
    Listen<&This::OnSingingBroken>(BattleEvent::BATTLE_MAGIC_SINGING_DEL);
    Listen<&This::FinishSinging>(BattleEvent::BATTLE_MAGIC_SINGING_FINISH);
}

void MagicSingingBusiness::OnEnd() { BattleUIPanelHelper::BattleUIPanel(panelName, false); }

// Without level data the cast time is 0, so CheckSkillList removes the cast at once.
void MagicSingingBusiness::OnSingingStart(const HeroSkillModel& skill) {
    skills_.push_back(
        {skill.Model().Name(), Clocks::Battle().Now(), skill.LevelModel ? skill.LevelModel->CastTime : 0});
    CheckSkillList();
}

// Removes the oldest cast with this name. An unknown name still leads to a check for expired
// casts.
void MagicSingingBusiness::FinishSinging(const std::string& name) {
    const auto found = std::ranges::find(skills_, name, &MagicSingingInfo::skillName);
    if (found != skills_.end()) skills_.erase(found);
    CheckSkillList();
}

void MagicSingingBusiness::CheckSkillList() {
    std::erase_if(skills_, [](const MagicSingingInfo& cast) { return cast.Left() <= 0; });
    // The panel reads its cast in OnShow, so it is closed before a newer one is passed.
    if (skills_.empty() || Core().UI().IsShow(panelName))
        BattleUIPanelHelper::BattleUIPanel(panelName, false);
    if (!skills_.empty()) BattleUIPanelHelper::BattleUIPanel(panelName, true, {shownCast = skills_.back()});
}

void MagicSingingPanel::OnInit(UIPanel&) {
    const Rect area = anchorArea->rectTransform().Area();
    width_ = area.w - area.x - anchorArea->rectTransform().OffsetMax().x;
    anchorPosition_ = handler->UiRect().PositionLocal();
}

void MagicSingingPanel::OnShow() {
    const auto info = GetIntentValue(shownCast);
    // Keeps the previous cast, whose total isn't zero; SetPercent divides by it.
    if (info.totalTime == 0) return;
    info_ = info;
    magicNameText->SetText(info_.skillName);
    SetPercent(info_.Left());
}

void MagicSingingPanel::OnUpdate() {
    const int left = info_.Left();
    SetPercent(std::max(left, 0));
    // Raised last, since the business may close or reopen this panel in response.
    if (left <= 0) Raise(BattleEvent::BATTLE_MAGIC_SINGING_FINISH, magicNameText->text());
}

void MagicSingingPanel::SetPercent(int left) {
    const float share = float(left) / float(info_.totalTime);
    percent->SetFillAmount(share);
    anchorPosition_.x = width_ * share;
    handler->UiRect().SetPositionLocal(anchorPosition_);
}

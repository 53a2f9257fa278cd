/*
 * Lets the player pick a talent from a list handed over by whoever opens the panel, and reports
 * the pick through that data's CallAction. OnShow copies the data into data_, from which the rows
 * and OnConfirm then read. Selecting a row fills the shared name, cooldown and description texts
 * and decides whether the confirm button can be pressed.
 */
#include "lobby/select/lobby_arena_select_talent_panel.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/select/events.h"

namespace GameUI {

void LobbyArenaSelectTalentPanel::OnShow() {
    Listen<&LobbyArenaSelectTalentPanel::CloseUI>(LobbyEvent::CONFIRMED_SELECT_HERO);
    // Has to come before the list is shown, because the rows find their talents through data_.
    data_ = GetIntentValue(talentChoice);
    confirmButton->SetActive(data_.bShowConfirm);
    const auto& talents = data_.lstTalent;
    talentListView->Show(talents);
    const auto current = std::ranges::find(talents, data_.CurTalentId);
    // For talents 7, 9, 4 and a current talent of 9 this selects row 1; an unlisted one gives row
    // 0. The selection also fills the description texts through the row's OnSelected.
    talentListView->SelectAtIndex(current == talents.end() ? 0 : int(current - talents.begin()));
}

void LobbyArenaSelectTalentPanel::OnConfirm() {
    const int index = talentListView->SelectedIndex();
    // The level isn't checked here; that rests on the button, which OnSelected disables for a
    // locked talent.
    if (index >= 0 && index < int(data_.lstTalent.size())) data_.CallAction(data_.lstTalent[index]);
    CloseUI();
}

const SkillData* LobbyArenaSelectTalentPanel::TalentAt(int index) const {
    const SkillDataSet* const set = SkillDataMgr::Instance().CommonDataSet();
    if (!set || index < 0 || index >= int(data_.lstTalent.size())) return nullptr;
    const SkillData* const talent = set->GetSkillDataObject(data_.lstTalent[index]);
    // A talent without levels counts as missing, so callers may use listLevel.front() on any
    // result that isn't null.
    return talent && !talent->listLevel.empty() ? talent : nullptr;
}

bool LobbyArenaSelectTalentPanel::IsUnlocked(const SkillData& talent) const {
    // The first level's RecommendLevel is the threshold, and reaching it is enough: with 10
    // required, level 10 unlocks and level 9 doesn't.
    return data_.RoleLv >= talent.listLevel.front().RecommendLevel;
}

void LobbyArenaSelectTalentPanel::ArenaSelectTalentListItemBusiness::OnRefresh() {
    const SkillData* const talent = panel.TalentAt(Index());
    if (!talent) return;
    if (const std::string& icon = talent->SkillModel.IconPath; !icon.empty()) iconImage->SetSpriteAsync(icon);
    const bool unlocked = panel.IsUnlocked(*talent);
    UITools::SetGray(*iconImage, !unlocked);
    lockText->SetText(unlocked ? "" : LocalText("Talent.Unlock", talent->listLevel.front().RecommendLevel));
}

void LobbyArenaSelectTalentPanel::ArenaSelectTalentListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    const SkillData* const talent = selected ? panel.TalentAt(Index()) : nullptr;
    // A row losing the selection stops here, so it can't overwrite the texts of the newly selected
    // one.
    if (!talent) return;
    WwiseHelper::PostUISoundEvent("ui_switch_talent");
    // A locked talent can still be selected and read about, just not confirmed.
    panel.confirmButton->SetInteractable(panel.IsUnlocked(*talent));
    panel.nameText->SetText(talent->SkillModel.Name());
    panel.cdText->SetText(Format("{0}{1}", talent->listLevel.front().CDTime, LocalText("Time.Second")));
    panel.descText->SetText(talent->SkillModel.Description());
}
}   // namespace GameUI

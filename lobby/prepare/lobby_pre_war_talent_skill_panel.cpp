/*
 * Shows the talents as a list, with the details of the selected one beside it. OnStart fetches the
 * ids, and Talent turns an index into table data for the rows as well as for the details.
 * Selecting a row leads to Talent_OnSelected, while a new level goes through OnLevel, which draws
 * both parts again from roleLevel_.
 */
#include "lobby/prepare/lobby_pre_war_talent_skill_panel.h"
#include "core/app/user_info_manager.h"
#include "core/ui/ui_tools.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/actors/skill_tables.h"

using namespace GameUI;

void LobbyPreWarTalentSkillPanel::OnStart() {
    talents_ = TalentSkillsMgr::Instance().AllTalents();
    talentListView->Show(talents_);
}

void LobbyPreWarTalentSkillPanel::OnShow() {
    talentListView->SelectAtIndex(GetIntentValue(shownTalentIndex));
    UserInfoManager::Instance().Level.AddListener(
        whileShown.bind<&LobbyPreWarTalentSkillPanel::OnLevel>(this));
}

void LobbyPreWarTalentSkillPanel::OnLevel(int level) {
    roleLevel_ = level;
    heroLevelText->SetText(LocalText("User.CurrentLv", level));
    // The ids are the same, but each row's unlock text and gray icon depend on roleLevel_.
    talentListView->Show(talents_);
    Talent_OnSelected(talentListView->SelectedIndex());
}

const SkillData* LobbyPreWarTalentSkillPanel::Talent(int index) const {
    if (index < 0 || index >= int(talents_.size())) return nullptr;
    const int id = talents_[index];
    const SkillDataSet* const talents = SkillDataMgr::Instance().CommonDataSet();
    if (!talents) GameLogging::Error("The talent skill table is missing");
    const SkillData* const talent = talents ? talents->GetSkillDataObject(id) : nullptr;
    // Callers read listLevel.front(), which needs at least one level, so a talent without levels
    // counts as missing.
    if (talent && !talent->listLevel.empty()) return talent;
    if (talents) GameLogging::Error("Talent {0} or its levels are missing from the talent skill table", id);
    return nullptr;
}

void LobbyPreWarTalentSkillPanel::ShowUnlock(UIText& text, const SkillData& talent) const {
    const int from = talent.listLevel.front().RecommendLevel;
    // With a RecommendLevel of 10, the text shows at level 9 and is gone at level 10.
    text.SetActive(roleLevel_ < from);
    text.SetText(LocalText("Talent.Unlock", from));
}

void LobbyPreWarTalentSkillPanel::Talent_OnSelected(int index) {
    const SkillData* const talent = Talent(index);
    if (!talent) return;
    descNameText->SetText(talent->SkillModel.Name());
    descCdText->SetText(Format("{0}{1}", talent->listLevel.front().CDTime, LocalText("Time.Second")));
    descDescText->SetText(talent->SkillModel.Description());
    ShowUnlock(*descUnlockText, *talent);
    if (const LobbySkillData* const row = LobbySkillDataMgr::Instance().GetSkillData(talent->SkillModel.ID))
        descSkillImage->SetSpriteAsync(row->PicPath);
}

void LobbyPreWarTalentSkillPanel::SkillListItemBusiness::OnRefresh() {
    const SkillData* const talent = panel.Talent(Index());
    if (!talent) return;
    if (!talent->SkillModel.IconPath.empty()) iconImage->SetSpriteAsync(talent->SkillModel.IconPath);
    panel.ShowUnlock(*unlockText, *talent);
    // Reads what ShowUnlock has just set, so it has to come after it: a locked talent gets a gray
    // icon.
    UITools::SetGray(*iconImage, unlockText->Active());
}

void LobbyPreWarTalentSkillPanel::SkillListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (selected) panel.Talent_OnSelected(Index());
}

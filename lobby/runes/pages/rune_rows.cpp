/*
 * Fills the rows that the rune and skill lists share. A RuneRow is written once for each Show,
 * while a RuneSkillRow also follows its skill's Active value, until Show gets another skill or
 * null.
 */
#include "lobby/runes/pages/rune_rows.h"
#include "core/ui/ui_tools.h"
#include "lobby/runes/rune_helper.h"

using namespace GameUI;

void RuneRow::Show(const Rune& rune, int count) {
    icon->SetSpriteAsync(rune.Data->iconPath);
    levelText->SetText(std::to_string(rune.Data->level));
    nameText->SetText(RuneHelper::GetRuneDesName(*rune.Data));
    nameText->SetColor(RuneHelper::GetQualityColor(*rune.Data));
    descText->SetText(rune.Data->Description());
    numText->SetText("X" + std::to_string(count));
    redImage->SetActive(rune.IsNew);
}

void RuneSkillRow::Show(const Ref<RuneSkill>& shown) {
    // Showing the same skill again keeps its listener; another one must first drop the old
    // listener, or both skills would colour the row.
    if (shown == skill) return;
    listening_.Clear();
    skill = shown;
    if (!skill) return;
    icon->SetSpriteAsync(skill->Data.runeSkillIconPath);
    nameText->SetText(skill->Data.SkillName());
    skill->Active.AddListener(listening_.bind<&RuneSkillRow::OnActive>(this));
}

void RuneSkillRow::OnActive(bool active) {
    UITools::SetGray(*image, !active);
    UITools::SetGray(*icon, !active);
    descText->SetText(
        Format("<color={0}>{1}</color>", active ? "#ffffff" : "#898989", skill->Data.RuneDes()));
}

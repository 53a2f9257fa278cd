#include "lobby/runes/pages/rune_rows.h"
#include "core/ui/ui_tools.h"
#include "lobby/runes/rune_helper.h"

using namespace GameUI;

void RuneRow::Show(const Rune& rune, int count) {
    Icon->SetSpriteAsync(rune.Data->iconPath);
    Text_Level->SetText(std::to_string(rune.Data->level));
    NameText->SetText(RuneHelper::GetRuneDesName(*rune.Data));
    NameText->SetColor(RuneHelper::GetQualityColor(*rune.Data));
    DesText->SetText(rune.Data->Description());
    NumText->SetText("X" + std::to_string(count));
    RedImage->SetActive(rune.IsNew);
}

void RuneSkillRow::Show(const Ref<RuneSkill>& shown) {
    if (shown == skill) return;
    listening_.Clear();
    skill = shown;
    if (!skill) return;
    Icon->SetSpriteAsync(skill->Data.runeSkillIconPath);
    NameText->SetText(skill->Data.SkillName());
    skill->Active.AddListener(listening_.bind<&RuneSkillRow::OnActive>(this));
}
void RuneSkillRow::OnActive(bool active) {
    UITools::SetGray(*Image, !active);
    UITools::SetGray(*Icon, !active);
    DesText->SetText(Format("<color={0}>{1}</color>", active ? "#ffffff" : "#898989", skill->Data.RuneDes()));
}

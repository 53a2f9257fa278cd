/*
 * Fills the panel of one skill from the hero's skill table. Both Show overloads find the skill and
 * pass it to RefreshData, which writes the texts and kind icons and copies the growth rows into
 * propertyItems_. The list then asks its rows to draw themselves, and they read that member back,
 * so it must be filled before the list gets its count.
 */
#include "lobby/actors/ui_hero_skill_view.h"
#include "engine/text/localization.h"
#include "lobby/actors/skill_descriptions.h"

namespace GameUI {
FIELDS_ON(UIHeroSkillView, UIContainer, FIELD(txtColorNormal), FIELD(txtColorProperty))

void UIHeroSkillView::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
}

void UIHeroSkillView::Show(int heroId, SkillType type) {
    const SkillDataSet* const set = SkillDataMgr::Instance().GetSkillDataSet(heroId);
    RefreshData(set, set ? set->GetSkillDataObject(type, 0) : nullptr);
}

void UIHeroSkillView::Show(int heroId, int skillId) {
    const SkillDataSet* const set = SkillDataMgr::Instance().GetSkillDataSet(heroId);
    RefreshData(set, set ? set->GetSkillDataObject(skillId) : nullptr);
}

void UIHeroSkillView::RefreshData(const SkillDataSet* set, const SkillData* skill) {
    SetActive(true);
    // A missing set comes with a null skill from both callers, so this check covers set as well.
    if (!skill) return;
    const SkillModel& model = skill->SkillModel;
    const LobbySkillData* const row = LobbySkillDataMgr::Instance().GetSkillData(model.ID);
    skillNameText->SetText(row ? row->Name() : model.Name());
    // The order must be that of kindImages, with an entry for each image, as the loop below shares
    // one index. A magic skill that also controls lights the second and the fourth.
    const bool kinds[] = {model.DamageType == SkillDamageType::Physic,
                          model.DamageType == SkillDamageType::Magic,
                          model.DamageType == SkillDamageType::Real,
                          model.DamageEffect == SkillDamageEffect::Control, model.Passive};
    for (std::size_t i = 0; i < kindImages.size(); ++i) kindImages[i]->SetActive(kinds[i]);

    // Level 1 stands for the whole skill here. The two texts show or hide together: no cooldown
    // but a cost of 50 shows both.
    const SkillLevel* const first = skill->GetSkillLevelByLevel(1);
    const bool hasCosts = first && (first->CDTime > 0 || first->ExpandMP > 0);
    skillCdText->SetActive(hasCosts);
    skillCostText->SetActive(hasCosts);
    if (hasCosts) {
        skillCdText->SetText(LocalText("Skill.CDTime", first->CDTime));
        skillCostText->SetText(LocalText("Skill.DamageValue", first->ExpandMP));
    }
    // Relies on SK_SKILL_1 to SK_SKILL_4 being consecutive in the enum. These are described
    // through the set and level 1, the rest from their own data.
    const bool active = model.Type >= SK_SKILL_1 && model.Type <= SK_SKILL_4;
    skillDescText->SetText(active ? BattleSkillDesHelper::GetSkillDesc(set, model.Type, 1)
                                  : BattleSkillDesHelper::GetSkillDesc(*skill));

    propertyItems_ = row ? row->GrowPropertys : std::vector<SkillPropertyItemData>();
    // The extra row is the heading: three properties make four rows, while none makes no rows
    // rather than a lone heading.
    propertyList->SetCount(propertyItems_.empty() ? 0 : int(propertyItems_.size()) + 1);
}

// The first row shows the numbers of the levels.
void UIHeroSkillView::SkillPropertyListItemBusiness::OnRefresh() {
    const auto& items = view.propertyItems_;
    if (Index() > int(items.size())) return;
    const bool head = Index() == 0;
    // Row 0 borrows the first property to learn how many levels there are; row 3 reads items[2].
    const SkillPropertyItemData& item = items[head ? 0 : Index() - 1];
    titleText->SetText(head ? "" : item.Title());
    for (std::size_t i = 0; i < propertiesText.size(); ++i) {
        UIText& text = *propertiesText[i];
        text.SetColor(head ? view.txtColorNormal : view.txtColorProperty);
        // With three values, the heading names levels 1 to 3 and the last two cells are blanked,
        // which also clears old text.
        text.SetText(i >= item.Values.size() ? "" : head ? LocalText("Chat.Level", i + 1) : item.Values[i]);
    }
}
}   // namespace GameUI

/*
 * Shows one category of a rune page and publishes what the player selects in it. OnShow takes the
 * type from the layout and listens to the page; OnPage then swaps the category and rebuilds the
 * rows, which listen to their own hole or skill. A selection is written to the shared values of
 * view_ (hole, skill, side), which decide what the side panels show. In the player's own view,
 * lobby events lead back here to select the next hole or clear the selection.
 */
#include "lobby/runes/pages/rune_category_panel.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_page_helper.h"

using namespace GameUI;

FIELDS(RuneCategoryMono, FIELD(runeType))

void RuneCategoryPanel::OnShow() {
    const auto* const category = Proxy()->Owner().Get<RuneCategoryMono>();
    if (!category) return GameLogging::Error("The layout of a rune category has no RuneCategoryMono");
    // Set before the page listener is added, because OnPage finds its category by type_.
    type_ = category->runeType;
    view_.type.SetValue(type_);
    view_.page.AddListener(whileShown.bind<&This::OnPage>(this));
    // Another player's page stops here: it needs no chips, and no events from changes to the own
    // page.
    if (!view_.own) return;
    Raise(LobbyEvent::LOBBY_REFRESH_RUNE_NAVIGATIONSTYLE, type_);   // these chips pay for upgrades
    RuneChipMgr::Instance().ChipCount(ChipsFor(type_)).AddListener(whileShown.bind<&This::OnChips>(this));
    Listen<&This::SelectNextHole>(LobbyEvent::VIEW_RUNE_InlaySuccess);
    Listen<&This::ClearSelection>(LobbyEvent::VIEW_RUNE_RuneHoleUnSelect);
    Listen<&This::SelectNextHole>(LobbyEvent::VIEW_RUNEREPLACEBAGPANELCLOSE);
    Listen<&This::ShowSkills>(LobbyEvent::VIEW_RUNE_PassiveChange);
}

void RuneCategoryPanel::OnHide() {
    levelListening_.Clear();
    // With this reset, the next OnPage isn't dropped by its equality test, even when the panel is
    // shown again with the same category.
    category_ = nullptr;
    ClearSelection();
    runeList->SetCount(0);
}

void RuneCategoryPanel::OnPage(Ref<RunePage> page) {
    const Ref<RuneCategory> shown = page ? RunePageHelper::GetRuneCategory(*page, type_) : nullptr;
    // A repeated notice of the same category changes nothing, so the selection survives it.
    // Without a page or a matching category the old content stays.
    if (!shown || shown == category_) return;
    levelListening_.Clear();
    ClearSelection();   // while its row still exists and is notified
    // The rows go before category_ changes, since they look up their hole through it by index.
    runeList->SetCount(0);
    category_ = shown;
    category_->Level.AddListener(levelListening_.bind<&This::OnLevel>(this));
    runeList->Show(category_->LstRuneHole);
    ShowSkills();
    if (view_.own) SelectNextHole();
}

void RuneCategoryPanel::ShowSkills() {
    if (!category_) return;
    // Essence gets a single row, for the skill that SkillAt picks; the other types get one row for
    // each skill.
    runeSkillList->SetCount(type_ == RuneType::Essence ? 1 : int(category_->LstRuneSkill.size()));
}

// The hole's Index is used as its row number, so the list must keep the order of LstRuneHole. When
// no hole can take a rune, the side goes back to the page info. Clearing the selection afterwards
// doesn't undo that, because in the own view OnSelected(false) leaves the side alone.
void RuneCategoryPanel::SelectNextHole() {
    if (!category_) return;
    if (const Ref<RuneHole> next = RuneCategoryHelper::GetCanInlayHole(*category_))
        return runeList->SelectAtIndex(next->Index);
    view_.side.SetValue(RunePageAuxiliaryType::RunePageInfoPanel);
    ClearSelection();
}

// The bar has a part for each skill, with small gaps between them.
void RuneCategoryPanel::OnLevel(int level) {
    const int parts = int(category_->LstRuneSkill.size());
    if (parts < 1) return;
    // Levels that one part of the bar covers, taken from the last skill's opening level. With 3
    // skills and the last one opening at 30, a step is 10. The minimum of 1 prevents a division by
    // zero when that level is lower than the number of skills, as 2 / 3 gives 0.
    const int step = std::max(1, category_->LstRuneSkill.back()->Data.openRuneSkillLevel / parts);
    constexpr float space = 0.057f;
    const float part = 1 / float(parts);
    // Full parts first, then the gap, then the share of the current part without its two gaps.
    // With 3 parts and a step of 10, level 14 gives 0.333 * 1 + 0.057 + 0.219 * 0.4, about 0.478.
    runeCategoryLevelImage->SetFillAmount(part * float(level / step) + space +
                                          (part - 2 * space) * (float(level % step) / float(step)));
    runeCategoryLevelText->SetText(std::to_string(level));
}

// ---- Holes

void RuneCategoryPanel::RuneInlayItemBusiness::OnRefresh() {
    redPoint->SetActive(false);
    const auto shown = panel.category_ ? Entry(panel.category_->LstRuneHole) : nullptr;
    if (!shown) return;
    // Rows are refreshed again and again and may get another hole, so the old listeners must go
    // first or they would add up.
    listening.Clear();
    hole = shown.get();
    hole->IsLock.AddListener(listening.bind<&RuneInlayItemBusiness::OnLock>(this));
    hole->Rune.AddListener(listening.bind<&RuneInlayItemBusiness::OnRune>(this));
    if (!panel.view_.own) return;
    hole->IsNextMark.AddListener(listening.bind<&RuneInlayItemBusiness::OnNextMark>(this));
    ListenTo<&RuneInlayItemBusiness::OnInlay>(listening, this, LobbyEvent::VIEW_RUNE_InlayRefresh);
}

void RuneCategoryPanel::RuneInlayItemBusiness::OnLock(bool locked) {
    lockImage->SetActive(locked && !hole->Rune.Value());
    // In another player's view even locked holes stay selectable; OnSelected ignores the empty
    // ones there.
    Item()->SetSelectable(!locked || !panel.view_.own);
}

void RuneCategoryPanel::RuneInlayItemBusiness::OnNextMark(bool next) {
    if (!unlockText) return;
    unlockText->SetActive(next);
    unlockText->SetText(next ? LocalText("Rune.InlayOpenTip", hole->Pos) : "");
}

void RuneCategoryPanel::RuneInlayItemBusiness::OnRune(Ref<Rune> rune) {
    icon->SetActive(bool(rune));
    levelText->SetText(rune ? std::to_string(rune->Data->level) : "");
    if (!rune) return;
    icon->SetSpriteAsync(rune->Data->iconPath);
    lockImage->SetActive(false);
}

void RuneCategoryPanel::RuneInlayItemBusiness::OnInlay(const RuneInlayArgs& inlay) {
    redPoint->SetActive(false);
    // The event reaches the rows of all holes, so each one compares the position and only the hole
    // concerned plays the effect and sound.
    if (inlay.pos != hole->Pos) return;
    if (inlay.action == RuneInlayArgs::UnInlay) WwiseHelper::PostUISoundEvent("ui_un_equip_rune");
    if (inlay.action != RuneInlayArgs::Inlay) return;
    constexpr int sparksEffectId = 1155;
    if (effect) effect->Play(sparksEffectId);
    WwiseHelper::PostUISoundEvent("ui_equip_rune");
}

// Only plays a sound, one for a filled hole and another for an empty one. The selection itself
// arrives through OnSelected.
void RuneCategoryPanel::RuneInlayItemBusiness::OnClick() {
    if (panel.view_.own && hole && !hole->IsLock.Value())
        WwiseHelper::PostUISoundEvent(hole->Rune.Value() ? "ui_common_btn" : "ui_special_set");
}

void RuneCategoryPanel::RuneInlayItemBusiness::OnSelected(bool selected) {
    using enum RunePageAuxiliaryType;
    const RuneView& view = panel.view_;
    if (!hole || (!view.own && !hole->Rune.Value())) return;   // other players' empty holes show nothing
    selectImage->SetActive(selected);
    // Unselecting publishes null, which makes the hole panels go blank. The side panel then falls
    // back to the page info only in another player's view.
    view.hole.SetValue(selected ? hole : nullptr);
    if (selected)
        view.side.SetValue(hole->Rune.Value() ? RunePageReplacePanel : RunePageInlayBagPanel);
    else if (!view.own)
        view.side.SetValue(RunePageInfoPanel);
}

// ---- Skills

static Ref<RuneSkill> SkillAt(const RuneCategory& category, int index) {
    if (category.Type == RuneType::Essence) return RuneCategoryHelper::GetEssenceRuneSkillForView(category);
    // A negative index becomes a huge number in this cast, so the one comparison below rejects it
    // too: -1 yields null.
    const auto place = std::size_t(index);
    return place < category.LstRuneSkill.size() ? category.LstRuneSkill[place] : nullptr;
}

void RuneCategoryPanel::RuneSkillItemBusiness::OnRefresh() {
    listening.Clear();
    const Ref<RuneSkill> skill = panel.category_ ? SkillAt(*panel.category_, Index()) : nullptr;
    if (!skill) return;
    icon->SetSpriteAsync(skill->Data.runeSkillIconPath);
    skill->Active.AddListener(listening.bind<&RuneSkillItemBusiness::OnActive>(this));
}

void RuneCategoryPanel::RuneSkillItemBusiness::OnActive(bool active) { UITools::SetGray(*icon, !active); }

void RuneCategoryPanel::RuneSkillItemBusiness::OnClick() {
    if (!panel.category_) return GameLogging::Error("Can't select a rune skill: its category is unknown");
    // The skill is set before the side changes, so the skill panel finds the right one when it
    // comes up. Unselecting the hole last is harmless to it, as that doesn't move the side in the
    // own view.
    panel.view_.skill.SetValue(SkillAt(*panel.category_, Index()));
    panel.view_.side.SetValue(RunePageAuxiliaryType::RuneSkillBagPanel);
    if (panel.view_.own) Raise(LobbyEvent::VIEW_RUNE_RuneHoleUnSelect);
}

/*
 * Lets the player pick a rune and a higher level for it, sends the upgrade and plays its result.
 * ShowRunes fills the list, Choose takes a rune and preselects its next level, and OnTab works out
 * the cost and the rune that would result, kept in target_. OnUpgrade sends the request and locks
 * the panel through waiting_. On success target_ moves to upgradedRune_, a routine plays the
 * effects, and closing the reward window unlocks the panel again.
 */
#include "lobby/runes/pages/lobby_rune_upgrade_level_panel.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/login/events.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runes/rune_upgrade.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "protocol/messages/runes.h"

using namespace GameUI;

static RuneUpgradeDataMgr& Costs() { return RuneUpgradeDataMgr::Instance(); }
// The highest level depends on the kind of rune.
static int MaxLevel(const Rune& rune) { return Costs().MaxUpgradeLevel(rune.Data->runeType); }

// Lowest levels first; within a level, the second category comes after the third.
static bool ComesBefore(const Ref<Rune>& a, const Ref<Rune>& b) {
    const auto order = [](const Rune& rune) {
        // Swaps the ranks of kinds 1 and 2: at equal level, kind 2 gets rank 1 and comes before
        // kind 1, which gets rank 2. The kind must lie between 0 and 3. RuneID decides last, so
        // that two different runes do not tie.
        constexpr int kinds[] = {0, 2, 1, 3};
        return std::tuple(rune.Data->level, kinds[std::size_t(rune.Data->runeType)], rune.RuneID);
    };
    return order(*a) < order(*b);
}

void LobbyRuneUpgradeLevelPanel::OnInit(UIPanel&) {
    // Kept in a member, since the effects of the result layer are played and hidden through it
    // later.
    result_ = make<ResultLayer>();
    resultLayerItem->SetBusiness(result_);
}

void LobbyRuneUpgradeLevelPanel::OnShow() {
    Listen<&This::OnUpgraded>(LobbyEvent::LOBBY_UPGRADE_RUNE_LEVELSUCCESS);
    Listen<&This::OnFailed>(LobbyEvent::LOBBY_UPGRADE_RUNE_LEVELFail);
    // A timeout, or the end of all messages, unlocks the panel just as a refusal does, so that a
    // lost answer does not leave it waiting.
    Listen<&This::OnFailed>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnFailed>(LobbyEvent::Lobby_AllMsg_Done);
    resultLayerItem->SetActive(false);
    bigEffect->SetActive(false);
    SetWaiting(false);
    constexpr int tabCount = 4;
    levelSelectTabList->SetCount(tabCount);
    ShowRunes();
}

void LobbyRuneUpgradeLevelPanel::OnHide() {
    // Stopped first, so that the routine does not go on working on a hidden panel.
    Core()->Coroutine().Stop(showing_);
    // Hidden in the middle of the effects, the panel shows the reward right away, as the stopped
    // routine will not get to it.
    if (upgradedRune_) ShowReward();
    chosen_ = nullptr;
    target_ = nullptr;
    // Set directly, without the mask; OnShow puts both right through SetWaiting.
    waiting_ = false;
    for (UIFxImage* const effect :
         {bigEffect.get(), result_->runeEff.get(), result_->runeEffLine.get(), result_->runeEffBg.get()})
        effect->SetActive(false);
    resultLayerItem->SetActive(false);
}

void LobbyRuneUpgradeLevelPanel::OnFailed() {
    // Also called by the reward window once it is confirmed. ShowReward has cleared upgradedRune_
    // by then, so that call does unlock the panel.
    if (!upgradedRune_) SetWaiting(false);   // otherwise the result is being shown
}

void LobbyRuneUpgradeLevelPanel::SetWaiting(bool waiting) {
    // Blocks choosing a rune or a level, sending another request, and closing the panel.
    waiting_ = waiting;
    filterMask->SetActive(waiting);
}

// ---- Choosing the rune

void LobbyRuneUpgradeLevelPanel::ShowRunes(bool orFirst) {
    // Without this, Choose would take the same rune for already chosen and not redraw it.
    chosen_ = nullptr;
    runeList->UnSelect();   // so that a tap on the same row counts again
    runes_ = RuneHelper::GetRunes(RuneFilterMode::Compose_MaxInlay_AllType, 0, ComesBefore);
    runeList->Show(runes_);
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{originalRuneArea.get(), chipNumText.get(), useChipArea.get()})
        part->SetActive(false);
    // The rune in the hole picked on the rune page is chosen in advance. Without a hole, nothing
    // is chosen unless orFirst asks for it.
    const Ref<RuneHole> hole = RunePageMgr::Instance().CurRuneHole.Value();
    if ((!hole && !orFirst) || runes_.empty()) return;
    const auto place = std::ranges::find(runes_, hole ? hole->Rune.Value() : nullptr);
    // Falls back to the first row when the hole is empty or its rune is not in the list; a rune
    // found in the fourth row gives 3.
    const int index = place == runes_.end() ? 0 : int(place - runes_.begin());
    runeList->SelectAtIndex(index);
    // Called directly as well, because OnSelected ignores rows while waiting_ is set, as it still
    // is after an upgrade. If the selection has chosen the rune already, this call returns at
    // once.
    Choose(index);
}

void LobbyRuneUpgradeLevelPanel::Choose(int index) {
    // The cast turns a negative index into a huge one, so a single comparison refuses both -1 and
    // positions past the end.
    if (std::size_t(index) >= runes_.size() || runes_[index] == chosen_) return;
    chosen_ = runes_[index];
    // The former target belonged to another rune; until OnTab finds a new one, OnUpgrade sends
    // nothing.
    target_ = nullptr;
    const bool isMaxLevel = chosen_->Data->level == MaxLevel(*chosen_);
    // A rune at its highest level hides cost and preview and shows its final attributes instead.
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{upgradeAttributeRoot.get(), originalRuneArea.get(),
                                             useChipArea.get(), chipNumText.get(), resultIconImage.get()})
        part->SetActive(!isMaxLevel);
    finalAttributeRoot->SetActive(isMaxLevel);
    UITools::SetButtonGray(upgradeButton.get(), isMaxLevel);
    upgradeButton->SetInteractable(true);   // a tap says why not
    // Preselects the next level. If beginLevel were 2, a rune of level 3 would get tab 3 + 1 - 2 =
    // 2, which stands for level 4. At the highest level -1 matches no tab.
    tab_ = isMaxLevel ? -1 : chosen_->Data->level + 1 - beginLevel;
    levelSelectTabList->UnSelect();
    // After tab_ has changed, since the tabs compare themselves with it, and with chosen_ to turn
    // gray.
    levelSelectTabList->RefreshAll();
    const std::string name = RuneHelper::GetRuneDesName(*chosen_->Data);
    const Color color = RuneHelper::GetQualityColor(*chosen_->Data);
    for (UIText* const text : {orgNameText.get(), finalNameText.get()}) {
        text->SetText(name);
        text->SetColor(color);
    }
    orgAttributeText->SetText(chosen_->Data->Description());
    finalAttributeText->SetText(chosen_->Data->Description());
    if (isMaxLevel) return;
    originalRuneArea->SetSpriteAsync(chosen_->Data->iconPath);
    orgLevelText->SetText(std::to_string(chosen_->Data->level));
    levelSelectTabList->SelectAtIndex(tab_);
    // Like Choose in ShowRunes, this does not depend on the list's own callback, which is ignored
    // while waiting.
    OnTab(tab_);
}

void LobbyRuneUpgradeLevelPanel::ListItemBusiness::OnRefresh() {
    const auto rune = Entry(panel.runes_);
    if (!rune) return;
    Show(*rune, RuneHelper::GetRuneComposeMaxInlaySurplusNum(*rune));
}

void LobbyRuneUpgradeLevelPanel::ListItemBusiness::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    const auto rune = Entry(panel.runes_);
    // While an upgrade runs the row is still marked as selected, but neither loses its new mark
    // nor changes the chosen rune.
    if (!selected || panel.waiting_ || !rune) return;
    rune->IsNew = false;
    redImage->SetActive(false);
    panel.Choose(Index());
}

// ---- Choosing the level

bool LobbyRuneUpgradeLevelPanel::IsTabAllowed(int tab) const {
    // Allows levels above the rune's own up to its highest: at level 2 with a highest level of 4,
    // the tabs for 3 and 4. The others are gray and ignore taps.
    return chosen_ && tab + beginLevel > chosen_->Data->level && tab + beginLevel <= MaxLevel(*chosen_);
}

void LobbyRuneUpgradeLevelPanel::LevelTabListItemBusiness::OnRefresh() {
    titleText->SetText(std::to_string(Index() + beginLevel));
    UITools::SetGray(*normalBg, !panel.IsTabAllowed(Index()));
    normalBg->SetActive(panel.tab_ != Index());
    selectBg->SetActive(panel.tab_ == Index());
}

void LobbyRuneUpgradeLevelPanel::LevelTabListItemBusiness::OnSelected(bool selected) {
    if (selected && panel.IsTabAllowed(Index()) && !panel.waiting_) panel.OnTab(Index());
}

void LobbyRuneUpgradeLevelPanel::OnTab(int tab) {
    if (!chosen_) return;
    // Set before the refresh, in which the tabs draw their background by it.
    tab_ = tab;
    levelSelectTabList->RefreshAll();
    const RuneItemData& rune = *chosen_->Data;
    const int level = tab + beginLevel;
    const RuneUpgradeCostData* const costs = Costs().GetLevelUpgradeData(rune.runeType);
    if (!costs) return;
    // The cost runs from the rune's present level to the chosen one, which may be several levels
    // higher.
    const int cost = costs->GetUpgradeLevelCost(rune.level, level);
    const int chips = RuneChipMgr::Instance().ChipCount(ChipsFor(rune.runeType)).Value();
    // Marks the number of chips in another colour if there are too few; 10 chips for a cost of 10
    // are enough.
    const std::string owned =
        Format("<color={0}>{1}</color>", chips < cost ? "#ff7361ff" : "#ffffffff", chips);
    chipNumText->SetText(LocalText("RuneUpgrade_ChipNumFormat", owned, cost));
    if (const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(costs->propID)) {
        useChipArea->SetSpriteAsync(item->iconPath);
        useChipArea->UiRect().SetScale({costs->showScale, costs->showScale, costs->showScale});
    }
    // The result is the rune of the same kind and main attribute at the chosen level.
    const int id = Costs().GetCurrentLevelRuneID(rune.runeType, rune.runeMainAttribute.attributeType, level);
    const RuneItemData* const next = RuneItemDataMgr::Instance().GetRuneItemData(id);
    if (!next) return;
    target_ = next;
    ShowTarget();
}

void LobbyRuneUpgradeLevelPanel::ShowTarget() {
    newNameText->SetText(RuneHelper::GetRuneDesName(*target_));
    newNameText->SetColor(RuneHelper::GetQualityColor(*target_));
    newAttributeText->SetText(target_->Description());
    resultIconImage->SetActive(true);
    resultIconImage->SetSpriteAsync(target_->iconPath);
    resultLevelText->SetText(std::to_string(target_->level));
    for (UIGraphic* const part :
         std::initializer_list<UIGraphic*>{resultIconImage.get(), resultLevelText.get()}) {
        // Changes the alpha alone and keeps the rest of the colour; ShowResult makes it opaque
        // again.
        Color color = part->color();
        color.a = 0.5f;   // only a preview
        part->SetColor(color);
    }
}

// ---- Upgrading

void LobbyRuneUpgradeLevelPanel::OnUpgrade() {
    if (!chosen_) return;
    // Tested before target_, which is null for such a rune, so that the tap gets its hint instead
    // of being ignored.
    if (chosen_->Data->level == MaxLevel(*chosen_)) return Window::Hint("RuneCantUpgrade_TopLevel");
    // Keeps a second tap from sending the request again before the first is answered.
    if (waiting_ || !target_) return;
    GameMsg::UpgradeRuneLevelRequest request;
    request.OldRuneInfo.Id = chosen_->RuneID;
    request.OldRuneInfo.Pos = 1;
    request.NewRuneType = target_->id;
    // Locks the panel only if AskLobby returns true; otherwise the player can try again.
    SetWaiting(AskLobby(request));
}

void LobbyRuneUpgradeLevelPanel::OnUpgraded() {
    // From here on upgradedRune_ marks the running result and keeps OnFailed from unlocking the
    // panel. With no target there is nothing to show.
    upgradedRune_ = std::exchange(target_, nullptr);
    if (!upgradedRune_) return;
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{originalRuneArea.get(), useChipArea.get(), chipNumText.get()})
        part->SetActive(false);
    constexpr int flashEffectId = 1248;
    bigEffect->SetActive(true);
    bigEffect->Play(flashEffectId);
    WwiseHelper::PostUISoundEvent("ui_fuwen_upgrade_upgrade");
    // A routine left from an earlier upgrade would otherwise hide the layers in the midst of this
    // one.
    Core()->Coroutine().Stop(showing_);
    showing_ = Core()->Coroutine().Start([](This& panel) -> Routine {
        // Counted from the start, the result appears after 1 second and its effects after 1.2. The
        // reward follows after 2.8 seconds, or after 3.2 for an essence rune, whose extra effect
        // starts at 1.6.
        co_await Seconds{1};
        panel.ShowResult();
        co_await Seconds{0.2f};
        constexpr int glowEffectId = 1149, line = 1151, groundEffectId = 1152;
        const auto play = [](UIFxImage& effect, int id) {
            effect.SetActive(true);
            effect.Play(id);
        };
        play(*panel.result_->runeEff, glowEffectId);
        play(*panel.result_->runeEffLine, line);
        if (panel.upgradedRune_->runeType == RuneType::Essence) {
            co_await Seconds{0.4f};
            play(*panel.result_->runeEffBg, groundEffectId);
        }
        co_await Seconds{1.6f};
        // Must come after the last use of upgradedRune_, which it clears.
        panel.ShowReward();
        panel.resultLayerItem->SetActive(false);
        panel.bigEffect->SetActive(false);
        // Fetches the list anew, as the upgrade changed it, and chooses a rune even if no hole is
        // picked.
        panel.ShowRunes(true);
    }(*this));
}

void LobbyRuneUpgradeLevelPanel::ShowResult() {
    resultLayerItem->SetActive(true);
    // Hidden until the routine plays them, so that none is left showing from the previous upgrade.
    for (UIFxImage* const effect :
         {result_->runeEff.get(), result_->runeEffLine.get(), result_->runeEffBg.get()})
        effect->SetActive(false);
    for (UIGraphic* const part :
         std::initializer_list<UIGraphic*>{resultIconImage.get(), resultLevelText.get()}) {
        Color color = part->color();
        color.a = 1;
        part->SetColor(color);
    }
}

void LobbyRuneUpgradeLevelPanel::ShowReward() {
    // Taking the rune out shows one reward per upgrade, though both the routine and OnHide call
    // this. It also has to be null before the window is confirmed, or OnFailed would do nothing
    // and the panel would stay locked.
    const RuneItemData* const rune = std::exchange(upgradedRune_, nullptr);
    if (!rune) return;
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                         .itemData = {{GetItemDataGoodsType::Rune, rune->id, 0, {}, rune->iconPath}},
                         .okCallBack = bind<&This::OnFailed>(this)});
}

void LobbyRuneUpgradeLevelPanel::OnClose() {
    // Closing goes through the event, which LobbyRuneInlayPanel::ShowUpgrade receives with false;
    // while an upgrade runs, the tap is ignored.
    if (!waiting_) Raise(LobbyEvent::LOBBY_SHOW_RUNE_UPGRADELEVEL, false);
}

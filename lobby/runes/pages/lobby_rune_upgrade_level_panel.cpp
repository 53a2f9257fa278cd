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
static int Highest(const Rune& rune) { return Costs().MaxUpgradeLevel(rune.Data->runeType); }

// Lowest levels first; within a level, the second category comes after the third.
static bool Before(const Ref<Rune>& a, const Ref<Rune>& b) {
    const auto order = [](const Rune& rune) {
        constexpr int kinds[] = {0, 2, 1, 3};
        return std::tuple(rune.Data->level, kinds[std::size_t(rune.Data->runeType)], rune.RuneID);
    };
    return order(*a) < order(*b);
}

void LobbyRuneUpgradeLevelPanel::OnInit(UIPanel&) {
    result_ = make<ResultLayer>();
    ResultLayerItem->SetBusiness(result_);
}
void LobbyRuneUpgradeLevelPanel::OnShow() {
    Listen<&This::OnUpgraded>(LobbyEvent::LOBBY_UPGRADE_RUNE_LEVELSUCCESS);
    Listen<&This::OnFailed>(LobbyEvent::LOBBY_UPGRADE_RUNE_LEVELFail);
    Listen<&This::OnFailed>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnFailed>(LobbyEvent::Lobby_AllMsg_Done);
    ResultLayerItem->SetActive(false);
    BigEffect->SetActive(false);
    SetWaiting(false);
    constexpr int tabs = 4;
    LevelSelectTabList->SetCount(tabs);
    ShowRunes();
}
void LobbyRuneUpgradeLevelPanel::OnHide() {
    Core()->Coroutine().Stop(showing_);
    if (got_) ShowReward();
    chosen_ = nullptr;
    target_ = nullptr;
    waiting_ = false;
    for (UIFxImage* const effect :
         {BigEffect.get(), result_->RuneEff.get(), result_->RuneEffLine.get(), result_->RuneEffBg.get()})
        effect->SetActive(false);
    ResultLayerItem->SetActive(false);
}
void LobbyRuneUpgradeLevelPanel::OnFailed() {
    if (!got_) SetWaiting(false);   // otherwise the result is being shown
}
void LobbyRuneUpgradeLevelPanel::SetWaiting(bool waiting) {
    waiting_ = waiting;
    FilterMask->SetActive(waiting);
}

// ---- Choosing the rune

void LobbyRuneUpgradeLevelPanel::ShowRunes(bool orFirst) {
    chosen_ = nullptr;
    RuneList->UnSelect();   // so that a tap on the same row counts again
    runes_ = RuneHelper::GetRunes(RuneFilterMode::Compose_MaxInlay_AllType, 0, Before);
    RuneList->Show(runes_);
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{OrgRuePosArea.get(), ChipNumText.get(), UseChipArea.get()})
        part->SetActive(false);
    const Ref<RuneHole> hole = RunePageMgr::Instance().CurRuneHole.Value();
    if ((!hole && !orFirst) || runes_.empty()) return;
    const auto place = std::ranges::find(runes_, hole ? hole->Rune.Value() : nullptr);
    const int index = place == runes_.end() ? 0 : int(place - runes_.begin());
    RuneList->SelectAtIndex(index);
    Choose(index);
}
void LobbyRuneUpgradeLevelPanel::Choose(int index) {
    if (std::size_t(index) >= runes_.size() || runes_[std::size_t(index)] == chosen_) return;
    chosen_ = runes_[std::size_t(index)];
    target_ = nullptr;
    const bool highest = chosen_->Data->level == Highest(*chosen_);
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{UpgradeAttributeRoot.get(), OrgRuePosArea.get(),
                                             UseChipArea.get(), ChipNumText.get(), ResultImgIcon.get()})
        part->SetActive(!highest);
    FinalAttributteRoot->SetActive(highest);
    UITools::SetButtonGray(UpgradeBtn.get(), highest);
    UpgradeBtn->SetInteractable(true);   // a tap says why not
    tab_ = highest ? -1 : chosen_->Data->level + 1 - beginLevel;
    LevelSelectTabList->UnSelect();
    LevelSelectTabList->RefreshAll();
    const std::string name = RuneHelper::GetRuneDesName(*chosen_->Data);
    const Color colour = RuneHelper::GetQualityColor(*chosen_->Data);
    for (UIText* const text : {OrgNameText.get(), FinalNameText.get()}) {
        text->SetText(name);
        text->SetColor(colour);
    }
    OrgAttributeText->SetText(chosen_->Data->Description());
    FinalAttributeText->SetText(chosen_->Data->Description());
    if (highest) return;
    OrgRuePosArea->SetSpriteAsync(chosen_->Data->iconPath);
    OrgLevelText->SetText(std::to_string(chosen_->Data->level));
    LevelSelectTabList->SelectAtIndex(tab_);
    OnTab(tab_);
}
void LobbyRuneUpgradeLevelPanel::ListItemBusiness::OnRefresh() {
    const auto rune = Entry(panel.runes_);
    if (!rune) return;
    Show(*rune, RuneHelper::GetRuneComposeMaxInlaySurplusNum(*rune));
}
void LobbyRuneUpgradeLevelPanel::ListItemBusiness::OnSelected(bool selected) {
    SelectImage->SetActive(selected);
    const auto rune = Entry(panel.runes_);
    if (!selected || panel.waiting_ || !rune) return;
    rune->IsNew = false;
    RedImage->SetActive(false);
    panel.Choose(Index());
}

// ---- Choosing the level

bool LobbyRuneUpgradeLevelPanel::Allowed(int tab) const {
    return chosen_ && tab + beginLevel > chosen_->Data->level && tab + beginLevel <= Highest(*chosen_);
}
void LobbyRuneUpgradeLevelPanel::LevelTabListItemBusiness::OnRefresh() {
    title->SetText(std::to_string(Index() + beginLevel));
    UITools::SetGray(*normalBg, !panel.Allowed(Index()));
    normalBg->SetActive(panel.tab_ != Index());
    SelectBg->SetActive(panel.tab_ == Index());
}
void LobbyRuneUpgradeLevelPanel::LevelTabListItemBusiness::OnSelected(bool selected) {
    if (selected && panel.Allowed(Index()) && !panel.waiting_) panel.OnTab(Index());
}
void LobbyRuneUpgradeLevelPanel::OnTab(int tab) {
    if (!chosen_) return;
    tab_ = tab;
    LevelSelectTabList->RefreshAll();
    const RuneItemData& rune = *chosen_->Data;
    const int level = tab + beginLevel;
    const RuneUpgradeCostData* const costs = Costs().GetLevelUpgradeData(rune.runeType);
    if (!costs) return;
    const int cost = costs->GetUpgradeLevelCost(rune.level, level);
    const int chips = RuneChipMgr::Instance().Of(ChipsFor(rune.runeType)).Value();
    const std::string owned =
        Format("<color={0}>{1}</color>", chips < cost ? "#ff7361ff" : "#ffffffff", chips);
    ChipNumText->SetText(LocalText("RuneUpgrade_ChipNumFormat", owned, cost));
    if (const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(costs->propID)) {
        UseChipArea->SetSpriteAsync(item->iconPath);
        UseChipArea->UiRect().SetScale({costs->showScale, costs->showScale, costs->showScale});
    }
    const int id = Costs().GetCurrentLevelRuneID(rune.runeType, rune.runeMainAttribute.attributeType, level);
    const RuneItemData* const next = RuneItemDataMgr::Instance().GetRuneItemData(id);
    if (!next) return;
    target_ = next;
    ShowTarget();
}
void LobbyRuneUpgradeLevelPanel::ShowTarget() {
    NewNameText->SetText(RuneHelper::GetRuneDesName(*target_));
    NewNameText->SetColor(RuneHelper::GetQualityColor(*target_));
    NewAttributeText->SetText(target_->Description());
    ResultImgIcon->SetActive(true);
    ResultImgIcon->SetSpriteAsync(target_->iconPath);
    ResultTxtLv->SetText(std::to_string(target_->level));
    for (UIGraphic* const part : std::initializer_list<UIGraphic*>{ResultImgIcon.get(), ResultTxtLv.get()}) {
        Color colour = part->color();
        colour.a = 0.5f;   // only a preview
        part->SetColor(colour);
    }
}

// ---- Upgrading

void LobbyRuneUpgradeLevelPanel::OnUpgrade() {
    if (!chosen_) return;
    if (chosen_->Data->level == Highest(*chosen_)) return Window::Hint("RuneCantUpgrade_TopLevel");
    if (waiting_ || !target_) return;
    GameMsg::UpgradeRuneLevelRequest request;
    request.OldRuneInfo.Id = chosen_->RuneID;
    request.OldRuneInfo.Pos = 1;
    request.NewRuneType = target_->id;
    SetWaiting(AskLobby(request));
}
void LobbyRuneUpgradeLevelPanel::OnUpgraded() {
    got_ = std::exchange(target_, nullptr);
    if (!got_) return;
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{OrgRuePosArea.get(), UseChipArea.get(), ChipNumText.get()})
        part->SetActive(false);
    constexpr int flash = 1248;
    BigEffect->SetActive(true);
    BigEffect->Play(flash, false);
    WwiseHelper::PostUISoundEvent("ui_fuwen_upgrade_upgrade");
    Core()->Coroutine().Stop(showing_);
    showing_ = Core()->Coroutine().Start([](This& panel) -> Routine {
        co_await Seconds{1};
        panel.ShowResult();
        co_await Seconds{0.2f};
        constexpr int glow = 1149, line = 1151, ground = 1152;
        const auto play = [](UIFxImage& effect, int id) {
            effect.SetActive(true);
            effect.Play(id, false);
        };
        play(*panel.result_->RuneEff, glow);
        play(*panel.result_->RuneEffLine, line);
        if (panel.got_->runeType == RuneType::Essence) {
            co_await Seconds{0.4f};
            play(*panel.result_->RuneEffBg, ground);
        }
        co_await Seconds{1.6f};
        panel.ShowReward();
        panel.ResultLayerItem->SetActive(false);
        panel.BigEffect->SetActive(false);
        panel.ShowRunes(true);
    }(*this));
}
void LobbyRuneUpgradeLevelPanel::ShowResult() {
    ResultLayerItem->SetActive(true);
    for (UIFxImage* const effect :
         {result_->RuneEff.get(), result_->RuneEffLine.get(), result_->RuneEffBg.get()})
        effect->SetActive(false);
    for (UIGraphic* const part : std::initializer_list<UIGraphic*>{ResultImgIcon.get(), ResultTxtLv.get()}) {
        Color colour = part->color();
        colour.a = 1;
        part->SetColor(colour);
    }
}
void LobbyRuneUpgradeLevelPanel::ShowReward() {
    const RuneItemData* const got = std::exchange(got_, nullptr);
    if (!got) return;
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                         .itemData = {{GetItemDataGoodsType::Rune, got->id, 0, {}, got->iconPath}},
                         .okCallBack = bind<&This::OnFailed>(this)});
}
void LobbyRuneUpgradeLevelPanel::OnClose() {
    if (!waiting_) Raise(LobbyEvent::LOBBY_SHOW_RUNE_UPGRADELEVEL, false);
}

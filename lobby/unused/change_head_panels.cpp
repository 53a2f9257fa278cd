/*
 * Lets the player look through portraits or their frames and wear, unlock or buy the selected one.
 * The base panel owns the list, the selection and the button; the two subclasses supply the type,
 * the description and the request to wear. Opening, changing tabs and refresh events lead to Fill,
 * which rebuilds the list and restores a selection, and ShowChosen then updates the details. The
 * change itself is left to the lobby: the panels close when a change event arrives.
 */
#include "lobby/unused/change_head_panels.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/role/events.h"
#include "lobby/shop/shop_items.h"
#include "net/ask_lobby.h"
#include "protocol/messages/looks.h"

using namespace GameUI;

// Selects the previous choice if the new list has it, otherwise the one being worn. With ids 1, 4
// and 6, a previous 4 gives index 1; a previous 9 gives index 2 if 6 is worn.
void ChangeHeadPanel::Fill(int type) {
    filter_ = type;
    ids_ = Kind().Sort();
    if (type != All) std::erase_if(ids_, [&](int id) { return TypeOf(id) != type; });
    contentList->Show(ids_);
    auto chosen = std::ranges::find(ids_, chosenId_);   // keeps the selection, which may be unlocked now
    if (chosen == ids_.end()) chosen = std::ranges::find_if(ids_, [&](int id) { return Kind().IsWorn(id); });
    // The tab has neither. chosenId_ is kept, so the details stay as they were and the choice can
    // be selected again on another tab.
    if (chosen == ids_.end()) return contentList->UnSelect();
    chosenId_ = *chosen;
    contentList->SelectAtIndex(int(chosen - ids_.begin()));
    // A refresh can change what the button offers for the same id, so the details are renewed here
    // as well as on a new selection.
    ShowChosen();
}

void ChangeHeadPanel::Open() {
    chosenId_ = 0;   // selects the one in use
    // Reuses the last filter, so the list opens with the type it showed before.
    Fill(filter_);
}

void ChangeHeadPanel::Row::OnRefresh() {
    const auto id = Entry(panel.ids_);
    if (!id) return;
    const CustomBase& kind = panel.Kind();
    headImage->SetSpriteAsync(kind.Picture(*id));
    signImage->SetActive(kind.IsWorn(*id));
    lockImage->SetActive(!kind.IsUsable(*id));
}

void ChangeHeadPanel::Row::OnSelected(bool selected) {
    // Comes before the checks, so that a row losing the selection also loses its highlight.
    background->SetActive(selected);
    const auto id = Entry(panel.ids_);
    if (!selected || !id) return;
    panel.chosenId_ = *id;
    panel.ShowChosen();
}

// The order decides: an item that is already usable is offered for wearing even if it is also
// sold, and an unlocking item is used before a purchase is offered. An id of 0 means nothing is
// selected.
ChangeHeadPanel::Action ChangeHeadPanel::ActionFor(int id) const {
    const CustomBase& kind = Kind();
    if (!id || kind.IsWorn(id)) return Action::None;
    if (kind.IsUsable(id)) return Action::Wear;
    if (kind.UnlockingItem(id)) return Action::Unlock;
    return kind.IsSold(id) ? Action::Get : Action::None;
}

void ChangeHeadPanel::ShowChosen() {
    if (!chosenId_) return;
    selectHeroImage->SetSpriteAsync(Kind().Picture(chosenId_));
    Describe(chosenId_);
    const Action action = ActionFor(chosenId_);
    hintText->SetActive(action == Action::None);
    // The hint is visible just when there is no action: either the item is already worn, or it can
    // be neither used, unlocked nor bought.
    hintText->SetText(
        LocalText(Kind().IsWorn(chosenId_) ? "LobbyChangHeadHintOK" : "LobbyChangHeadHintNoOK"));
    changeHeroButton->SetActive(action != Action::None);
    changeHeroButtonText->SetText(LocalText(action == Action::Unlock ? "LobbyChangHeadLock"
                                            : action == Action::Get  ? "Shop.Buy"
                                                                     : "ChangHeadBoxUse"));
}

void ChangeHeadPanel::OnAction() {
    // Works out the action anew instead of remembering the one shown, since the item's state may
    // have changed since then.
    switch (ActionFor(chosenId_)) {
    case Action::Wear: return Wear(chosenId_);
    case Action::Unlock: return UseFromBag(Kind().UnlockingItem(chosenId_));
    case Action::Get: return Kind().Choose(chosenId_);
    default: return;
    }
}

static void ShowTab(UIRadioGroup& tabs, std::string_view key, bool show) {
    // A layout may lack the tab, in which case there is nothing to show or hide.
    if (UIRadio* const tab = tabs[key]) tab->SetActive(show);
}

// ---- Portraits

void LobbyChangHeadPanel::OnInit(UIPanel&) {
    ShowTab(*typeToggle, "Vip", DefineConfigMgr::SupportVIPHead);
    ShowTab(*typeToggle, "Unopened", !SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion);
    // The tab can be seen but not chosen, and OnTab has no type for it.
    if (UIRadio* const unopenedRadio = (*typeToggle)["Unopened"]) unopenedRadio->SetInteractable(false);
}

void LobbyChangHeadPanel::OnShow() {
    Listen<&LobbyChangHeadPanel::CloseUI>(LobbyEvent::CHANGE_HEAD);
    Listen<&LobbyChangHeadPanel::OnRefresh>(LobbyEvent::REFRESH_HEAD);
    Open();
}

void LobbyChangHeadPanel::OnTab(UIRadio& tab) {
    static constexpr std::string_view types[] = {"Normal", "Activity", "Vip"};   // numbered from 1
    const auto type = std::ranges::find(types, tab.Key);
    // "Activity" is at index 1 and so gives type 2. An unknown key leaves the list as it is.
    if (type != std::end(types)) Fill(int(type - types) + 1);
}

int LobbyChangHeadPanel::TypeOf(int id) const {
    return UserHeadDataMgr::Instance().GetUserHeadData(id)->type;
}

void LobbyChangHeadPanel::Describe(int id) {
    descPanelText->SetText(UserHeadDataMgr::Instance().GetUserHeadData(id)->Des());
}

void LobbyChangHeadPanel::Wear(int id) { AskLobbyInTurn<&GameMsg::ChangeLookFaceRequest::LookFace>(id); }

// ---- Their frames

void LobbyChangHeadBoxPanel::OnInit(UIPanel&) {
    ShowTab(*typeToggle, "VIP", DefineConfigMgr::SupportVIPHeadbox);
}

void LobbyChangHeadBoxPanel::OnShow() {
    Listen<&LobbyChangHeadBoxPanel::OnChanged>(LobbyEvent::CHANGE_HEAD_BOX);
    Listen<&LobbyChangHeadBoxPanel::OnRefresh>(LobbyEvent::REFRESH_HEAD_BOX_LIST);
    // Asks for the shop's frames on each opening, as ActionFor offers a purchase for those that
    // are sold.
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::HeadBox);
    Open();
}

void LobbyChangHeadBoxPanel::OnChanged() {
    Window::Hint("ChangeHeadBox");
    CloseUI();
}

void LobbyChangHeadBoxPanel::OnTab(UIRadio& tab) {
    static constexpr std::string_view types[] = {"Def", "Shop", "VIP", "Activy"};
    const auto type = std::ranges::find(types, tab.Key);
    // Types count from 0 here, unlike those of the portraits: "Shop" gives 1. The "All" tab isn't
    // among the types and so removes the filter.
    Fill(type == std::end(types) ? All : int(type - types));
}

static const UserHeadBoxData& BoxOf(int id) { return *UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(id); }
int LobbyChangHeadBoxPanel::TypeOf(int id) const { return BoxOf(id).type; }

void LobbyChangHeadBoxPanel::Describe(int id) {
    const UserHeadBoxData& box = BoxOf(id);
    descPanelText->SetText(box.PropName());
    okHintText->SetText(box.Des());
    // Frames without a time limit clear the text, or that of the previous selection would remain.
    timeText->SetText(box.timeLimit.empty() ? "" : LocalText("ChangHeadBoxTime") + box.TimeLimit());
}

void LobbyChangHeadBoxPanel::Wear(int id) { AskLobbyInTurn<&GameMsg::ChangeHeadBoxRequest::HeadboxId>(id); }

/*
 * Lists the looks for wards, shows the details of the selected one with the button that fits its
 * state, and counts down a trial. OnShow only sends queries; the events that follow lead to
 * Refresh, which rebuilds lookIds_ and restores the selection. Rows find their look by their index
 * in lookIds_, and the details and buttons get theirs through ChosenId. Using a look only sends a
 * request, and the panel changes when the event about it arrives.
 */
#include "lobby/heropages/lobby_eye_skin_panel.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heropages/events.h"
#include "lobby/items/events.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"
#include "lobby/shop/shop_tables.h"
#include "net/ask_lobby.h"
#include "protocol/messages/looks.h"

using namespace GameUI;

static EyeSkinDataMgr& Eyes() { return EyeSkinDataMgr::Instance(); }

void LobbyEyeSkinPanel::OnShow() {
    TellLobby(GameMsg::EyeQuerySkinRequest());
    // Whatever changes, the goods of the shop or the looks of the player, the whole list is
    // rebuilt, since its order depends on both.
    Listen<&This::Refresh>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK, LobbyEvent::LOBBY_USE_EYE_SKIN,
                           LobbyEvent::LOBBY_USEITEM_AFTERSHOWGET, LobbyEvent::LOBBY_BUY_EYE_SKIN);
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::EyeSkin);
}

// ---- The list

void LobbyEyeSkinPanel::Refresh() {
    lookIds_ = Eyes().GetFreeEyeSkinData();
    for (const ShopItem& goods : ShopItemManager::Instance().GetAllShopItemByType(GoodsType::EyeSkin))
        lookIds_.push_back(goods.id);
    // The look in use, free ones, the player's own, those on trial, and the rest; the newest first in each
    // group.
    std::ranges::stable_sort(lookIds_, std::greater(), [](int id) {
        // Tuples compare from left to right, and with std::greater true comes before false. The
        // third element makes the order depend on the numeric values of EyeSkinGetType. Of two
        // looks equal in all else, with ids 5 and 9, 9 comes first.
        return std::tuple(Eyes().IsUsing(id), Eyes().IsFreeEyeSkin(id), Eyes().Get_GetTypeStateById(id), id);
    });
    // The selection is found again by id, because its index may have changed: a look at row 3 that
    // is put to use moves to row 0 and stays selected. If the id isn't in the list, as with the
    // initial 0, the first row is taken.
    const auto chosen = std::ranges::find(lookIds_, selectedId_);
    selectedIndex_ = chosen == lookIds_.end() ? 0 : int(chosen - lookIds_.begin());
    listContent->Show(lookIds_);
    listContent->UnSelect();
    if (!lookIds_.empty()) listContent->SelectAtIndex(selectedIndex_);
    RefreshCurSelectEyeSkinInfo();
}

void LobbyEyeSkinPanel::ListEyeSkinItemBusiness::OnRefresh() {
    const auto& ids = panel.lookIds_;
    const auto shown = Entry(ids);
    if (!shown) return GameLogging::Error("There is no ward skin at index {1} of {0}", ids.size(), Index());
    const int id = *shown;
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(id);
    if (!item) return;
    // Both an empty text and "0" mean that the item has no exclusive icon.
    const bool hasExclusiveIcon = !item->exclusiveIcon.empty() && item->exclusiveIcon != "0";
    itemImage->SetSpriteAsync(hasExclusiveIcon ? item->exclusiveIcon : item->iconPath);
    itemNameText->SetText(item->Name());
    const bool isWorn = Eyes().IsUsing(id);
    const EyeSkinGetType state = Eyes().Get_GetTypeStateById(id);
    useImage->SetActive(isWorn);
    // A look in use that the player doesn't own outright is shown as being tried.
    itemStateText->SetText(LocalText(isWorn ? state == EyeSkinGetType::Gotten ? "Shop.Using" : "Tip.Tasting"
                                     : state == EyeSkinGetType::Gotten  ? "Shop.GetWay0"
                                     : state == EyeSkinGetType::Tasting ? "Shop.CanTaste"
                                                                        : "Shop.NotHas"));
}

// Losing the selection only removes the frame; the panel keeps its choice until another row is
// selected.
void LobbyEyeSkinPanel::ListEyeSkinItemBusiness::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    const auto id = Entry(panel.lookIds_);
    if (!selected || !id) return;
    panel.selectedIndex_ = Index();
    panel.selectedId_ = *id;
    panel.RefreshCurSelectEyeSkinInfo();
}

// ---- The selected look

int LobbyEyeSkinPanel::ChosenId() const {
    // The cast turns a negative index into a huge one, so one comparison covers both ends, and an
    // empty list too.
    if (std::size_t(selectedIndex_) >= lookIds_.size()) return 0;
    const int id = lookIds_[selectedIndex_];
    if (id == 0) GameLogging::Error("There is no ward skin for sale at index {0}", selectedIndex_);
    return id;
}

// Without a chosen look or a known item it returns early, and the former details stay.
void LobbyEyeSkinPanel::RefreshCurSelectEyeSkinInfo() {
    const int id = ChosenId();
    if (id == 0) return;
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(id);
    if (!item) return;
    nameText->SetText(item->Name());
    descText->SetText(item->Description());
    // Null for a look that the shop doesn't have, which then gets neither the hint nor the button
    // to the shop.
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(GoodsType::EyeSkin, id);
    const EyeSkinGetType state = Eyes().Get_GetTypeStateById(id);
    const bool isOwned = state == EyeSkinGetType::Gotten, isWorn = Eyes().IsUsing(id);
    // A getWay of 0 leads to the shop button and LimitedGoods to nothing; other values show a text
    // on how to get the look.
    const bool obtainedElsewhere =
        goods && !isOwned && goods->getWay != 0 && goods->getWay != ShopItem::LimitedGoods;
    actText->SetActive(obtainedElsewhere);
    if (obtainedElsewhere) actText->SetText(ShopGetWayItemDataMgr::Instance().GetWayDes(goods->getWay));
    goButton->SetActive(goods && !isOwned && goods->getWay == 0);
    // At most one of the two buttons is visible, as a look can't be both on trial and owned.
    tasteButton->SetActive(state == EyeSkinGetType::Tasting && !isWorn);
    useButton->SetActive(isOwned && !isWorn);
}

void LobbyEyeSkinPanel::OnUpdate() {
    const int id = ChosenId();
    if (id == 0) return;
    const EyeSkinUIData* const trial = Eyes().Get_GetTypeStateById(id) == EyeSkinGetType::Tasting
                                           ? Eyes().GetEyeSkinUIDataById(id)
                                           : nullptr;
    // A text still standing shows that the last update had a trial. It is emptied right below, so
    // the list is rebuilt once and not at each update.
    if (!trial && !remainTimeText->text().empty()) Refresh();   // the trial has just ended
    remainTimeText->SetText(
        trial ? LocalText("Lobby.EyeSkinExperienceTime", LobbyTimerFormat::GetCutDownTime(trial->ExpireTime))
              : "");
}

// Serves the buttons for owned looks and for trials alike; the lobby gets only the id.
void LobbyEyeSkinPanel::OnUseButtonClick() {
    const int id = ChosenId();
    if (id == 0) return;
    AskLobbyInTurn<&GameMsg::EyeUesSkinRequest::EyeSkinId>(id);
}

void LobbyEyeSkinPanel::OnBuyBtnClick() {
    constexpr int shop = 1942;
    UIHelper::UISkip(shop);
}

/*
 * Looks up and changes what the player owns: the items named by the server, the stacks in the bag,
 * and the purchase of portrait frames. Items are found by bag id, stacks by kind. A row for the
 * screens is built from a stack and its table entry, while a purchase leaves as an event that
 * carries its own follow-up.
 */
#include "lobby/items/prop_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_business.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/player_states.h"

// A known bag id wins: its item is returned unchanged even if itemID differs. To give the id
// another kind, call DeleteItem first.
Ref<LobbyItem> LobbyItemMgr::AddItem(int instanceID, int itemID) {
    if (const auto item = GetItem(instanceID)) return item;
    if (PropItemDataMgr::Instance().GetPropItemById(itemID))
        return items_[instanceID] = make<LobbyItem>(instanceID, itemID);
    return nullptr;
}

Ref<LobbyItem> LobbyItemMgr::GetItem(int instanceID) const {
    const auto found = items_.find(instanceID);
    return found == items_.end() ? nullptr : found->second;
}

// Entries without a second value keep effect1 at 100. So 102030 and 102050 both give ExpTime, but
// with 100 and 200, and only effect1 tells them apart.
LobbyItemSlot::Status LobbyItemSlot::GetStatus(int propId) {
    switch (propId) {
    case GoodsId::GoldCard:
    case 101010: return {PropStatusType::GoldTimes};
    case 101020:
    case 101030:
    case 101040: return {PropStatusType::GoldTime};
    case 102000:
    case 102010: return {PropStatusType::ExpTimes};
    case GoodsId::ExpCard:
    case 102030:
    case 102040: return {PropStatusType::ExpTime};
    case 102050: return {PropStatusType::ExpTime, 200};
    default: return {};
    }
}

// Data points at the table's entry rather than a copy, so the row mustn't outlive the table.
// Fields not set here keep the defaults of a plain item, such as a runeType of -1.
LobbyBagItemViewData LobbyBagItemViewData::Of(const LobbyItemSlot& slot, const PropItemData& item) {
    return {.ItemId = slot.Item,
            .Data = &item,
            .Count = slot.ItemCount,
            .UseType = item.useType,
            .sailMoneyType = item.sailMoneyType,
            .SubTypeString = item.subTypeString,
            .HeroAndSkinId = item.heroAndSkinId,
            .BuyNumber = item.buyNumber};
}

// The field is a stored answer, only as fresh as the last call, so call this after the bag
// changes.
bool PropManager::RefreshHasAllHeroCard() {
    return HasAllHeroCard = playerLobbyBag_.HasPropType(ID_ALLHEROCARD);
}

Ref<LobbyItemSlot> PropManager::GetPropByItemId(int iPropID) const {
    const Ref<LobbyItemSlot> found = playerLobbyBag_.GetPropByType(iPropID);
    if (!found)
        GameLogging::Error("Item {1} isn't in the bag ({0} items)", playerLobbyBag_.ListSlots().size(),
                           iPropID);
    return found;
}

void PropManager::BuyHeadBox(const ShopItem& frame, BuyServerType type, int count) {
    // The capture copies the frame itself, although it came by reference, so the action may run
    // after the caller's object is gone.
    Purchase purchase{.id = frame.id, .buyType = type, .action = [=] {
                          WwiseHelper::PostUISoundEvent("ui_gold_buybtn");
                          LobbyPanelManager::ShowGetItemHint(
                              {{GameUI::GetItemDataGoodsType::Prop, frame.id, count}});
                          AnySDK::Instance().OnShopItemBuy(frame, count, type);
                      }};
    Raise(LobbyEvent::SHOP_BUY_HEAD_BOX_STORE_HEAD_BOX, purchase);
}

void PropManager::Clear() {
    playerLobbyBag_.ClearProp();
    lsPropNewHandID.clear();
    lsPropNewHandNumber.clear();
}

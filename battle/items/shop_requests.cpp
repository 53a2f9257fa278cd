/*
 * Fills in a MsgItem for the active player and sends it to the battle. Buy and Sell go through
 * Trade, which adds the shop's id and a sound, while Undo goes straight to SendItemRequest and so
 * works without a shop.
 */
#include "battle/items/shop_requests.h"
#include "base/fatal_define.h"
#include "battle/world/battle_data_manager.h"
#include "core/sound/wwise_controller.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_items.h"

using GameMsg::MsgItem;

static void SendItemRequest(MsgItem& message, MsgItem::Actiontype action) {
    message.Action = action;
    message.IdUser = std::uint32_t(BattleDataManager::Instance().ActivePlayerID());
    TellBattle(message);
}

static bool Trade(MsgItem& message, MsgItem::Actiontype action, const char* sound) {
    const ActorRef& shop = BattleDataManager::Instance().AllyShop;
    // Checked before the sound and the request, so that a failed trade causes neither.
    if (!shop) {
        GameLogging::Fatal(FatalDefine::BattleShopPanelNullException,
                           "Can't trade: the player's side has no shop");
        return false;
    }
    message.IdNpc = std::uint32_t(shop->InstanceID());
    WwiseHelper::PostUISoundEvent(sound);
    SendItemRequest(message, action);
    return true;
}

bool ShopRequests::Buy(int itemType) {
    MsgItem message;
    message.IdItemType = std::uint32_t(itemType);
    return Trade(message, MsgItem::ITEMACT_BUY, "ui_buy_equip");
}

bool ShopRequests::Sell(int item) {
    MsgItem message;
    message.IdItem = std::uint32_t(item);
    return Trade(message, MsgItem::ITEMACT_SELL, "ui_sell_equip");
}

void ShopRequests::Undo(bool nearShop) {
    MsgItem message;
    message.IdItem = 0;
    // Purchases made away from the shop have their own undo action, so the caller has to pass the
    // right place.
    SendItemRequest(message, nearShop ? MsgItem::ITEMACT_BACKOUT_BUY : MsgItem::ITEMACT_BACKOUT_REMOTE_BUY);
}

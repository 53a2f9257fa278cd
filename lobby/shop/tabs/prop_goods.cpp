/*
 * Helpers without state of their own that the rows for items, frames and packs share. They choose
 * the picture, word the quota, and open dialogs or send purchases. What a dialog needs is handed
 * over in the panel's parameters or, for packs, in the shared PropManager.
 */
#include "lobby/shop/tabs/prop_goods.h"
#include "base/numbers.h"
#include "base/string_helper.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/graphics/ui_image.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/prop_manager.h"
#include "lobby/shop/events.h"
#include "lobby/shop/gifts/lobby_give_friends_panel.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/client_op_record_util.h"

using namespace GameUI;

// An exclusiveIcon of "0" counts as none, just like an empty one. Both images are switched each
// time, so exactly one is visible even if the row showed another item before.
bool PropGoods::ShowPicture(const PropItemData& item, UIImage& icon, UIImage& largeIcon) {
    const bool hasOwnIcon = !item.exclusiveIcon.empty() && item.exclusiveIcon != "0";
    icon.SetActive(!hasOwnIcon);
    largeIcon.SetActive(hasOwnIcon);
    (hasOwnIcon ? largeIcon : icon).SetSpriteAsync(hasOwnIcon ? item.exclusiveIcon : item.iconPath);
    return hasOwnIcon;
}

bool PropGoods::IsTicket(const PropItemData& item) {
    using enum PropItemType;
    return item.itemType == HeroTaste || item.itemType == HeroExchange || item.itemType == SkinTaste ||
           item.itemType == SkinExchange;
}

// The kind of limit chooses the wording, and the numbers are then filled in: 2 bought of 5 puts 2
// at {0} and 5 at {1}.
std::string PropGoods::Quota(const ShopItem& goods, int boughtCount, bool timeLimit) {
    return Format(ShopPropItemHelper::GetQuotaType(goods.limitType, goods.limitTime, timeLimit), boughtCount,
                  goods.count);
}

// intParam marks the packs: 999, 998 and 997 each choose a kind, and any other value means an
// ordinary item.
PropNewHandType PropGoods::PackOf(const PropItemData& item) {
    switch (item.intParam) {
    case 999: return PropNewHandType::Hero;
    case 998: return PropNewHandType::Rune;
    case 997: return PropNewHandType::Prop;
    default: return PropNewHandType::None;
    }
}

void PropGoods::OpenPack(const PropItemData& item) {
    // Reads a list with commas and skips parts that are empty or not numbers: "3,,x,5" gives 3 and
    // 5.
    const auto numbers = [](const std::string& list) {
        std::vector<int> all;
        for (const auto& part : SplitNonEmpty(list, ","))
            if (const auto number = ParseNumber<int>(part)) all.push_back(*number);
        return all;
    };
    // Both lists replace those of the pack opened before, so call this before the dialog reads
    // them.
    PropManager::Instance().lsPropNewHandID = numbers(item.heroAndSkinId);
    PropManager::Instance().lsPropNewHandNumber = numbers(item.buyNumber);
}

void PropGoods::Give(GoodsType store, int id) {
    UIHelper::ShowPanel("LobbyGiveFriendsPanel", {giftId = id, giftStore = store});
}

void PropGoods::Browse(GoodsType store, int id) {
    ClientOpRecordUtil::Instance().RecordBrowseOperation(unsigned(UserInfoManager::Instance().Level.Value()),
                                                         unsigned(store), unsigned(id));
}

void PropGoods::Had(const ShopItem& goods, int count, BuyServerType currency) {
    LobbyPanelManager::ShowGetItemHint({{GetItemDataGoodsType::Prop, goods.id, count}});
    AnySDK::Instance().OnShopItemBuy(goods, count, currency);
}

void PropGoods::BuyNormal(const ShopItem& goods, int buyType, int count) {
    const BuyServerType currency = ToServer(buyType);
    // The action keeps copies of the goods, count and currency, so it can still run after this
    // call has returned and the caller's goods have changed.
    Purchase purchase{
        .id = goods.id, .num = count, .buyType = currency, .storeType = goods.goodsType, .action = [=] {
            Had(goods, count, currency);
        }};
    Raise(LobbyEvent::SHOP_BUY_NORMAL_STORE_ITEM, purchase);
}

#pragma once
#include "lobby/items/prop_item_data.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"

namespace GameUI {
class UIImage;
}

// Common to the rows of items, frames and packs.
struct PropGoods {
    // Shows the item's own large picture, or else its icon. Returns true for the large picture.
    static bool ShowPicture(const PropItemData& item, GameUI::UIImage& icon, GameUI::UIImage& largeIcon);
    static bool IsTicket(const PropItemData& item);   // for a hero or a skin; its icon has another size

    // The number bought and the limit, as text.
    static std::string Quota(const ShopItem& goods, int boughtCount, bool timeLimit = false);

    // Some items stand for a pack, whose contents are shown in the dialog.
    static PropNewHandType PackOf(const PropItemData& item);
    static void OpenPack(const PropItemData& item);   // for MessageShopNewHandPanel

    static void Give(GoodsType store, int id);     // to friends
    static void Browse(GoodsType store, int id);   // records that the player has viewed it

    // After a purchase: shows what the player got, and records what was spent.
    static void Had(const ShopItem& goods, int count, BuyServerType currency);
    // Buys it with the store's own request, after the dialog.
    static void BuyNormal(const ShopItem& goods, int buyType, int count);
};

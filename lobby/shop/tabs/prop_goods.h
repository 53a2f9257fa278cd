#pragma once
#include "lobby/items/prop_item_data.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"

namespace GameUI {
class UIImage;
}

// What rows of items, frames and packs have in common.
struct PropGoods {
    // The item's own large picture, if it has one, else its icon. True: it is the large one.
    static bool ShowPicture(const PropItemData& item, GameUI::UIImage& icon, GameUI::UIImage& large);
    static bool IsTicket(const PropItemData& item);   // for a hero or a skin: its icon has another size

    // How many of so many the player has bought.
    static std::string Quota(const ShopItem& goods, int bought, bool timeLimit = false);

    // Some items stand for a pack: what is in it is shown when it is bought.
    static PropNewHandType PackOf(const PropItemData& item);
    static void OpenPack(const PropItemData& item);   // for MessageShopNewHandPanel

    static void Give(GoodsType store, int id);     // to friends
    static void Browse(GoodsType store, int id);   // tells that the player has looked at it

    // Once he has it: the window for what he got, and the count of what he spends.
    static void Had(const ShopItem& goods, int count, BuyServerType paid);
    // The purchase by the store's own request, for the dialog's answer.
    static void BuyNormal(const ShopItem& goods, int buyType, int count);
};

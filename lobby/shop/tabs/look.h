#pragma once
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/reward_items.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {
class UIComponent;
class UIText;
}   // namespace GameUI

// A hero or a skin in the shop, as its tabs show it.
struct Look {
    ShopItem item;
    const HeroItemData* hero = nullptr;
    const SkinItemData* skin = nullptr;   // null: it is a hero
    bool allowPatch = false;              // can also be bought for fragments

    // The look for goods. None, with a line in the log, if a table or the lobby doesn't know it; `faultCode`
    // is the error code for that, if there is one. With toldSkins = false, a skin that the lobby hasn't sent
    // counts as one that the player doesn't own.
    static std::optional<Look> Of(const ShopItem& item, int faultCode = 0, bool toldSkins = true);

    bool HasHero() const;              // permanently, like Has()
    bool Has() const;                  // whether the player owns what is sold
    bool OnTrial() const;              // whether the player has the skin for a limited time
    std::string SkinAndHero() const;   // both names, as rich text

    // Shows the tag of the skin, or of the hero's default look. `free`: nothing else covers the picture.
    void ShowTag(GameUI::UIImage& tag, const Vector2& picture, SkinItemTagPosRatiodataMgr::Environment screen,
                 bool free) const;

    // Open the dialogs to buy it. A skin is put on its hero immediately.
    void BuyHero(const std::function<void()>& action = {}) const;   // also for a skin whose hero is missing
    void BuySkin(const std::function<void()>& action = {}) const;
    void OpenInfo() const;   // opens its details
    // Opens the details of any hero or skin, with all others to browse.
    static void Open(ShopItemType kind, int id);
};

// The marks on goods' pictures, for rows of all kinds.
struct GoodsMarks {
    // Shows how long it is still sold, if its time is limited.
    static void ShowLimitTime(GameUI::UIComponent& mark, GameUI::UIText& text, const ShopItem& item,
                              bool isWanted = true);
    static void ShowDiscount(GameUI::UIComponent& mark, GameUI::UIText& text, const ShopItem& item,
                             bool isWanted = true);
    static int BuyTypes(const ShopItem& item);        // the currencies it is sold for
    static int OriginalPrice(const ShopItem& item);   // 0 if it is sold for several currencies
};

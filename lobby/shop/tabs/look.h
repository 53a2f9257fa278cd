#pragma once
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/reward_items.h"
#include "lobby/shop/shop_items.h"

// A hero or a skin that the shop sells, as its tabs show it.
struct Look {
    ShopItem item;
    const HeroItemData* hero = nullptr;
    const SkinItemData* skin = nullptr;   // null: the hero himself is sold
    bool allowPatch = false;              // fragments buy it, too

    // The look that goods stand for. None, with a line in the log: a table or the lobby doesn't know it. That
    // is reported by the number `fatal`, if there is one. Without `toldSkins` a skin that the lobby hasn't
    // told of is one that the player lacks.
    static std::optional<Look> Of(const ShopItem& item, int fatal = 0, bool toldSkins = true);

    bool HasHero() const;              // for good, like the next
    bool Has() const;                  // what is sold
    bool OnTrial() const;              // he has the skin for some time
    std::string SkinAndHero() const;   // both names, as rich text

    // Shows the tag of the skin, or of the hero's own look; `free`: nothing else stands on the picture.
    void ShowTag(GameUI::UIImage& tag, const Vector2& picture, SkinItemTagPosRatiodataMgr::Environment screen,
                 bool free) const;

    // Ask the player. A skin that he buys is put on its hero at once.
    void BuyHero(const std::function<void()>& action = {}) const;   // also of a skin: he needs the hero first
    void BuySkin(const std::function<void()>& action = {}) const;
    void OpenInfo() const;   // all that there is to know of it
    // Opens all that there is to know of any hero or skin, among all others.
    static void Open(ShopItemType kind, int id);
};

// What rows of all kinds have on their pictures.
struct GoodsMarks {
    // How long it is still sold, if it is only sold for some time.
    static void ShowLimitTime(GameUI::UIComponent& mark, GameUI::UIText& text, const ShopItem& item,
                              bool wanted = true);
    static void ShowDiscount(GameUI::UIComponent& mark, GameUI::UIText& text, const ShopItem& item,
                             bool wanted = true);
    static int BuyTypes(const ShopItem& item);   // the currencies that it is sold for
    static int OriginalPrice(const ShopItem& item, int buyType);
};

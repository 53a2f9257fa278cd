#pragma once
#include "lobby/items/base_item_data.h"
#include "lobby/items/goods_look.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/shop_business.h"

struct PetItemData;

// Describes an offer for the dialogs that ask whether the player buys it: its name, its picture, and its
// price in each currency.
struct BuyParameter {
    std::string Name, PicPath;
    std::map<int, int> dicPrice;   // keys are BuyType
    void AddBuyType(int type, int price) { dicPrice[type] = price; }
    bool HasType(int type) const { return dicPrice.contains(type); }
    int GetPrice(int type) const { return HasType(type) ? dicPrice.at(type) : 0; }
    // Offers the goods in those of the given currencies for which they have a price.
    void SetPrices(const ShopItem& item, int buyTypes = BuyType::Common);
};

// An offer for a hero, a skin, or a skin with its hero.
struct BuyHeroParameter : BuyParameter {
    enum BuyHeroPanelStyle { HeroStyle, SkinStyle, HeroAndSkinStyle };
    BuyHeroPanelStyle Style = HeroStyle;
    int HeroId = 0, SkinId = 0;
    int GetWayId = 0;                             // another way to get it; 0: it is simply sold
    std::optional<ShopItem> ShopItemData;         // the shop's goods; none for a skin with its hero
    std::optional<DiscountStoreItem> StoreItem;   // goods of the discount shop, at its price
    std::function<void(int buyType)> BuyAction;   // called with the chosen currency

    void SetHeroData(const HeroItemData& hero);
    void SetSkinData(const SkinItemData& skin);
};

// An offer for a pet.
struct BuyPetParameter : BuyParameter {
    std::string QualityBox;   // the picture's frame
    std::function<void(int buyType)> BuyAction;
};

// Goods that can be bought in larger numbers: items, runes, frames.
enum class PreferentialType : int { HotSell, NewHand, Prop, HeadBox, Other, Rune, Nameplate };
enum class PropNewHandType : int { None, Hero, Rune, Prop };

struct BuyItemParameter : BuyParameter {
    struct Panel {   // the controls of the dialog
        enum : int {
            Close = 1,
            BtnMin = 2,
            BtnAdd = 4,
            BtnAddTen = 8,
            BtnAddMax = 16,
            InputFiled = 32,
            InputBar = 64,
            StyleNormal = Close | BtnMin | BtnAdd | BtnAddTen | InputFiled | InputBar,
            StyleNormalAddMax = Close | BtnMin | BtnAdd | BtnAddMax | InputFiled | InputBar,
            StyleNoneInput = Close
        };
    };

    int PropId = 0, ShopId = 0;
    int Style = Panel::StyleNormal;
    std::string Desc;
    int MaxCount = 99;
    int Level = 0, HaveRuneNum = 0;   // for runes: the level, and how many the player has
    float IcoScale = 1;
    // How many the player has bought of the limit, or when it is sold; empty: no limit.
    std::string StrLimited;
    bool isSellOk = false;   // sold out for this player
    PreferentialType type = PreferentialType::Prop;
    PropNewHandType newHandType{};
    RuneChipType runeChipType{};
    std::function<void(int buyType, int count)> BuyAction;

    void Init(const GoodsLook& goods);
    void Init(const BaseItemData& item);
    // As SetPrices. Without goods, the item's own price is used.
    void Init(const BaseItemData& item, const ShopItem* goods, int buyTypes, PreferentialType quota);

private:
    void SetRuneEssenceBuy(const BaseItemData& item, int buyTypes);
    void SetQuota(const ShopItem& goods, PreferentialType quota);
};

struct LobbyBuyHelper {
    using Action = std::function<void()>;   // called once the player has it
    // False if it isn't sold, with a hint on where to get it.
    static bool CheckHeroIsSell(const ShopItem* item);
    static bool CheckSkinIsSell(const ShopItem* item) { return CheckHeroIsSell(item); }

    static BuyHeroParameter CreateBuyHeroCommon(const ShopItem& item, const HeroItemData& hero,
                                                bool allowPatch, Action action,
                                                std::optional<DiscountStoreItem> discount = {});
    static BuyHeroParameter CreateBuySkinCommon(const ShopItem& item, const SkinItemData& skin,
                                                bool allowPatch, Action action,
                                                std::optional<DiscountStoreItem> discount = {});
    static BuyHeroParameter CreateBuyHeroAndSkinCommon(const ShopItem& hero, const ShopItem& skin,
                                                       const SkinItemData& data, Action action);
    static BuyPetParameter CreateBuyPetCommon(const ShopItem& item, const PetItemData& pet, Action action);
};

// The text beside limited goods: {0} is the number bought, {1} the limit.
struct ShopPropItemHelper {
    static std::string GetQuotaType(ShopBuyLimitType type, const std::string& limitTime, bool isTimeLimit);
};

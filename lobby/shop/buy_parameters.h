#pragma once
#include "lobby/items/base_item_data.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/shop_business.h"

struct PetItemData;

// With what the dialogs ask whether the player buys: what it is, and for which currency it costs how much.
// They get it as "Parameter".
struct BuyParameter {
    std::string Name, PicPath;
    std::map<int, int> dicPrice;   // by its BuyType
    void AddBuyType(int type, int price) { dicPrice[type] = price; }
    bool HasType(int type) const { return dicPrice.contains(type); }
    int GetPrice(int type) const { return HasType(type) ? dicPrice.at(type) : 0; }
    void SetPrices(const ShopItem& item, bool allowChip);   // those that it has
};

// The question for a hero, a skin, or a skin with its hero.
struct BuyHeroParameter : BuyParameter {
    enum BuyHeroPanelStyle { HeroStyle, SkinStyle, HeroAndSkinStyle };
    BuyHeroPanelStyle Style = HeroStyle;
    int HeroId = 0, SkinId = 0;
    int GetWayId = 0;                             // how else it is got; 0: it is simply sold
    std::optional<ShopItem> ShopItemData;         // as the shop sells it; none for a skin with its hero
    std::optional<DiscountStoreItem> StoreItem;   // from the discount shop, at its price
    std::function<void(int buyType)> BuyAction;   // the player has chosen one

    void SetHeroData(const HeroItemData& hero);
    void SetSkinData(const SkinItemData& skin);
};

// The question for a pet.
struct BuyPetParameter : BuyParameter {
    std::string QualityBox;   // the frame of its picture
    std::function<void(int buyType)> BuyAction;
};

// What the player buys several of: items, runes, frames.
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
    int Level = 0, HaveRuneNum = 0;   // of runes, and how many the player has
    float IcoScale = 1;
    std::string
        StrLimited;   // how many of so many he has bought, or until when there are any; empty: no limit
    bool isSellOk = false;   // he can't buy any more
    PreferentialType type = PreferentialType::Prop;
    PropNewHandType newHandType{};
    RuneChipType runeChipType{};
    std::function<void(int buyType, int count)> BuyAction;

    void Init(const BaseItemData& item);
    // Offers those of these currencies that the goods have a price in. Without goods the item's own price
    // counts.
    void Init(const BaseItemData& item, const ShopItem* goods, int buyTypes, PreferentialType quota);

private:
    void SetRuneEssenceBuy(const BaseItemData& item, int buyTypes);
    void SetQuota(const ShopItem& goods, PreferentialType quota);
};

struct LobbyBuyHelper {
    using Action = std::function<void()>;   // once the player has it
    // False, with a hint where to get it instead: it isn't sold.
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

// What stands beside a limited thing; {0} is what the player has bought, {1} the limit.
struct ShopPropItemHelper {
    static std::string GetQuotaType(ShopBuyLimitType type, const std::string& limitTime, bool isTimeLimit);
};

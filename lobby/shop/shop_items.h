#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/heroes/hero_types.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/rune_types.h"
#include <functional>
#include <map>
#include <string>
#include <vector>

struct HeroItemData;
struct SkinItemData;

// Something that a store sells. Prices are in money (gold), emoney (diamonds), cmoney (pebbles) and chips
// (fragments of heroes and skins); 0: not sold for that currency.
struct ShopItem {
    int id = 0;         // id of the hero, skin or item, depending on the store
    int position = 0;   // the highest comes first
    int count = 0;      // how many may be bought, see limitType; 0: unlimited
    int vipLev = 0;
    int discount = 0;   // 0: none
    int orgMoney = 0, nowMoney = 0, orgEMoney = 0, nowEmoney = 0, orgChip = 0, nowChip = 0, orgCmoney = 0,
        nowCmoney = 0;
    bool isSell = false;
    int storeFlag = 0;   // ShopState bits
    ShopBuyLimitType limitType{};
    std::string limitTime;   // its first and last day: 20261224-20261231
    int getWay = 0;          // 0: simply sold; LimitedGoods; otherwise how to get it, see GetWayName
    static constexpr int LimitedGoods = ShopGetWay::LimitedOffer;
    GoodsType goodsType{};
    int giveEmoney = 0, giveEmoneyDiscount = 0;   // prices as a gift
    bool isHot = false;
    std::vector<int> round;   // days on sale, days off

    bool Is(int state) const { return storeFlag & state; }   // state: a ShopState
    std::string GetWayName() const;     // in the player's language; empty if it is simply sold
    bool IsGoodsHasTimeLimit() const;   // whether it is only sold for a time, and now is that time
    bool IsLoopItem() const { return ShelvesDayNum() > 0; }
    int ShelvesDayNum() const;           // days left on sale in this turn, including today; 0: no turn now
    int GetDayInterval() const;          // days until the end of its last day
    bool IsGoodDiscountTimeOK() const;   // whether its discount applies now
    std::string GetNewHandDataString() const;   // the period in which it is sold, as text
};

// Goods that are sold in turns.
struct ShopTimeMgr {
    // Days left on sale, including today: the first loopDay of every `count` days, within limitTime. 0: not
    // on sale now.
    static int SetLoopTimes(int count, int loopDay, const std::string& limitTime);
    static int CheckDay(int day, int count, int loopDay);   // as SetLoopTimes, on that day, starting at 0
};

enum class RecommendType : int { Prop, HeroAndSkin };

// Everything that the shop sells. A store's goods are loaded when they are first requested.
class ShopItemManager : public TDataSingleton<ShopItemManager>, public IClear {
public:
    using Role = GameData::HeroOccupationType;

    // Raises SHOP_QUERY_FINISHED_CALLBACK when the goods have arrived. If they were already there, it does so
    // immediately and returns false.
    bool QueryShopStoreItemsData(GoodsType store, bool isWait = false);
    bool IsHasQueryShopStoreItems(GoodsType store) const { return items_.contains(store); }
    // The store's goods. The reference is valid until they are requested again.
    const std::vector<ShopItem>& GetAllShopItemByType(GoodsType store) const;
    const ShopItem* GetTypeShopItemById(GoodsType store, int id) const;   // null if it isn't sold
    const ShopItem* GetVipShopItem(int id) const { return GetTypeShopItemById(GoodsType::VIP, id); }
    std::vector<int> GetLimitHeroList() const;                // heroes that are limited goods
    std::vector<ShopItem> GetVipShopItemExceptSkin() const;   // sorted by the required VIP level
    void SetShopItems(GoodsType store, std::vector<ShopItem> goods);

    // The goods of the recommended tab.
    const std::vector<ShopItem>& GetRecommendItemByType(RecommendType type) const;
    void SetRecommendItems(std::vector<ShopItem> goods);
    bool IsShowRedPoint = false;   // the tab has something new

    // A store's items; those that the player can't buy anymore come last.
    std::vector<ShopItem> SortedItems(GoodsType store) const;
    static bool FindHas(int findId);   // whether the player owns the hero or skin that this item stands for

    // Heroes and skins of a role; those that the player owns permanently come last.
    std::vector<int> GetOccupationHero(Role role) const;
    std::vector<int> GetOccupationSkin(Role role) const;
    Role curHeroOccu{}, curSkinOccu{};   // the roles shown in the shop
    std::vector<int> CurHeroOccupationId() const { return GetOccupationHero(curHeroOccu); }
    std::vector<int> CurSkinOccupationId() const { return GetOccupationSkin(curSkinOccu); }
    std::vector<const HeroItemData*> GetAllHeroItem() const;   // rows of the heroes with the shown role
    std::vector<const SkinItemData*> GetAllSkinItem() const;
    // Heroes and skins that can be bought for fragments.
    std::vector<ShopItem> GetHeroChipData() const;
    std::vector<ShopItem> GetSkinChipData() const;
    std::vector<const HeroItemData*> GetChipHeroItem() const;
    std::vector<const SkinItemData*> GetChipSkinItem() const;
    std::vector<int> SetShopRunes(RuneType type) const;   // of that kind, or all
    // The heroes for the hall of heroes: the player's own first, then by mastery.
    std::vector<const HeroItemData*> GetHeroItemData(Role role) const;

    std::map<ShopRewardType, int> DicShopRewardNumber;   // number of draws left

    int selectShopId = 0;   // the rune being bought; 0: none
    int skinId = 0;         // with autoPutOnSkin: the skin to put on after the purchase
    bool autoPutOnSkin = false;

    void Clear() override;

protected:
    void OnLoad() override { Clear(); }
    void OnUnload() override { Clear(); }

private:
    friend class ShopBusiness;

    std::map<GoodsType, std::vector<ShopItem>> items_;
    std::map<RecommendType, std::vector<ShopItem>> recommended_;

    // Only for ShopBusiness: the message id of the purchase that the player waits for, 0 if there is none,
    // and the actions that follow all unanswered purchases, by message id and request body.
    int awaitedPurchase_ = 0;
    std::map<std::pair<int, std::string>, std::function<void()>> purchases_;
};

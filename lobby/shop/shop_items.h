#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/runes/rune_types.h"
#include "net/messages/goods.h"
#include <functional>
#include <map>
#include <string>
#include <vector>

struct HeroItemData;
struct SkinItemData;

enum class ShopBuyLimitType : int {
    None,
    Perpetual,   // so many at all, a day, a week
    EveryDay,
    Weekly,
    TimeLimit,   // sold from one day to another,
    Loop         // and in there some days on, some days off
};

struct ShopState {                                    // bits
    enum : int { Sell = 1, NewShop = 2, Give = 4 };   // it can be bought, is new, can be a gift
};

// Something that a store sells. Prices are in money (gold), emoney (diamonds), cmoney (pebbles) and chips
// (fragments of heroes and skins); 0: not for that.
struct ShopItem {
    int id = 0;         // of the hero, skin, item …, by its store
    int position = 0;   // the highest stands first
    int count = 0;      // so many may be bought, by its limit; 0: any number
    int vipLev = 0;
    int discount = 0;   // 0: none
    int orgMoney = 0, nowMoney = 0, orgEMoney = 0, nowEmoney = 0, orgChip = 0, nowChip = 0, orgCmoney = 0,
        nowCmoney = 0;
    bool isSell = false;
    int storeFlag = 0;   // of ShopState
    ShopBuyLimitType limitType{};
    std::string limitTime;   // its first and last day: 20261224-20261231
    int getWay = 0;          // 0: it is simply sold; LimitedGoods; else how to get it, see GetWayName
    static constexpr int LimitedGoods = 1;
    GoodsType goodsType{};
    int giveEmoney = 0, giveEmoneyDiscount = 0;   // as a gift
    bool isHot = false;
    std::vector<int> round;   // days on sale, days off

    bool Is(int state) const { return storeFlag & state; }   // one of ShopState
    std::string GetWayName() const;     // in the player's language; empty: it is simply sold
    bool IsGoodsHasTimeLimit() const;   // it is sold only for a time, and this is the time
    bool IsLoopItem() const { return ShelvesDayNum() > 0; }
    int
    ShelvesDayNum() const;   // days on sale that are left in this turn, with today; 0: it comes in no turns
    int GetDayInterval() const;                 // days until its last one is over
    bool IsGoodDiscountTimeOK() const;          // its discount holds now
    std::string GetNewHandDataString() const;   // the time when it is sold, for players
};

// Goods that come and go in turns.
struct ShopTimeMgr {
    // How many days they are still on sale, with today: loopDay of each count days, within limitTime. 0: not
    // now.
    static int SetLoopTimes(int count, int loopDay, const std::string& limitTime);
    static int CheckDay(int day, int count, int loopDay);   // as SetLoopTimes, on the day-th one, from 0 on
};

enum class RecommendType : int { Prop, HeroAndSkin };
enum class ShopRewardType : int { Gold = 1001, NewHero = 1002, NewSkin = 1003, GoldTrainee = 1004 };

// All that the shop sells to the player. A store's goods come when they are first asked for.
class ShopItemManager : public TDataSingleton<ShopItemManager>, public IClear {
public:
    using Role = GameData::HeroOccupationType;

    // SHOP_QUERY_FINISHED_CALLBACK tells when they are there: at once, and false, if they were already.
    bool QueryShopStoreItemsData(GoodsType store, bool isWait = false);
    bool IsHasQueryShopStoreItems(GoodsType store) const { return dicShopItem_.contains(store); }
    // The goods of a store, good until it is asked for again.
    const std::vector<ShopItem>& GetAllShopItemByType(GoodsType store) const;
    const ShopItem* GetTypeShopItemById(GoodsType store, int id) const;   // null: it isn't sold
    const ShopItem* GetVipShopItem(int id) const { return GetTypeShopItemById(GoodsType::VIP, id); }
    std::vector<int> GetLimitHeroList() const;                // heroes who are limited goods
    std::vector<ShopItem> GetVipShopItemExceptSkin() const;   // by the VIP level that they need
    void SetShopItems(GoodsType store, std::vector<ShopItem> goods);

    // What the recommended tab shows.
    const std::vector<ShopItem>& GetRecommendItemByType(RecommendType type) const;
    void SetRecommendItems(std::vector<ShopItem> goods);
    bool IsShowRedPoint = false;   // there is something new in it

    // Stores of items, with what the player can't buy any more at their end.
    std::vector<ShopItem> SortedItems(GoodsType store) const;
    static bool FindHas(int findId);   // he owns the hero or the skin that this item stands for

    // Heroes and skins of a role, those that the player owns for good at their end.
    std::vector<int> GetOccupationHero(Role role) const;
    std::vector<int> GetOccupationSkin(Role role) const;
    Role curHeroOccu{}, curSkinOccu{};   // the role that the shop shows
    std::vector<int> CurHeroOccupationId() const { return GetOccupationHero(curHeroOccu); }
    std::vector<int> CurSkinOccupationId() const { return GetOccupationSkin(curSkinOccu); }
    std::vector<const HeroItemData*> GetAllHeroItem() const;   // the rows of all heroes
    std::vector<const SkinItemData*> GetAllSkinItem() const;
    // The heroes that fragments buy.
    std::vector<ShopItem> GetHeroChipData() const;
    std::vector<ShopItem> GetSkinChipData() const;
    std::vector<const HeroItemData*> GetChipHeroItem() const;
    std::vector<const SkinItemData*> GetChipSkinItem() const;
    std::vector<int> SetShopRunes(RuneType type) const;   // of that kind, or all
    // The heroes for their hall: the player's own first, and those that he knows best.
    std::vector<const HeroItemData*> GetHeroItemData(Role role) const;

    std::map<ShopRewardType, int> DicShopRewardNumber;   // how many draws the player has left

    // What he is buying, see ShopBusiness: the request's message id; 0: nothing.
    int buying = 0;
    // What follows from each purchase that isn't answered yet, by its message id and what it says.
    std::map<std::pair<int, std::string>, std::function<void()>> purchases;
    int selectShopId = 0;   // the rune that he is buying; 0: none
    int skinId = 0;         // with autoPutOnSkin: he puts it on once he has it
    bool autoPutOnSkin = false;

    void Clear() override;

protected:
    void OnLoad() override { Clear(); }
    void OnUnload() override { Clear(); }

private:
    std::map<GoodsType, std::vector<ShopItem>> dicShopItem_;
    std::map<RecommendType, std::vector<ShopItem>> dicRecommendItem_;
};

#pragma once
#include "core/app/port.h"
#include "lobby/heroes/hero_types.h"
#include <optional>
#include <string>
#include <vector>

struct HeroItemData;

// What the heroes ask of features that aren't built yet; see core/app/port.h. Each is named as the feature
// names it. Whoever builds the feature calls it in place of the port, which then goes.
namespace HeroSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(shop)
enum class GoodsType : int { Hero = 3, Skin = 4, Pet = 7, EyeSkin = 16 };
struct ShopItem {
    int id = 0;
    int getWay = 0;   // 0: it is simply sold; LimitedGoods; else a way of the shop's table
    static constexpr int LimitedGoods = 1;
};
struct ShopItemManager {
    PORT(ShopItemManager, GetAllShopItemByType, std::vector<ShopItem>(GoodsType));
    PORT(ShopItemManager, GetTypeShopItemById, std::optional<ShopItem>(GoodsType, int id));
    // SHOP_QUERY_FINISHED_CALLBACK tells when they are there.
    PORT(ShopItemManager, QueryShopStoreItemsData, void(GoodsType));
    PORT(ShopItemManager, GetHeroItemData, std::vector<const HeroItemData*>(GameData::HeroOccupationType));
    PORT(ShopItemManager, RefreshCurHeroOccu, void());   // the lists that its screens show
    PORT(ShopItemManager, RefreshCurSkinOccu, void());
};
struct ShopGetWayItemDataMgr {
    PORT(ShopGetWayItemDataMgr, GetWayDes, std::string(int getWay));   // how something is got
};
struct GiveMgr {
    PORT(GiveMgr, GetGiveDataName, std::string(int goodsId));   // of what can be given to friends
};

// TODO(activities)
struct AllHeroAndSkinActivity {   // lends players heroes that they don't own
    PORT(AllHeroAndSkinActivity, CheckAllHeroAndSkinOpenTimes, void());
    PORT(AllHeroAndSkinActivity, HasAllHero, bool(int heroId));   // now, in the current room
};
struct BetGameExchangeShop {
    PORT(BetGameExchangeShop, IsOpen, bool());
    PORT(BetGameExchangeShop, UpdateSpecialGoodsState, void());
    PORT(BetGameExchangeShop, JudgeHaveGoodToExchange, void(bool));
};
#undef PORT
}   // namespace HeroSources

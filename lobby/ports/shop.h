#pragma once
#include "core/app/port.h"
#include "lobby/heroes/hero_types.h"
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct HeroItemData;

// TODO(shop): asked of it, see core/app/port.h.
namespace Ports {
enum class GoodsType : int { Hero = 3, Skin = 4, Pet = 7, HotSell = 13, EyeSkin = 16 };
enum BuyType { Coin = 1, Diamond = 2 };
struct ShopItem {
    int id = 0;
    int getWay = 0;   // 0: it is simply sold; LimitedGoods; else a way of the shop's table
    static constexpr int LimitedGoods = 1;
    int goodsType = 0;
    int nowMoney = 0, nowEmoney = 0, nowCmoney = 0;   // what it costs
};
PORT(ShopItemManager, GetAllShopItemByType, std::vector<ShopItem>(GoodsType));
PORT(ShopItemManager, GetTypeShopItemById, std::optional<ShopItem>(GoodsType, int id));
// SHOP_QUERY_FINISHED_CALLBACK tells when they are there.
PORT(ShopItemManager, QueryShopStoreItemsData, void(GoodsType));
PORT(ShopItemManager, GetHeroItemData, std::vector<const HeroItemData*>(GameData::HeroOccupationType));
PORT(ShopItemManager, RefreshCurHeroOccu, void());   // the lists that its screens show
PORT(ShopItemManager, RefreshCurSkinOccu, void());
PORT(ShopItemManager, PetIds, std::vector<int>());   // that are sold, in their order
PORT(ShopItemManager, SetRewardNumber, void(int rewardType, int draws));
PORT(ShopItemManager, IsShowRedPoint, bool());
PORT(ShopGetWayItemDataMgr, GetWayDes, std::string(int getWay));   // how something is got
PORT(GiveMgr, GetGiveDataName, std::string(int goodsId));          // of what can be given to friends
PORT(DisccountActivityManager, CheckActiveyState, bool());
PORT(DisccountActivityManager, IsRedPoint, bool());
PORT(RechargeUIDataMgr, SetRecordVIPItemBuyNumber, void(int));   // of what is bought just now, if anything

struct VoiceItemData {
    std::string Name, IconPath, Description;
};
PORT(VoiceItemDataMgr, GetVoiceItemData, const VoiceItemData*(int id, int kind));

struct BuyBox {
    int propId, shopItemId;
    int buyTypes;   // that he may choose from
    int style;
    int maxCount = 99;
};
// Asks how many of something the player buys, and with what.
PORT(MessageBox, MessageBuyBox, void(const BuyBox&, std::function<void(int buyType, int count)>));
// Of SHOP_BUY_NORMAL_STORE_ITEM.
struct BuyNormalStoreItemData {
    int itemId, num, buyType, storeType;
    std::function<void()> action;   // once he has it
};
}   // namespace Ports

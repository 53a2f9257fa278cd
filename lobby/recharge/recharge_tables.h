#pragma once
#include "core/assets/table_mgr.h"
#include "protocol/messages/goods.h"
#include <optional>

// The content of a file that isn't part of a larger table. It is read once, and empty if there is no such
// file.
template <auto Member>
const auto& ReadOnce(std::optional<typename MemberOfTable<Member>::Type>& kept, const char* path) {
    if (!kept) {
        const auto file = ResourcesMgr::Instance().GetRes<typename MemberOfTable<Member>::Table>(path);
        kept = file ? std::move((*file).*Member) : typename MemberOfTable<Member>::Type();
    }
    return *kept;
}

// A pack of diamonds for sale.
struct RechargeItemData {
    int id = 0;
    std::string name;   // a text key, see Name()
    std::string path;   // its picture
    float rechargeRMB = 0;
    int rechargeMoney = 0, rebateMoney = 0;   // diamonds, and those that an activity adds
    bool isRecommend = false;
    std::string currencyType;   // shown before the price
    std::string channelCode;    // its id in the platform's shop
    HAS_FIELDS;

    std::string Name() const;   // in the player's language
};

struct RechargeItemDataObject {
    RechargeItemData staticData;
    HAS_FIELDS;
};

struct RechargeItemIdData {
    std::vector<int> itemID;   // in the order of the list
    HAS_FIELDS;
};

struct RechargeItemIdDataObject {
    RechargeItemIdData rechargeItemIdData;
    HAS_FIELDS;
};

class RechargeItemDataMgr : public RowFilesMgr<RechargeItemDataMgr, &RechargeItemDataObject::staticData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RechargeItem/item_{0}.asset";
    const RechargeItemData* GetRechargeItemData(int id) { return Get(id); }   // null if there is none
    const std::vector<int>& GetRechargeItemIdData();

    // Some VIP levels have a reward, which can be claimed once.
    static bool HasVIPReward();          // there is one to claim
    static int GetLevelHasVIPReward();   // the lowest level with one to claim; -1: none
    static std::vector<int> GetAllLevelHasVIPRewardIndexes();   // all levels with a reward, highest first

private:
    std::optional<RechargeItemIdData> ids_;
};

// A product that is sold within the game.
struct RechargeListData {
    enum { FirstRecharge = 9, SecondFirstRecharge = 10, GrowthFund = 11 };   // their ids

    int productCode = 0;       // its id in orders
    std::string productName;   // a text key, see ProductName()
    HAS_FIELDS;

    std::string ProductName() const;
};

struct RechargeListDataObject {
    RechargeListData staticData;
    HAS_FIELDS;
};

struct RechargeListDataMgr : RowFilesMgr<RechargeListDataMgr, &RechargeListDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RechargeList/product_{0}";
    const RechargeListData* GetRechargeListData(int id) { return Get(id); }   // null if there is none
};

// A reward of the first recharge. There are two packs of them, of which the player chooses one.
struct RechargeFirstData {
    int id = 0;
    int rewardType = 0;        // the FirstRechargePack
    int rewardSortOrder = 0;   // within its pack, starting at 1
    ShopItemType propType{};
    int propId = 0, propNum = 0;
    int propItemId = 0;   // the item whose picture is shown for a hero or skin
    std::string urlPath;
    HAS_FIELDS;

    int Tier() const { return rewardType == FirstRechargePack::Large ? 2 : 1; }
};

struct RechargeFirstDataObject {
    RechargeFirstData staticData;
    HAS_FIELDS;
};

struct RechargeFirstsIDItemData {
    std::vector<int> itemIds;
    HAS_FIELDS;
};

struct RechargeFirstsIDItemDataObject {
    RechargeFirstsIDItemData rechargeFirstsIDItemData;
    HAS_FIELDS;
};

class RechargeFirstDataMgr : public RowFilesMgr<RechargeFirstDataMgr, &RechargeFirstDataObject::staticData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RechargeFirst/item_{0}";
    const RechargeFirstData* GetRechargeFirstData(int id) { return Get(id); }   // null if there is none
    const std::vector<int>& GetRechargeFirstItemIdData();

private:
    std::optional<RechargeFirstsIDItemData> ids_;
};

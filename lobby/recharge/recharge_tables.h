#pragma once
#include "core/assets/table_mgr.h"
#include <optional>

// What a file has that isn't part of a larger table, read once; a new one when there is no such file.
template <auto Member>
const auto& ReadOnce(std::optional<typename MemberOfTable<Member>::Type>& kept, const char* path) {
    if (!kept) {
        const auto file = ResourcesMgr::Instance().GetRes<typename MemberOfTable<Member>::Table>(path);
        kept = file ? std::move((*file).*Member) : typename MemberOfTable<Member>::Type();
    }
    return *kept;
}

// So many diamonds for so much money.
struct RechargeItemData {
    int id = 0;
    std::string name;   // a key, see Name()
    std::string path;   // its picture
    float rechargeRMB = 0;
    int rechargeMoney = 0, rebateMoney = 0;   // in the game's money; what an activity gives back
    bool isRecommend = false;
    std::string currencyType;   // stands before the price
    std::string channelCode;    // what the platform's shop calls it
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
    static constexpr const char *path = "Assets/EditorResources/configs/Item/RechargeItem/item_{0}.asset",
                                *missing = "";
    const RechargeItemData* GetRechargeItemData(int id) { return Get(id); }   // null: there is none
    const std::vector<int>& GetRechargeItemIdData();

    // Each VIP level has a reward or none, and the player takes it once.
    static bool HasVIPReward();                                 // one waits for him
    static int GetLevelHasVIPReward();                          // the lowest of such levels; -1: none
    static std::vector<int> GetAllLevelHasVIPRewardIndexes();   // all that have one, from the highest on

private:
    std::optional<RechargeItemIdData> ids_;
};

// What is offered within the game.
struct RechargeListData {
    enum { FirstRecharge = 9, SecondFirstRecharge = 10, GrowthFund = 11 };   // their ids

    int productCode = 0;       // with which it is ordered
    std::string productName;   // a key, see ProductName()
    HAS_FIELDS;

    std::string ProductName() const;
};
struct RechargeListDataObject {
    RechargeListData staticData;
    HAS_FIELDS;
};
struct RechargeListDataMgr : RowFilesMgr<RechargeListDataMgr, &RechargeListDataObject::staticData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/RechargeList/product_{0}",
                                *missing = "";
    const RechargeListData* GetRechargeListData(int id) { return Get(id); }   // null: there is none
};

// What players get for their first recharge. It is offered in two sizes, of which they choose one.
struct RechargeFirstData {
    int id = 0;
    int rewardType = 0;
    int rewardSortOrder = 0;   // among the rewards of its size, from 1 on
    int propType = 0, propId = 0, propNum = 0;
    int propItemId = 0;   // the item whose picture stands for a hero or a skin
    std::string urlPath;
    HAS_FIELDS;

    int Tier() const { return rewardType == 150270 ? 2 : 1; }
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
    static constexpr const char *path = "Assets/EditorResources/configs/Item/RechargeFirst/item_{0}",
                                *missing = "";
    const RechargeFirstData* GetRechargeFirstData(int id) { return Get(id); }   // null: there is none
    const std::vector<int>& GetRechargeFirstItemIdData();

private:
    std::optional<RechargeFirstsIDItemData> ids_;
};

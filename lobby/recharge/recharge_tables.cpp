/*
 * Gives access to the tables of diamond packs, products and first-recharge rewards, and works out
 * which VIP levels have a reward. The lists of ids are read at the first request and then kept by
 * their managers. The VIP part combines two sets of bits, the levels with a reward and the levels
 * that the player has claimed; level 1 is the lowest bit in both.
 */
#include "lobby/recharge/recharge_tables.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"
#include "lobby/recharge/vip_tables.h"

FIELDS(RechargeItemData, FIELD(id), FIELD(name), FIELD(path), FIELD(rechargeRMB), FIELD(rechargeMoney),
       FIELD(rebateMoney), FIELD(isRecommend), FIELD(currencyType), FIELD(channelCode))
FIELDS(RechargeItemDataObject, FIELD(staticData))
FIELDS(RechargeItemIdData, FIELD(itemID))
FIELDS(RechargeItemIdDataObject, FIELD(rechargeItemIdData))
FIELDS(RechargeListData, FIELD(productCode), FIELD(productName))
FIELDS(RechargeListDataObject, FIELD(staticData))
FIELDS(RechargeFirstData, FIELD(id), FIELD(rewardType), FIELD(rewardSortOrder), FIELD(propType),
       FIELD(propId), FIELD(propNum), FIELD(propItemId), FIELD(urlPath))
FIELDS(RechargeFirstDataObject, FIELD(staticData))
FIELDS(RechargeFirstsIDItemData, FIELD(itemIds))
FIELDS(RechargeFirstsIDItemDataObject, FIELD(rechargeFirstsIDItemData))

std::string RechargeItemData::Name() const { return LocalTextOr(name); }
std::string RechargeListData::ProductName() const { return LocalTextOr(productName); }

const std::vector<int>& RechargeItemDataMgr::GetRechargeItemIdData() {
    return ReadOnce<&RechargeItemIdDataObject::rechargeItemIdData>(
               ids_, "Assets/EditorResources/configs/Item/RechargeItem/RechargeItemIdData.asset")
        .itemID;
}

const std::vector<int>& RechargeFirstDataMgr::GetRechargeFirstItemIdData() {
    return ReadOnce<&RechargeFirstsIDItemDataObject::rechargeFirstsIDItemData>(
               ids_, "Assets/EditorResources/configs/Item/RechargeFirst/RechargeFirstsIDItemData")
        .itemIds;
}

// ---- Rewards of VIP levels. Flags have a bit for each level, starting at 1.

static bool Has(int flag, int level) { return unsigned(flag) >> (level - 1) & 1; }
static int Rewards() { return VipPrivilegeItemDataMgr::Instance().GetVipLevelHasRewardData().vipRewardFlag; }

static int FirstRewardLevel(int from) {
    const UserInfoManager& player = UserInfoManager::Instance();
    // Rewards not yet claimed. With rewards for levels 2, 3 and 5 (binary 10110) and level 2
    // claimed (00010), 10100 remains: a player at level 3 or above gets 3, one at level 2 gets -1.
    const int waiting = Rewards() & ~player.vipLevRewardFlag.Value();
    // An int has 32 bits, and a shift beyond them would be undefined. At VIP level 0 the loop
    // doesn't run.
    for (int level = from; level <= std::min(player.vipLevel.Value(), 32); ++level)
        if (Has(waiting, level)) return level;
    return -1;
}

bool RechargeItemDataMgr::HasVIPReward() { return FirstRewardLevel(2) > 0; }
int RechargeItemDataMgr::GetLevelHasVIPReward() { return FirstRewardLevel(1); }

// Ignores the player's level and claims. Counting down gives the order that the VIP panel's OnJump
// relies on: 10110 becomes 5, 3, 2.
std::vector<int> RechargeItemDataMgr::GetAllLevelHasVIPRewardIndexes() {
    std::vector<int> levels;
    for (int level = 30; level > 0; --level)
        if (Has(Rewards(), level)) levels.push_back(level);
    return levels;
}

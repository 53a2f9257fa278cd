#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/id_manifest.h"

// Lists of ids that several lobby features share.
class ItemIDDataMgr : public TDataSingleton<ItemIDDataMgr>, public IReLoad {
public:
    using Ids = std::vector<int>;
    bool NeedLoad() const override { return true; }

    const Ids& UserHeadData() const { return userHeadItemData_; }
    const Ids& UserHeadBoxData() const { return userHeadBoxItemData_; }
    const Ids& SummonUpgradeData() const { return summonUpgradeItemData_; }   // levels that unlock something
    const Ids& TaskData() const { return taskItemData_; }
    const Ids& GetRollMoneyCostData() const { return rollMoney_; }   // price of each new draw of heroes
    const Ids& GetLevelRewardIDItemData() const { return levelRewardIDItemData_; }
    // The number of free draws of heroes, by VIP level.
    const Ids& GetVIPFreeIdData() const { return vipFreeIdData_; }
    // Levels with tasks, and levels that unlock features.
    const Ids& GetTaskRewardIDItemData() const { return taskRewardIDItemData_; }
    const Ids& GetTaskUnlockIDItemData() const { return taskUnlockIDItemData_; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    Ids userHeadItemData_, userHeadBoxItemData_, summonUpgradeItemData_, taskItemData_, rollMoney_,
        levelRewardIDItemData_, vipFreeIdData_, taskRewardIDItemData_, taskUnlockIDItemData_;
};

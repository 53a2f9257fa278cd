#pragma once
#include "lobby/runes/rune_tables.h"

// What raising a rune costs.
struct RuneUpgradeCostData {
    int topLevel = 0;
    int propID = 0;                     // the item that it is paid with
    float showScale = 1;                // of its picture
    std::vector<int> upgradeCostChip;   // from each level to the next, from level 0 on
    HAS_FIELDS;

    int GetUpgradeLevelCost(int currentLevel, int upToLevel) const;   // -9999: nobody gets that far
};
struct RuneUpgradeCostObj {
    std::vector<RuneType> ruleTypeList;
    std::vector<RuneUpgradeCostData> runeUpgradeData;   // one for each of these
    HAS_FIELDS;
};
// One rune on all of its levels, for each kind and what it improves.
struct RuneRelationLevelCollect {
    struct LevelQueue {
        std::vector<int> levelQueue;   // from level 1 on
        HAS_FIELDS;
    };
    std::vector<RuneAttributeType> attributes;
    std::vector<LevelQueue> levelRuneInts;
    HAS_FIELDS;
};
struct RuneUpgradeRelationObj {
    std::vector<RuneType> runeTypes;
    std::vector<RuneRelationLevelCollect> relationLevelCollect;
    HAS_FIELDS;
};

class RuneUpgradeDataMgr : public TDataSingleton<RuneUpgradeDataMgr> {
public:
    static constexpr const char *costAssetPath =
                                    "Assets/EditorResources/configs/RuneUpgrade/RuleUpgradeLevelData.asset",
                                *relationAssetPath =
                                    "Assets/EditorResources/configs/RuneUpgrade/UpgradeRelation.asset";
    bool isInUpgrade = false;   // the view for it is open

    int MaxUpgradeLevel(RuneType type) const;                              // 0: they have no costs
    const RuneUpgradeCostData* GetLevelUpgradeData(RuneType type) const;   // null: the same
    // The rune's id in the tables; -1, with a line in the log: there is none.
    int GetCurrentLevelRuneID(RuneType type, RuneAttributeType attribute, int level) const;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    RuneUpgradeCostObj costs_;
    RuneUpgradeRelationObj relations_;
};

#pragma once
#include "lobby/runes/rune_tables.h"

// The cost of upgrading a rune.
struct RuneUpgradeCostData {
    int topLevel = 0;
    int propID = 0;                     // the item used to pay
    float showScale = 1;                // scale of its picture
    std::vector<int> upgradeCostChip;   // from each level to the next, starting at level 0
    HAS_FIELDS;

    int GetUpgradeLevelCost(int currentLevel, int upToLevel) const;   // -9999 if there is no such level
};

struct RuneUpgradeCostObj {
    std::vector<RuneType> ruleTypeList;
    std::vector<RuneUpgradeCostData> runeUpgradeData;   // one for each of ruleTypeList
    HAS_FIELDS;
};

// The ids of a rune at all its levels, for each attribute of one kind.
struct RuneRelationLevelCollect {
    struct LevelQueue {
        std::vector<int> levelQueue;   // starting at level 1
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
    static constexpr const char* costAssetPath =
        "Assets/EditorResources/configs/RuneUpgrade/RuleUpgradeLevelData.asset";
    static constexpr const char* relationAssetPath =
        "Assets/EditorResources/configs/RuneUpgrade/UpgradeRelation.asset";
    bool isInUpgrade = false;   // the upgrade panel is open

    int MaxUpgradeLevel(RuneType type) const;                              // 0 if the kind has no costs
    const RuneUpgradeCostData* GetLevelUpgradeData(RuneType type) const;   // null if the kind has none
    // The rune's id in the tables; -1 if there is none.
    int GetCurrentLevelRuneID(RuneType type, RuneAttributeType attribute, int level) const;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    RuneUpgradeCostObj costs_;
    RuneUpgradeRelationObj relations_;
};

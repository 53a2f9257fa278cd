/*
 * Tells what upgrading a rune costs, how far it can go and which table id the rune has at a level.
 * OnLoad reads two assets whose lists belong together by position: the place of a rune type or
 * attribute in one list is the place of its data in the other. ValueFor does that lookup for the
 * methods below, and a missing asset shows as an empty list.
 */
#include "lobby/runes/rune_upgrade.h"
#include <numeric>

FIELDS(RuneUpgradeCostData, FIELD(topLevel), FIELD(propID), FIELD(showScale), FIELD(upgradeCostChip))
FIELDS(RuneUpgradeCostObj, FIELD(ruleTypeList), FIELD(runeUpgradeData))
FIELDS(RuneRelationLevelCollect::LevelQueue, FIELD(levelQueue))
FIELDS(RuneRelationLevelCollect, FIELD(attributes), FIELD(levelRuneInts))
FIELDS(RuneUpgradeRelationObj, FIELD(runeTypes), FIELD(relationLevelCollect))

int RuneUpgradeCostData::GetUpgradeLevelCost(int currentLevel, int upToLevel) const {
    // Checked first, so a target above the table gives -9999 even for a bad current level; a
    // caller has to test for it before using the result as a price.
    if (int(upgradeCostChip.size()) < upToLevel) return -9999;
    if (currentLevel >= upToLevel || currentLevel < 0) return 0;
    // Entry n is the step from level n to n + 1. With costs 20, 30 and 50, going from 1 to 3 adds
    // 30 and 50, which makes 80.
    return std::accumulate(upgradeCostChip.begin() + currentLevel, upgradeCostChip.begin() + upToLevel, 0);
}

void RuneUpgradeDataMgr::OnLoad() {
    auto& resources = ResourcesMgr::Instance();
    if (auto costs = resources.GetRes<RuneUpgradeCostObj>(costAssetPath)) costs_ = std::move(*costs);
    if (auto relations = resources.GetRes<RuneUpgradeRelationObj>(relationAssetPath))
        relations_ = std::move(*relations);
}

void RuneUpgradeDataMgr::OnUnload() {
    // Pointers from GetLevelUpgradeData point into costs_ and must not be used after this.
    costs_ = {};
    relations_ = {};
}

// The value at the same position as the key; null if there is none.
static const auto* ValueFor(const auto& keys, const auto& key, const auto& values) {
    // A key that isn't found gives keys.size(), which the next line rejects, as it does a position
    // beyond a shorter list of values.
    const auto index = std::size_t(std::ranges::find(keys, key) - keys.begin());
    return index < keys.size() && index < values.size() ? &values[index] : nullptr;
}

const RuneUpgradeCostData* RuneUpgradeDataMgr::GetLevelUpgradeData(RuneType type) const {
    if (costs_.ruleTypeList.empty()) return nullptr;
    const auto* const cost = ValueFor(costs_.ruleTypeList, type, costs_.runeUpgradeData);
    if (!cost)
        GameLogging::Error("There are no upgrade costs for rune type {0}",
                           PrintField(shapeOf<RuneType>, &type));
    return cost;
}

int RuneUpgradeDataMgr::MaxUpgradeLevel(RuneType type) const {
    if (const auto* const cost = GetLevelUpgradeData(type)) return cost->topLevel;
    // GetLevelUpgradeData stays silent if the whole table is missing, so that case is reported
    // here; a single missing type has already been logged there.
    if (costs_.ruleTypeList.empty()) GameLogging::Error("The rune upgrade cost table is missing");
    return 0;
}

int RuneUpgradeDataMgr::GetCurrentLevelRuneID(RuneType type, RuneAttributeType attribute, int level) const {
    if (relations_.runeTypes.empty()) return -1;
    const std::string kind = PrintField(shapeOf<RuneType>, &type);
    const auto* const chains = ValueFor(relations_.runeTypes, type, relations_.relationLevelCollect);
    if (!chains) {
        GameLogging::Error("There are no upgraded runes of type {0}", kind);
        return -1;
    }
    const auto* const chain = ValueFor(chains->attributes, attribute, chains->levelRuneInts);
    if (!chain) {
        GameLogging::Error("There are no upgraded runes of type {0} with {1}", kind,
                           PrintField(shapeOf<RuneAttributeType>, &attribute));
        return -1;
    }
    // Levels start at 1 and positions at 0: level 3 is levelQueue[2].
    if (level >= 1 && level <= int(chain->levelQueue.size())) return chain->levelQueue[level - 1];
    GameLogging::Info("Can't upgrade a rune to level {0}: there is no such level", level);
    return -1;
}

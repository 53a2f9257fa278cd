#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include <map>

// What it takes to come from one account level to the next.
struct PlayerExpData {
    int level = 0, exp = 0;
    HAS_FIELDS;
};
struct PlayerExpObject {
    std::vector<PlayerExpData> lsPlayerExpData;
    HAS_FIELDS;
};
struct PlayerExpMgr : TableMgr<PlayerExpMgr, &PlayerExpObject::lsPlayerExpData, &PlayerExpData::level> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/LevelExp/LevelExp.asset",
                                *missing = "There is no table of the levels {0}";
    static constexpr bool lastCounts = true;
};

// What an account level unlocks.
struct SummonUpgradeData {
    int id = 0;           // the level
    int runeSlotId = 0;   // how many slots for runes are open
    int talent = 0;       // 1: there is a new skill, which the next three show
    std::string talentImage, talentName, talentDes;
    HAS_FIELDS;

    std::string TalentName() const;   // in the player's language, like the next
    std::string TalentDes() const;
};
struct SummonUpgradeDataObject {
    SummonUpgradeData staticData;
    HAS_FIELDS;
};
struct SummonUpgradeDataMgr : RowFilesMgr<SummonUpgradeDataMgr, &SummonUpgradeDataObject::staticData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/SummonUpgrade/item_{0}",
                                *missing = "";   // most levels unlock nothing
};

// Why a player may not do something, with {0} for the time until which it lasts.
struct StatusBehaviorData {
    int id = 0;
    std::string des;
    HAS_FIELDS;
    std::string Des() const;   // in the player's language
};
struct StatusBehaviorObj {
    std::vector<StatusBehaviorData> staticData;
    HAS_FIELDS;
};
// A player's punishment.
struct PunishData {
    int punishType = 0;                // a StatusBehaviorData
    std::int64_t leftFreezeTime = 0;   // until then, in seconds since 1970
};
class StatusBehaviorDataMgr
    : public TableMgr<StatusBehaviorDataMgr, &StatusBehaviorObj::staticData, &StatusBehaviorData::id>,
      public IReLoad {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/PunishBehavior/StatusBehavior.asset",
                                *missing = "There is no table of punishments {0}";
    bool NeedLoad() const override { return true; }

    // The punishments that the lobby has told of, by the players' uids.
    void CachePunishData(const std::string& roleId, const PunishData& data) {
        punishDataCache_[roleId] = data;
    }
    const PunishData* GetPunishData(const std::string& roleId) const {   // null: none is known
        const auto known = punishDataCache_.find(roleId);
        return known == punishDataCache_.end() ? nullptr : &known->second;
    }

private:
    std::map<std::string, PunishData> punishDataCache_;
};

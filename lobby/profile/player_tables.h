#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include <map>

// The experience needed for the next account level.
struct PlayerExpData {
    int level = 0, exp = 0;
    HAS_FIELDS;
};

struct PlayerExpObject {
    std::vector<PlayerExpData> lsPlayerExpData;
    HAS_FIELDS;
};

struct PlayerExpMgr : TableMgr<PlayerExpMgr, &PlayerExpObject::lsPlayerExpData, &PlayerExpData::level> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LevelExp/LevelExp.asset";
    static constexpr bool lastRowWins = true;
};

// What an account level unlocks.
struct SummonUpgradeData {
    int id = 0;           // the level
    int runeSlotId = 0;   // number of open rune slots
    int talent = 0;       // 1: unlocks a talent, described below
    std::string talentImage, talentName, talentDes;
    HAS_FIELDS;

    std::string TalentName() const;   // in the player's language
    std::string TalentDes() const;
};

struct SummonUpgradeDataObject {
    SummonUpgradeData staticData;
    HAS_FIELDS;
};

struct SummonUpgradeDataMgr : RowFilesMgr<SummonUpgradeDataMgr, &SummonUpgradeDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/SummonUpgrade/item_{0}";
};

// The text for a player's punishment, with its end as {0}.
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
    int punishType = 0;                // id of a StatusBehaviorData
    std::int64_t leftFreezeTime = 0;   // its end, in seconds since 1970
};

class StatusBehaviorDataMgr
    : public TableMgr<StatusBehaviorDataMgr, &StatusBehaviorObj::staticData, &StatusBehaviorData::id>,
      public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/PunishBehavior/StatusBehavior.asset";
    bool NeedLoad() const override { return true; }

    // Punishments sent by the lobby, by the players' uids.
    void CachePunishData(const std::string& roleId, const PunishData& data) {
        punishDataCache_[roleId] = data;
    }

    const PunishData* GetPunishData(const std::string& roleId) const {   // null if none is known
        const auto found = punishDataCache_.find(roleId);
        return found == punishDataCache_.end() ? nullptr : &found->second;
    }

private:
    std::map<std::string, PunishData> punishDataCache_;
};

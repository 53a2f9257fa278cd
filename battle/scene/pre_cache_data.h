#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "battle/world/battle_map_data.h"
#include "core/app/user_info_manager.h"
#include "core/assets/table_mgr.h"
#include <array>
#include <set>

// Everything that a battle must preload, determined by its map, the players' heroes and skins, and the
// resources linked to those. Ids are those of an actor, effect or AI actor times 100, plus the skin's number.
class PreCacheDataCollection : public TDataSingleton<PreCacheDataCollection> {
public:
    using Id = std::int64_t;
    enum Kind { Actors, FxActors, AiActors, UiFxs, KindCount };

    struct LoadActorInfo {
        Id Id = 0;
        int Count = 0;       // number of instances
        int Priority = 0;    // higher values are loaded first
        int Important = 0;   // positive: important; after sorting, all entries are
        int CostTime = 0;    // total loading time; 0: not measured
    };

    // Read the map's files.
    void LoadMapData(const std::vector<PreCacheGOData>& objects);
    void LoadPrecacheData(const PreCacheActorDataObj& list);
    void LoadStatisticsData(const StatisticsDataObj& counts);
    void LoadSkillBuffData(const std::vector<int>& states);
    // Call both, in this order, once all players are known.
    void LoadAllUser();
    void LoadFinish();
    void CleanPreloadData();   // called when everything is loaded

    std::vector<LoadActorInfo> Sorted(Kind kind) const;   // the most important first
    int GetCount(Kind kind, Id id) const;

    OrderedMap<std::string, int> m_dicGos;   // number of objects by path
    std::vector<std::string> m_allSkillData, m_allSkillReactable, m_allSound, m_dicActorData, m_behaviors;
    std::vector<Id> m_uniqActorIDs;                    // all skins of actors
    std::vector<int> m_skillBuffData, allUserHeadID;   // states; the players' heroes
    int m_playerActorSkinId = 0, m_playerTalentSkillId = 0;

protected:
    void OnLoad() override;
    void OnUnload() override { CleanPreloadData(); }

private:
    void AddUserInfo(const AllUserInfo::UserInfo& player);
    void AddActorSkin(Id id);
    void AnalyseActorList();
    static void AppendLinkActor(Id id, std::vector<Id>& links);
    void CalculateActorRes(Id id);
    void SortResList();

    struct List {
        OrderedMap<Id, LoadActorInfo> all;
        // For the current players, and in earlier battles.
        std::map<Id, int> neededCounts, measuredCounts;
        std::set<Id> important;
        int limit = 0;
    };

    std::array<List, KindCount> lists_;
    // Mask and shift that get the value for the player's team from a priority.
    int campFlag_ = 0, campPos_ = 0;
    int playerBankCount_ = 0;   // number of players with the player's hero, including the player
};

// The actors that a ward with this skin needs.
struct EyePreCacheData {
    std::vector<int> listID;
    HAS_FIELDS;
};

struct EyePreCacheDataObject {
    EyePreCacheData staticData;
    HAS_FIELDS;
};

struct EyePreCacheDataMgr : RowFilesMgr<EyePreCacheDataMgr, &EyePreCacheDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/EyePreCache/{0}.asset";
};

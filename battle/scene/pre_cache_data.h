#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "core/app/user_info_manager.h"
#include "core/assets/table_mgr.h"
#include "core/start/battle_map_data.h"
#include <array>
#include <set>

// What a battle needs, put together while it loads: by its map, by who plays which hero in which skin, and by
// what those skins bring along. Ids are those of an actor, an effect or an AI actor times 100, plus the
// number of the skin.
class PreCacheDataCollection : public TDataSingleton<PreCacheDataCollection> {
public:
    using Id = std::int64_t;
    enum Kind { Actors, FxActors, AiActors, UiFxs, Kinds };
    struct LoadActorInfo {
        Id Id = 0;
        int Count = 0;       // instances
        int Priority = 0;    // higher ones first
        int Important = 0;   // above 0: it is; once they are sorted, all are
        int CostTime = 0;    // how long they take to load together; 0: nobody has measured it
    };

    // Takes over what the map's files say.
    void LoadMapData(const std::vector<PreCacheGOData>& objects);
    void LoadPrecacheData(const PreCacheActorDataObj& list);
    void LoadStatisticsData(const StatisticsDataObj& counts);
    void LoadSkillBuffData(const std::vector<int>& states);
    // Once all players are known: first the one, then the other.
    void LoadAllUser();
    void LoadFinish();
    void CleanPreloadData();   // all of it is loaded

    std::vector<LoadActorInfo> Sorted(Kind kind) const;   // the most important first
    int GetCount(Kind kind, Id id) const;

    OrderedMap<std::string, int> m_dicGos;   // objects by their paths, and how many of each
    std::vector<std::string> m_allSkillData, m_allSkillReactable, m_allSound, m_dicActorData, m_behaviors;
    std::vector<Id> m_uniqActorIDs;                    // all skins of actors
    std::vector<int> m_skillBuffData, allUserHeadID;   // states, and the players' heroes
    int m_playerActorSkinId = 0, m_playerTalentSkillId = 0;

protected:
    void OnLoad() override;
    void OnUnload() override { CleanPreloadData(); }

private:
    void AddUserInfo(const AllUserInfo::UserInfo& player);
    void AddActorSkin(Id id);
    void AnalyseActorList();
    void AppendLinkActor(Id id, int& stack, std::vector<Id>& links) const;
    void CalculateActorRes(Id id);
    void SortResList();

    struct List {
        OrderedMap<Id, LoadActorInfo> all;
        std::map<Id, int> needed, measured;   // counts, by the players and of battles before
        std::set<Id> important;
        int limit = 0;
    };
    std::array<List, Kinds> lists_;
    int campFlag_ = 0, campPos_ = 0;   // where a priority has that of the player's side
    int playerBankCount_ = 0;          // players with his hero
};

// Which actors a ward of that look brings into the battle.
struct EyePreCacheData {
    std::vector<int> listID;
    HAS_FIELDS;
};
struct EyePreCacheDataObject {
    EyePreCacheData staticData;
    HAS_FIELDS;
};
struct EyePreCacheDataMgr : RowFilesMgr<EyePreCacheDataMgr, &EyePreCacheDataObject::staticData> {
    static constexpr const char *path = "Assets/EditorResources/configs/EyePreCache/{0}.asset",
                                *missing = "There is no list of wards to load ahead: {0}";
};

#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/players/summoner_info.h"
#include <array>

// The lanes that the player's side has chosen before a battle.
namespace GameData::RecommendWay {
using Item::RecommendWayType;

struct RecommendSelectData {   // a player in a lane, and their hero
    std::string SummonerUid;
    int HeroId = 0;
    bool Empty() const { return SummonerUid.empty(); }
};

class RecommendWayView {   // a lane
public:
    // The players who have chosen the lane, in the order of their seats; one empty entry if there are none.
    const std::vector<RecommendSelectData>& ViewLs() const;
    void AddSelectData(RecommendSelectData data) { chosen_.push_back(std::move(data)); }
    void Clear() { chosen_.clear(); }

private:
    std::vector<RecommendSelectData> chosen_;
};

struct RecommendWayDesData {
    RecommendWayType m_Way{};
    std::string m_WayDes, m_LackWay, m_LackWayDes;   // keys, translated by the functions below
    HAS_FIELDS;

    std::string WayDes() const;    // the lane's name; all in the player's language
    std::string LackWay() const;   // says that nobody has chosen the lane, and who should
    std::string LackWayDes() const;
};

struct RecommendWayDesObject {
    std::vector<RecommendWayDesData> staticData;
    HAS_FIELDS;
};

class RecommendWayMgr
    : public TableMgr<RecommendWayMgr, &RecommendWayDesObject::staticData, &RecommendWayDesData::m_Way>,
      public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Common/RecommendWayDes.asset";
    bool NeedLoad() const override { return true; }
    RecommendWayView* GetWayView(RecommendWayType way);   // null if it isn't a lane
    // Null if the table lacks it.
    const RecommendWayDesData* GetRecommendWayDesData(RecommendWayType way) const { return Get(way); }
    void ClearAllSelectWay() { views_ = {}; }

protected:
    void OnUnload() override;

private:
    std::array<RecommendWayView, 5> views_;
};
}   // namespace GameData::RecommendWay

#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/players/summoner_info.h"
#include <array>

// The lanes that the player's side has chosen before a battle.
namespace GameData::RecommendWay {
using Item::RecommendWayType;

struct RecommendSelectData {   // who goes there, with which hero
    std::string SummonerUid;
    int HeroId = 0;
    bool Empty() const { return SummonerUid.empty(); }
};
class RecommendWayView {   // a lane
public:
    // Who has chosen it, in the order of their seats; one that is empty: nobody.
    const std::vector<RecommendSelectData>& ViewLs() const;
    void AddSelectData(RecommendSelectData data) { chosen_.push_back(std::move(data)); }
    void Clear() { chosen_.clear(); }

private:
    std::vector<RecommendSelectData> chosen_;
};

struct RecommendWayDesData {
    RecommendWayType m_Way{};
    std::string m_WayDes, m_LackWay, m_LackWayDes;   // keys; see below
    HAS_FIELDS;

    std::string WayDes() const;    // its name, in the player's language like the others
    std::string LackWay() const;   // that nobody goes there, and who should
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
    static constexpr const char *path = "Assets/EditorResources/configs/Common/RecommendWayDes.asset",
                                *missing = "There is no table of the ways that heroes go: {0}";
    bool NeedLoad() const override { return true; }
    RecommendWayView* GetWayView(RecommendWayType way);   // null: that is no lane
    // Null: the table lacks it.
    const RecommendWayDesData* GetRecommendWayDesData(RecommendWayType way) const { return Get(way); }
    void ClearAllSelectWay() { views_ = {}; }

protected:
    void OnUnload() override;

private:
    std::array<RecommendWayView, 5> views_;
};
}   // namespace GameData::RecommendWay

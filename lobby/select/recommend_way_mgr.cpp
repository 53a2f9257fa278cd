/*
 * Records which players have chosen each lane, beside a table of the lanes' texts. Both are looked
 * up by RecommendWayType, and the choices are dropped when the table is unloaded.
 */
#include "lobby/select/recommend_way_mgr.h"
#include "engine/text/localization.h"

namespace GameData::RecommendWay {
FIELDS(RecommendWayDesData, FIELD(m_Way), FIELD(m_WayDes), FIELD(m_LackWay), FIELD(m_LackWayDes))
FIELDS(RecommendWayDesObject, FIELD(staticData))

std::string RecommendWayDesData::WayDes() const { return LocalText(m_WayDes); }
std::string RecommendWayDesData::LackWay() const { return LocalText(m_LackWay); }
std::string RecommendWayDesData::LackWayDes() const { return LocalText(m_LackWayDes); }

const std::vector<RecommendSelectData>& RecommendWayView::ViewLs() const {
    // Static, because the function returns a reference that has to outlive the call.
    static const std::vector<RecommendSelectData> nobody(1);
    return chosen_.empty() ? nobody : chosen_;
}

RecommendWayView* RecommendWayMgr::GetWayView(RecommendWayType way) {
    // Lanes count from 1 and the array from 0: way 1 is views_[0], way 5 is views_[4], and 0 or 6
    // gives null.
    const int lane = int(way) - 1;
    return lane >= 0 && lane < int(views_.size()) ? &views_[lane] : nullptr;
}

void RecommendWayMgr::OnUnload() {
    TableMgr::OnUnload();
    ClearAllSelectWay();
}
}   // namespace GameData::RecommendWay

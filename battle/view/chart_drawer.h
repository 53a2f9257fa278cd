#pragma once
#include "base/singleton.h"
#include "engine/rect_object.h"
#include <deque>
#include <map>

// For developers: draws curves of numbers over time at the bottom of the screen, to check how smoothly heroes
// and cameras move. Call ChartDrawer::Instance().AddPoint(CHART_CAMMOVE_VEL, speed), and DrawMoveChart once
// per frame.
enum ChartDefine {
    CHART_HEROMOVE_DIST,
    CHART_HEROMOVE_VEL,
    CHART_HEROMOVE_VELDIFF,
    CHART_CAMMOVE_DIST,
    CHART_CAMMOVE_VEL,
    CHART_CAMMOVE_VELDIFF,
    CHART_HEROHEAD,
    CHART_HEROHEAD_SCRN,
    CHART_MAX
};

class ChartDrawer : public TSingleton<ChartDrawer> {
public:
    void AddPoint(ChartDefine chart, float data) { charts_[chart].push_back(data); }   // in pixels
    void ClearChart(ChartDefine chart) { charts_.erase(chart); }
    void ClearAll() { charts_.clear(); }
    void DrawMoveChart();       // as many of the newest values as fit, ending at the right edge
    void OnDestroyMaterial();   // removes the charts from the screen

private:
    std::map<ChartDefine, std::deque<float>> charts_;
    Weak<RectObject> drawing_;
};

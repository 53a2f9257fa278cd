#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/ui_camera.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/trend.h"

// Draws one side's lead over the course of a battle, above all screens. First the line grows, then a mark for
// each defeated boss, one after the other: upwards for the blue side, downwards for the red one.
class SituationAnalyticalLine final : public Object, public IAnalyticalLine {
public:
    // Sets the chart's place in pixels, from the lower left corner. `origin`: the start of the battle, with
    // nobody ahead; `area`: its length, and the height of the largest lead; `speed`: milliseconds between two
    // steps, and the number of steps.
    void Init(CoreUtil& core, const Vector2& origin, const Vector2& area, int speed);
    void StartDraw(const SituationAnalyticalData& data);   // call StopDraw first
    void StopDraw();

private:
    struct DrawsBrush {
        Color color;
        int bossEvent = 0;   // reported once it is drawn; as in the data
        std::vector<Vector2> points{};
        std::size_t drawCount = 0;
    };

    void CreatorBossEventLine(const Vector2& from, int bossEvent);
    void OnTime();
    void OnRenderLine() override;

    CoreUtil* core_ = nullptr;
    Vector2 origin_, area_;
    int speed_ = 1;
    std::vector<DrawsBrush> brushes_;
    std::size_t finishedBrushes_ = 0;
    Ref<ITimer> timer_;
};

namespace GameUI {
// The line on a screen, with numbers on its axes and an icon on each boss's mark. The layout's `Chart` is the
// area for it.
class AnalysesDrawLineView final : public Object {
public:
    AnalysesDrawLineView(UIPanelBusinessBase* screen, ControlOwner* controls, int speed)
        : screen_(screen), controls_(controls), speed_(speed) {}

    void Refresh(AnalysesType type, const SituationAnalyticalData& trend);
    void Clear();
    void Dispose();

private:
    Rect ChartArea() const;   // in pixels
    void Draw();
    void CheckArea();   // draws the line anew if the chart has moved, such as with the window's size
    void OnSmallBoss(const Vector3& place) { AddIcon(smallBossIcons_, "SmallBossIcon", place); }
    void OnBigBoss(const Vector3& place) { AddIcon(bigBossIcons_, "BigBossIcon", place); }
    using Icons = std::vector<Ref<UIComponent>>;
    void AddIcon(Icons& icons, const char* name, const Vector3& place);

    UIPanelBusinessBase* const screen_;
    ControlOwner* const controls_;
    const int speed_;
    CtlRow<UIText> blue{controls_, "BlueText{0}", 4, 1}, red{controls_, "RedText{0}", 4, 1},
        time_{controls_, "TimeText{0}", 4, 1};
    Ctl<UIImage> blueExpIcon{controls_, "BlueExpIcon"}, redExpIcon{controls_, "RedExpIcon"},
        redGoldIcon{controls_, "RedGoldIcon"}, blueGoldIcon{controls_, "BlueGoldIcon"};
    Ctl<UIText> blueTotalText{controls_, "BlueTotalText"}, redTotalText{controls_, "RedTotalText"};
    Ctl<UIComponent> chart{controls_, "Chart"}, bossIconContainer{controls_, "BossIconContainer"};
    Icons bigBossIcons_, smallBossIcons_;
    const Ref<SituationAnalyticalLine> line_ = make<SituationAnalyticalLine>();
    SituationAnalyticalData trend_;
    Rect area_;   // of the chart, when the line was drawn
    Ref<ITimer> areaTimer_;
    Subscriptions drawing_;
};
}   // namespace GameUI

#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/ui_camera.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/trend.h"

// Draws how far one side was ahead over a battle, above all screens: the line grows, and then from it, one
// after the other, a mark for each boss that fell, up to the top for the blue side and down for the red one.
class SituationAnalyticalLine final : public Object, public IAnalyticalLine {
public:
    // Sets its place in pixels, from the lower left corner: where the battle begins with nobody ahead; its
    // length, and the height of the largest lead. Speed: milliseconds between two steps, and how many they
    // are.
    void Init(CoreUtil& core, const Vector2& origin, const Vector2& area, int speed);
    void StartDraw(const SituationAnalyticalData& data);   // after StopDraw
    void StopDraw();

private:
    struct DrawsBrush {
        Color color;
        int bossEvent = 0;   // to be told once it is drawn: as in the data
        std::vector<Vector2> points{};
        std::size_t drawCount = 0;
    };
    void CreatorBossEventLine(const Vector2& from, int bossEvent);
    void OnTime(int);
    void OnRenderLine() override;

    CoreUtil* core_ = nullptr;
    Vector2 origin_, area_;
    int speed_ = 1;
    std::vector<DrawsBrush> brushes_;
    std::size_t drawn_ = 0;   // how many of them are whole
    Ref<ITimer> timer_;
};

// It on a screen, with the numbers on its axes and a sign on each boss's mark. The layout's `Chart` is where
// it is drawn.
class AnalysesDrawLineView final : public Object {
    template <class T> using Ctl = GameUI::Ctl<T>;

public:
    AnalysesDrawLineView(GameUI::UIPanelBusinessBase* screen, GameUI::ControlOwner* controls, int speed)
        : screen_(screen), controls_(controls), speed_(speed) {}
    void Refresh(AnalysesType type, const SituationAnalyticalData& trend);
    void Clear();
    void Dispose();

private:
    void OnSmallBoss(const Vector3& place) { AddIcon(SmallBossIconList_, "SmallBossIcon", place); }
    void OnBigBoss(const Vector3& place) { AddIcon(BigBossIconList_, "BigBossIcon", place); }
    using Icons = std::vector<Ref<GameUI::UIComponent>>;
    void AddIcon(Icons& icons, const char* name, const Vector3& place);

    GameUI::UIPanelBusinessBase* const screen_;
    GameUI::ControlOwner* const controls_;
    const int speed_;
    GameUI::CtlRow<GameUI::UIText> blue_{controls_, "BlueText{0}", 4, 1}, red_{controls_, "RedText{0}", 4, 1},
        time_{controls_, "TimeText{0}", 4, 1};
    Ctl<GameUI::UIImage> BlueExpIcon{controls_, "BlueExpIcon"}, RedExpIcon{controls_, "RedExpIcon"},
        RedGoldIcon{controls_, "RedGoldIcon"}, BlueGoldIcon{controls_, "BlueGoldIcon"};
    Ctl<GameUI::UIText> BlueTotalText{controls_, "BlueTotalText"}, RedTotalText{controls_, "RedTotalText"};
    Ctl<GameUI::UIComponent> chart_{controls_, "Chart"}, BossIconContainer{controls_, "BossIconContainer"};
    Icons BigBossIconList_, SmallBossIconList_;
    const Ref<SituationAnalyticalLine> line_ = make<SituationAnalyticalLine>();
    Subscriptions drawing_;
};

/*
 * Turns a battle's samples into a chart that grows step by step, with icons on its boss marks.
 * StartDraw makes brushes from the samples; OnTime lengthens them one after the other on a timer,
 * while OnRenderLine draws the part uncovered so far. A finished boss mark is reported by an
 * event, which the view answers by placing an icon at the mark's end. Init has to come before
 * StartDraw, and the view runs Clear before each Draw, so that timers, brushes and subscriptions
 * of the last drawing are gone.
 */
#include "lobby/scoreboard/trend_line.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_root.h"
#include "core/ui/ui_tools.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "lobby/scoreboard/events.h"

using namespace GameUI;

void SituationAnalyticalLine::Init(CoreUtil& core, const Vector2& origin, const Vector2& area, int speed) {
    core_ = &core;
    origin_ = origin;
    area_ = area;
    // OnTime divides by the speed, so it has to be at least 1.
    speed_ = std::max(speed, 1);
}

// Neither the old timer nor finishedBrushes_ is reset here, which is why StopDraw has to run
// first: the timer would be lost, and the first new brushes would be skipped as finished.
void SituationAnalyticalLine::StartDraw(const SituationAnalyticalData& data) {
    brushes_ = {{.color = wellColor}};
    for (const auto& sample : data.listData) {
        // Both divisions are guarded against zero; without a duration, the points all lie at the
        // left edge.
        const Vector2 share{data.MaxTime > 0 ? float(sample.time) / float(data.MaxTime) : 0,
                            float(sample.dValue) / float(std::max(data.MaxDValue(), 1))};
        const Vector2 point = origin_ + Vector2(share.x * area_.x, share.y * area_.y);
        // The first brush is looked up anew for each point, since adding a boss mark can move the
        // vector's elements.
        brushes_.front().points.push_back(point);
        if (sample.bossEvent) CreatorBossEventLine(point, sample.bossEvent);
    }
    if (auto* const camera = GameLogic::UICamera::Instance()) camera->SetSituationAnalyticalLine(this);
    timer_ = core_->Timer().AddTimer(speed_, bind<&SituationAnalyticalLine::OnTime>(this), true);
}

void SituationAnalyticalLine::StopDraw() {
    // Before the first Init there is no timer, so core_ isn't touched. Refresh relies on this, as
    // it clears before it draws.
    if (timer_) core_->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    brushes_.clear();
    finishedBrushes_ = 0;
    if (auto* const camera = GameLogic::UICamera::Instance()) camera->SetSituationAnalyticalLine({});
}

// The sign gives the direction, the absolute value the colour: 1 is a yellow mark upwards, -2 a
// purple one downwards. With the origin at 300 and a height of 180, an upward mark from 390 gets
// points at 390, 410, 430, 450 and finally 460.
void SituationAnalyticalLine::CreatorBossEventLine(const Vector2& from, int bossEvent) {
    constexpr float step = 20;
    constexpr Color purple{0.5294118f, 0, 1, 1}, yellow{1, 0.92156863f, 0.015686275f, 1};
    DrawsBrush& brush =
        brushes_.emplace_back(DrawsBrush{std::abs(bossEvent) == 2 ? purple : yellow, bossEvent});
    const float stepY = bossEvent > 0 ? step : -step,
                end = bossEvent > 0 ? origin_.y + area_.y - step : origin_.y - area_.y;
    for (float y = from.y; stepY > 0 ? y <= end : y >= end; y += stepY) brush.points.push_back({from.x, y});
    // Adds the exact end, which the steps can miss. A mark that starts beyond its end gets this
    // one point, so OnTime still has a place to report.
    brush.points.push_back({from.x, end});
}

// Lets one brush grow, and reports its boss once it is finished.
void SituationAnalyticalLine::OnTime() {
    // The timer ends itself once the last brush is done. The null left behind keeps StopDraw from
    // removing it a second time.
    if (finishedBrushes_ >= brushes_.size())
        return core_->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    DrawsBrush& brush = brushes_[finishedBrushes_];
    // With 10 points and a speed of 4, the count goes 3, 6, 9, 10. The added 1 lets a brush grow
    // even if it has fewer points than the speed, where the division gives 0.
    brush.drawCount =
        std::min(brush.drawCount + brush.points.size() / std::size_t(speed_) + 1, brush.points.size());
    if (brush.drawCount < brush.points.size()) return;
    ++finishedBrushes_;
    if (!brush.bossEvent) return;
    Vector3 end(brush.points.back());
    Raise(std::abs(brush.bossEvent) == 2 ? BattleEvent::WATCH_SituationAnalyticalLine_BigBossEvent
                                         : BattleEvent::WATCH_SituationAnalyticalLine_SmallBossEvent,
          EventArg::Record(end));
}

void SituationAnalyticalLine::OnRenderLine() {
    const ::Camera* const camera = UIRoot::Instance().Camera();
    if (!camera) return;
    constexpr float halfWidth = 1.5f;
    VertexBuilder lines;
    for (const DrawsBrush& brush : brushes_)
        for (std::size_t i = 1; i < brush.drawCount; ++i) {
            const Vector2 &from = brush.points[i - 1], &to = brush.points[i];
            // Turns the direction by 90 degrees to give the line its width: a segment running
            // right gets corners 1.5 pixels below and above it.
            const Vector2 direction = (to - from).Normalized(),
                          aside = Vector2(-direction.y, direction.x) * halfWidth;
            const Vector2 places[] = {from - aside, from + aside, to + aside, to - aside};
            Vertex corners[4];
            for (std::size_t k = 0; k < 4; ++k) {
                corners[k].position = camera->ScreenToWorld({places[k].x, places[k].y, camera->farPlane / 2});
                corners[k].color = brush.color;
            }
            lines.AddQuad(corners);
        }
    // Until a brush shows two points there is no segment, and so nothing to draw.
    if (lines.indices.empty()) return;
    const Ref<Mesh> mesh = make<Mesh>();
    lines.CopyTo(*mesh);
    Renderer::Get().Device().Draw({.mesh = mesh,
                                   .count = std::uint32_t(lines.indices.size()),
                                   .material = Material::DefaultUI(),
                                   .texture = Texture::White()});
}

// ---- On a screen

void AnalysesDrawLineView::Refresh(AnalysesType type, const SituationAnalyticalData& trend) {
    Clear();
    const bool isExp = type == AnalysesType::EXP_TREND;
    for (const auto* const icon : {&blueExpIcon, &redExpIcon}) (*icon)->SetActive(isExp);
    for (const auto* const icon : {&blueGoldIcon, &redGoldIcon}) (*icon)->SetActive(!isExp);
    constexpr int parts = 4, round = 100;
    // Rounds the axis step down to whole hundreds: a largest lead of 4,700 gives 1,175, then
    // 1,100, and the labels +1100 to +4400.
    const int step = trend.MaxDValue() / parts / round * round;
    const std::int64_t time = trend.MaxTime / parts;
    for (int i = 1; i <= parts; ++i) {
        const std::size_t index = i - 1;
        for (const auto* const lead : {&blue, &red}) (*lead)[index]->SetText(Format("+{0}", i * step));
        // A MaxTime of 600,000 gives quarters of 150,000, so GetTime receives 150, 300, 450 and
        // 600.
        time_[index]->SetText(UIToolsOld::GetTime(i * time / 1000));
    }
    blueTotalText->SetText(std::to_string(trend.BlueteamTotalValue));
    redTotalText->SetText(std::to_string(trend.RedteamTotalValue));
    // Kept because CheckArea draws again without a new Refresh.
    trend_ = trend;
    Draw();
}

// Takes the size from two opposite corners, lower left and upper right. Without a camera the
// result is an empty area.
Rect AnalysesDrawLineView::ChartArea() const {
    const ::Camera* const camera = UIRoot::Instance().Camera();
    if (!camera) return {};
    const auto corners = chart->rectTransform().WorldCorners();
    const Vector2 low = camera->WorldToScreen(corners[0]).XY(), high = camera->WorldToScreen(corners[2]).XY();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void AnalysesDrawLineView::Draw() {
    // Subscribes before the line starts, so that no finished mark goes unheard.
    ListenTo<&AnalysesDrawLineView::OnSmallBoss>(drawing_, this,
                                                 BattleEvent::WATCH_SituationAnalyticalLine_SmallBossEvent);
    ListenTo<&AnalysesDrawLineView::OnBigBoss>(drawing_, this,
                                               BattleEvent::WATCH_SituationAnalyticalLine_BigBossEvent);
    area_ = ChartArea();
    // The line starts halfway up the left edge and gets half the height, which leaves the same
    // room for either side's lead.
    line_->Init(*screen_->Core(), {area_.x, area_.Center().y}, {area_.w, area_.h / 2}, speed_);
    line_->StartDraw(trend_);
    constexpr int checkIntervalMs = 100;
    areaTimer_ = screen_->Core()->Timer().AddTimer(checkIntervalMs,
                                                   bind<&AnalysesDrawLineView::CheckArea>(this), true);
}

// Clear has to come first: it stops the old line, as StartDraw requires, and drops the
// subscriptions that Draw adds again. The line then grows from its start once more.
void AnalysesDrawLineView::CheckArea() {
    if (ChartArea() == area_) return;
    Clear();
    Draw();
}

// Hides the icons instead of giving them back, so that AddIcon can find them again.
void AnalysesDrawLineView::Clear() {
    if (areaTimer_) screen_->Core()->Timer().RemoveTimer(std::exchange(areaTimer_, nullptr));
    drawing_.Clear();
    line_->StopDraw();
    for (const Icons* const icons : {&bigBossIcons_, &smallBossIcons_})
        for (const Ref<UIComponent>& icon : *icons) icon->SetActive(false);
}

// Gives the icons back for good. The lists are emptied in the same step, so a second call finds
// none to recycle.
void AnalysesDrawLineView::Dispose() {
    Clear();
    for (Icons* const icons : {&bigBossIcons_, &smallBossIcons_})
        for (const Ref<UIComponent>& icon : std::exchange(*icons, {})) UIComponent::RecycleUIComponent(icon);
}

// Reuses icons from an earlier drawing.
void AnalysesDrawLineView::AddIcon(Icons& icons, const char* name, const Vector3& place) {
    const ::Camera* const camera = UIRoot::Instance().Camera();
    auto free = std::ranges::find_if(icons, [](const Ref<UIComponent>& icon) { return !icon->Active(); });
    if (free == icons.end()) {
        const Ref<UIComponent> icon = UIComponent::CreateUIComponent(name);
        if (!icon) return GameLogging::Error("Can't draw the battle's trend line: {0} is missing", name);
        bossIconContainer->AddChild(icon.get(), "");
        // Takes the iterator that insert returns, since growing the vector can invalidate the
        // earlier one.
        free = icons.insert(icons.end(), icon);
    }
    (*free)->SetActive(true);
    // The place is in pixels and its own depth isn't used; the container's depth puts the icon on
    // the container's plane.
    const Vector3 depth = camera->WorldToScreen(bossIconContainer->rectTransform().WorldPosition());
    (*free)->rectTransform().SetWorldPosition(camera->ScreenToWorld({place.x, place.y, depth.z}));
}

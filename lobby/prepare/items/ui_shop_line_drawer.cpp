/*
 * Draws the lines that join items in neighbouring columns of a shop page. OnRefreshLine turns the
 * nodes in columns_ into lines_, in the drawer's local coordinates, and OnPopulateMesh later makes
 * a quad of each line. Connect cuts the lines off at back_, so CalculateBackRect has to run before
 * it. Without allowDraw_, no lines are made and the mesh stays empty.
 */
#include "lobby/prepare/items/ui_shop_line_drawer.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/ui/ui_control.h"

namespace GameUI {
FIELDS_ON(UIShopLineDrawer, UIGraphic, FIELD_AS("sprite", sprite_), FIELD_AS("lineGroupNum", groups_),
          FIELD_AS("lineWidth", width_))

void UIShopLineDrawer::OnInit() {
    UIGraphic::OnInit();
    // A group is the gap between two columns, so there is one more column than groups: two groups
    // need three columns.
    columns_.assign(groups_ + 1, {});
}

void UIShopLineDrawer::OnStart() {
    UIGraphic::OnStart();
    CalculateBackRect();
}

void UIShopLineDrawer::WhenResized() {
    UIGraphic::WhenResized();
    if (Visiable()) CalculateBackRect();
}

void UIShopLineDrawer::CalculateBackRect() {
    const UIControl& screen = UIControl::Instance();
    const char* const missing = !screen.UIcanvas()         ? "UIcanvas"
                                : !screen.UIRenderCamera() ? "UIRenderCamera"
                                                           : nullptr;
    if (missing)
        return GameLogging::Fatal(FatalDefine::UIShopLineDrawerNullException,
                                  "Can't draw the lines between shop items: {0} is missing", missing);
    back_ = rectTransform().Area();
}

void UIShopLineDrawer::SetAllowDraw(bool allow) {
    allowDraw_ = allow;
    // Needed when drawing is forbidden too: the mesh is then built again and comes out empty. The
    // lines are kept, and show again once drawing is allowed.
    SetAllDirty();
}

void UIShopLineDrawer::ClearNodes() {
    // Empties the columns but keeps their number. The old lines remain until StartDraw runs again.
    for (Column& column : columns_) column.clear();
}

void UIShopLineDrawer::OnRefreshLine() {
    if (!allowDraw_ || columns_.empty()) return;
    StartDraw();
    SetAllDirty();
}

void UIShopLineDrawer::StartDraw() {
    if (!allowDraw_) return;
    lines_.clear();
    // Only direct neighbours are joined. An empty column leaves a gap on both sides; no line
    // crosses it.
    for (std::size_t i = 1; i < columns_.size(); ++i)
        if (!columns_[i - 1].empty() && !columns_[i].empty()) Connect(columns_[i - 1], columns_[i]);
    SetVerticesDirty();
}

void UIShopLineDrawer::Connect(const Column& left, const Column& right) {
    constexpr float far = 2048;
    // They start the wrong way round so that any node replaces them. A value still unchanged later
    // means that no node lies beyond that edge.
    float top = -far, bottom = far;
    const Matrix4 toLocal = rectTransform().ToWorld().Inverse();
    // The nodes within the drawer's area. If there are others, the trunk extends to the edge in their
    // direction. `x` is the position of the column: that of the first node in the area, or of the last one
    // outside if there is none.
    struct Ends {
        std::vector<Vector2> places;
        float x = 0;
    };
    const auto findEnds = [&](const Column& column) {
        Ends ends;
        for (const Weak<RectObject>& node : column) {
            // Nodes are held weakly, and one that is gone is skipped.
            if (!node) continue;
            const auto corners = node->WorldCorners();
            // The middle of two opposite corners is the node's centre. It is made local because
            // back_ is local as well.
            const Vector2 place = toLocal.Point((corners[0] + corners[2]) / 2).XY();
            if (ends.places.empty()) ends.x = place.x;
            if (place.y > back_.Top())
                top = back_.Top();
            else if (place.y < back_.y)
                bottom = back_.y;
            else
                ends.places.push_back(place);
        }
        return ends;
    };
    const Ends from = findEnds(left), to = findEnds(right);
    // With no node in the area, a trunk is needed only if it passes through, with nodes both above
    // and below. Both columns must have been searched by then, as each can move top and bottom.
    if (from.places.empty() && to.places.empty() && (bottom == far || top == -far)) return;

    // The trunk stands two thirds of the way to the right column: for columns at 0 and 300, at
    // 200.
    const float trunk = from.x + (to.x - from.x) * 2 / 3, half = width_ / 2;
    // The lines end at the trunk's edges rather than its middle, so they don't overlap it.
    for (const Vector2& place : from.places) lines_.push_back({place, {trunk - half, place.y}});
    for (const Vector2& place : to.places) lines_.push_back({{trunk + half, place.y}, place});
    for (const Ends* const ends : {&from, &to})
        for (const Vector2& place : ends->places) {
            top = std::max(top, place.y);
            bottom = std::min(bottom, place.y);
        }
    // Half a width more at each end fills the corners: with nodes at 100 and -50 and a width of 4,
    // the trunk runs from 102 to -52.
    lines_.push_back({{trunk, top + half}, {trunk, bottom - half}});
}

Ref<Texture> UIShopLineDrawer::mainTexture() const { return sprite_ ? sprite_->texture : materialTexture(); }

void UIShopLineDrawer::OnPopulateMesh(VertexBuilder& toFill) {
    // Cleared before the check, so that a hidden or forbidden drawer leaves no old lines.
    toFill.Clear();
    if (!allowDraw_ || !Visiable()) return;
    const Vector4 uv = sprite_ ? sprite_->OuterUv() : Vector4();
    // In the order of `places` below: x to z runs from start to end, y to w across the line.
    // Changing one order without the other would twist the picture.
    const Vector2 along[] = {{uv.x, uv.y}, {uv.x, uv.w}, {uv.z, uv.w}, {uv.z, uv.y}};
    for (const Line& line : lines_) {
        // The picture's width runs along the line; the trunk is drawn from below.
        const bool upright = line.from.x == line.to.x;
        // The trunk is stored from top to bottom, so its ends are swapped. The exact comparison
        // works because both its ends have the same x.
        const Vector2 start = upright ? line.to : line.from, end = upright ? line.from : line.to,
                      aside = upright ? Vector2(width_ / 2, 0) : Vector2(0, width_ / 2);
        const Vector2 places[] = {start - aside, start + aside, end + aside, end - aside};
        Vertex corners[4];
        for (std::size_t i = 0; i < 4; ++i) {
            corners[i].position = Vector3(places[i]);
            corners[i].color = color();
            corners[i].uv0 = along[i];
        }
        toFill.AddQuad(corners);
    }
}
}   // namespace GameUI

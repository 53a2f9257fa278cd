#pragma once
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
// Shows in a shop what an item is built from, and what can be built from it: draws lines from each node of a
// column to a trunk, and from there to each node of the next column.
//
//     lines->SetAllowDraw(false), lines->ClearNodes();
//     lines->TransNodes()[0].push_back(&cell->rectTransform());
//     ...
//     lines->SetAllowDraw(true), lines->StartDraw();
class UIShopLineDrawer : public UIGraphic {
public:
    HAS_FIELDS;
    using Column = std::vector<Weak<RectObject>>;

    bool AllowDraw() const { return allowDraw_; }
    void SetAllowDraw(bool allow);
    // From left to right; the layout sets their number.
    std::vector<Column>& TransNodes() { return columns_; }
    void ClearNodes();
    void StartDraw();       // uses the nodes' current positions
    void OnRefreshLine();   // called when the list scrolls
    float linkWide() const { return width_; }
    void SetLineWidth(float width) { width_ = width; }   // takes effect with StartDraw()

    Ref<Texture> mainTexture() const override;
    void WhenResized() override;

protected:
    void OnInit() override;
    void OnStart() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    struct Line {
        Vector2 from, to;
    };

    void CalculateBackRect();
    void Connect(const Column& left, const Column& right);

    Ref<Sprite> sprite_;
    float width_ = 2;
    int groups_ = 2;   // pairs of neighboring columns
    bool allowDraw_ = false;
    Rect back_;   // the drawer's own area: nodes outside get no line
    std::vector<Column> columns_;
    std::vector<Line> lines_;
};
}   // namespace GameUI

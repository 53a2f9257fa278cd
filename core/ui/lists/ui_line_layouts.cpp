/*
 * Places elements one behind the other along one axis and centers them across it. One loop serves
 * all four directions: it picks the edge where the line begins and a sign, then adds up sizes and
 * spacing. The resulting length is stored and reported to the base class, which may fit the
 * rectangle to it.
 */
#include "core/ui/lists/ui_line_layouts.h"
#include "core/ui/lists/axes.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(HorizontalDirection) {
    // The numbers must match the enum's values. Static storage keeps the returned span valid after
    // the call.
    static constexpr EnumText texts[] = {{"Left2Right", 0}, {"Right2Left", 1}};
    return texts;
}

std::span<const EnumText> EnumTexts(VerticalDirection) {
    static constexpr EnumText texts[] = {{"Top2Bottom", 0}, {"Bottom2Top", 1}};
    return texts;
}

std::span<const EnumText> EnumTexts(FillMode) {
    static constexpr EnumText texts[] = {{"FixedMode", 0}, {"AverageMode", 1}};
    return texts;
}
FIELDS_ON(UILineLayout, UILayoutMono, FIELD_AS("padding", padding_), FIELD_AS("spacing", spacing_),
          FIELD_AS("fillMode", fillMode_), FIELD_AS("fitAcross", fitAcross_))
FIELDS_ON(UIHorizontalLayout, UILineLayout, FIELD_AS("direction", direction_))
FIELDS_ON(UIVerticalLayout, UILineLayout, FIELD_AS("direction", direction_))

void UILineLayout::RefreshLayoutInner(int, int) {
    // The requested range is ignored, since a place depends on the sizes of all elements before
    // it.
    const int count = ElementCount();
    if (count == 0) return;
    const auto along = axes[axis_], across = axes[1 - axis_];
    const bool upright = axis_ == 1, backwards = Backwards();
    const Vector2 before{padding_.x, padding_.z}, behind{padding_.y, padding_.w},
        room = OwnerRect().Size() - before - behind;
    Vector2 share = room;
    share.*along = (room.*along - spacing_ * float(count - 1)) / float(count);

    // The line begins at the left or upper edge, or at the opposite one.
    Vector2 anchor{0.5f, 0.5f};
    // Y grows upward, so a downward line begins at 1 and runs in the negative direction, as does
    // one from right to left. The other two begin at 0 and run in the positive direction.
    anchor.*along = backwards == upright ? 0 : 1;
    const float direction = anchor.*along == 0 ? 1 : -1;
    float offset = (backwards ? behind : before).*along;
    for (const auto& element : Cells()) {
        Vector2 size = share, position;
        if (fillMode_ == FillMode::FixedMode) size = element->OnGetElementSize(share);
        if (fitAcross_) size.*across = room.*across;
        position.*along = direction * (offset + size.*along / 2);
        element->OnLayoutElement(anchor, position, size);
        offset += size.*along + spacing_;
    }
    // Takes off the spacing added after the last element and adds the padding at the far end.
    end_ = offset - spacing_ + (backwards ? before : behind).*along;
    RefreshContentSize();
}

void UILineLayout::RefreshContentSize() {
    const float other = Of(OwnerRect().Size(), 1 - axis_);
    // Minimum and preferred size are both the length of the line, so either fit mode gives the
    // same result. Across the line the present size is reported.
    SetLayoutInputForAxis(end_, end_, -1, axis_);
    SetLayoutInputForAxis(other, other, -1, 1 - axis_);
    UILayoutMono::RefreshContentSize();
}
}   // namespace GameUI

/*
 * Two grids that change where UIGridLayout puts its cells, both by overriding PlaceCell.
 * UIOffsetGridLayout enlarges single cells and pushes the later ones along. UIDynamicLayout notes
 * the final places during a refresh, puts the cells far to the side, and moves them from
 * EveryFrame until they arrive.
 */
#include "core/unused/ui_grid_varieties.h"
#include "base/game_logging.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
void UIOffsetGridLayout::SetOffset(int index, const Vector2& offset) {
    if (index < 0) return;
    if (index >= int(offsets_.size())) offsets_.resize(std::size_t(index) + 1);
    offsets_[index] = offset;
}

Vector2 UIOffsetGridLayout::GetOffset(int index) const {
    return index >= 0 && index < int(offsets_.size()) ? offsets_[index] : Vector2();
}

Vector2 UIOffsetGridLayout::GetTotalOffset(int index) const {
    Vector2 total;
    for (int i = 0; i <= index && i < int(offsets_.size()); ++i) total += offsets_[i];
    return total;
}

float UIOffsetGridLayout::ExtraHeight() const {
    // In a grid with one column, the last cell's total is what the content grows by. An empty grid
    // asks for index -1 and gets 0.
    const bool oneColumn = constraint() == Constraint::FixedColumnCount && constraintCount() == 1;
    return oneColumn ? GetTotalOffset(ElementCount() - 1).y : 0;
}

void UIOffsetGridLayout::PlaceCell(int index, const Vector2& center, const Vector2& size) {
    const Vector2 offset = GetOffset(index);
    // The total already includes this cell's own offset, and half of it is taken back so that the
    // cell grows from its upper edge. With an offset of 40, a cell 100 high becomes 140 high and
    // its center moves by 20; the next cell moves by 40.
    UIGridLayout::PlaceCell(index, center + GetTotalOffset(index) - offset / 2, size + offset);
}

std::span<const EnumText> EnumTexts(UIDynamicLayout::UIDirection) {
    static constexpr EnumText texts[] = {
        {"LeftToRight", 0}, {"RightToLeft", 1}, {"BottomToTop", 2}, {"TopToBottom", 3}};
    return texts;
}
FIELDS_ON(UIDynamicLayout, UIGridLayout, FIELD_AS("direction", direction_))

namespace {
constexpr float slideDistance = 3000;
}

void UIDynamicLayout::Shift(float distance) {
    for (const DynamicLayoutElement& element : moving_)
        if (element.context)
            element.context->OnLayoutElement({0, 1}, element.originalPosition + Vector2{distance, 0},
                                             element.size);
}

void UIDynamicLayout::RefreshLayout(const Elements& list, int startIndex, int count) {
    // This must come before the base refresh, which fills moving_ again through PlaceCell.
    Shift(0);   // finishes those that are still moving
    moving_.clear();
    UIGridLayout::RefreshLayout(list, startIndex, count);
    if (moving_.empty()) GameLogging::Error("{0} has no rows to move", GetPath(Owner()));
}

void UIDynamicLayout::PlaceCell(int index, const Vector2& center, const Vector2& size) {
    speed_ = 650;
    delta_ = 0;
    // Shift passes this position straight to OnLayoutElement, where y points up, while center.y
    // grows downwards.
    moving_.push_back({Cells()[index], {center.x, -center.y}, size});
    UIGridLayout::PlaceCell(index, center + Vector2{slideDistance, 0}, size);
}

void UIDynamicLayout::EveryFrame() {
    if (moving_.empty()) return;
    // The last step can overshoot: the speeds 585, 520 and so on down to 100 add up to 3060 after
    // ten frames. The eleventh frame puts the cells exactly in place and ends the movement.
    if (delta_ >= slideDistance) {
        Shift(0);
        moving_.clear();
    } else {
        speed_ = std::max(speed_ - 65, 100.f);
        delta_ += speed_;
        if (direction_ == UIDirection::RightToLeft) Shift(slideDistance - delta_);
        if (direction_ == UIDirection::LeftToRight) Shift(delta_ - slideDistance);
    }
    // The list only has rows for visible cells, which have changed now.
    if (auto* const list = Owner().Get<UIList>()) list->SetViewPortDirty();
}
}   // namespace GameUI

#include "core/ui/lists/ui_circle_layout.h"
#include "base/game_logging.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(ClockDirection) {
    static constexpr EnumText texts[] = {{"Clockwise", 0}, {"AntiClock", 1}};
    return texts;
}
FIELDS_ON(UICircleLayout, UILayoutMono, FIELD_AS("radius", radius_), FIELD_AS("direction", direction_),
          FIELD_AS("fillMode", fillMode_), FIELD_AS("angleSpace", angleSpace_),
          FIELD_AS("startAngle", startAngle_), FIELD_AS("cellSize", cellSize_))
FIELDS_ON(UICustomLayout, UILayoutMono, FIELD_AS("elements", elements_), FIELD_AS("sizes", sizes_))

void UICircleLayout::RefreshLayoutInner(int startIndex, int count) {
    const Vector2 size{radius_ + cellSize_.x / 2, radius_ + cellSize_.y / 2};
    SetLayoutInputForAxis(size.x, size.x, -1, 0);
    SetLayoutInputForAxis(size.y, size.y, -1, 1);
    RefreshContentSize();
    if (ElementCount() < 1) return;
    float step = angleSpace_;
    if (fillMode_ == FillMode::AverageMode) {   // a different number of elements moves all of them
        startIndex = 0;
        count = ElementCount();
        step = 360 / float(count);
    }
    if (direction_ == ClockDirection::AntiClock) step = -step;
    for (int i = startIndex; i < startIndex + count; ++i)
        Cells()[i]->OnLayoutElement({0.5f, 0.5f},
                                    RotateDegree({radius_, 0}, -(startAngle_ + step * float(i))), cellSize_);
}

void UICustomLayout::RefreshLayoutInner(int startIndex, int count) {
    const int placeCount = int(elements_.size()) / 3;
    if (placeCount == 0) return GameLogging::Warn("{0} lists no positions", GetPath(Owner()));
    for (int i = startIndex; i < startIndex + count; ++i) {
        const Vector2* const element = &elements_[std::size_t(std::min(i, placeCount - 1)) * 3];
        const CustomElementProperty place{element[0], element[1], element[2]};
        Cells()[i]->OnLayoutElement(place.anchor, place.position, place.size);
    }
}

void UICustomLayout::RefreshContentSize() {
    const std::size_t count = std::min(sizes_.size(), std::size_t(ElementCount()));
    const Vector2 size = count ? sizes_[count - 1] : Vector2{-1, -1};
    SetLayoutInputForAxis(size.x, size.x, -1, 0);
    SetLayoutInputForAxis(size.y, size.y, -1, 1);
    UILayoutMono::RefreshContentSize();
}
}   // namespace GameUI

#pragma once
#include "core/ui/lists/ui_line_layouts.h"
#include "core/ui/ui_struct.h"

namespace GameUI {
enum class ClockDirection : int { Clockwise, AntiClock };
std::span<const EnumText> EnumTexts(ClockDirection);

// Places elements on a circle around the center of its rectangle, such as the options around a button.
class UICircleLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    float radius() const { return radius_; }
    void SetRadius(float radius) { SetProperty(radius_, radius); }
    ClockDirection clockDirection() const { return direction_; }
    FillMode fillMode() const { return fillMode_; }    // AverageMode: spread over the whole circle
    float angleSpace() const { return angleSpace_; }   // otherwise the angle between two elements, in degrees
    float startAngle() const { return startAngle_; }   // angle of the first element, clockwise from the right
    void SetStartAngle(float degrees) { SetProperty(startAngle_, degrees); }
    const Vector2& cellSize() const { return cellSize_; }
    void SetCellSize(const Vector2& size) { SetProperty(cellSize_, size); }

protected:
    void RefreshLayoutInner(int startIndex, int count) override;

private:
    float radius_ = 100;
    ClockDirection direction_ = ClockDirection::Clockwise;
    FillMode fillMode_ = FillMode::FixedMode;
    float angleSpace_ = 0, startAngle_ = 0;
    Vector2 cellSize_{100, 100};
};

// Places each element as listed in the layout file. Elements beyond the last entry share its place.
//
//     + UICustomLayout elements="0,1 60,-40 100,60; 0.5,1 0,-40 200,60" sizes=160,80;400,80
//
// An entry of `elements` is an anchor, the position relative to it, and the size. `sizes` are the sizes of
// the rectangle by the number of elements.
class UICustomLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    void RefreshContentSize() override;

protected:
    void RefreshLayoutInner(int startIndex, int count) override;

private:
    std::vector<Vector2> elements_;   // three vectors per element
    std::vector<Vector2> sizes_;
};
}   // namespace GameUI

#pragma once
#include "core/ui/lists/ui_line_layouts.h"
#include "core/ui/ui_struct.h"

namespace GameUI {
enum class ClockDirection : int { Clockwise, AntiClock };
std::span<const EnumText> EnumTexts(ClockDirection);

// Puts elements on a circle around the middle of its rectangle: the choices around a button.
class UICircleLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    float radius() const { return radius_; }
    void SetRadius(float radius) { SetProperty(radius_, radius); }
    ClockDirection clockDirection() const { return direction_; }
    FillMode fillMode() const { return fillMode_; }    // AverageMode: spread over the whole circle
    float angleSpace() const { return angleSpace_; }   // else from one to the next, in degrees
    float startAngle() const { return startAngle_; }   // of the first one, clockwise from the right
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

// Puts each element where its layout file says; those beyond the last place share that one.
//
//     + UICustomLayout elements="0,1 60,-40 100,60; 0.5,1 0,-40 200,60" sizes=160,80;400,80
//
// An element is its anchor, its position from there and its size; a size is that of the rectangle with so
// many elements in it.
class UICustomLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    void RefreshContentSize() override;

protected:
    void RefreshLayoutInner(int startIndex, int count) override;

private:
    std::vector<Vector2> lstElement_;   // three for each
    std::vector<Vector2> lstSize_;
};
}   // namespace GameUI

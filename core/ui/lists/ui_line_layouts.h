#pragma once
#include "core/ui/lists/ui_layout_mono.h"

namespace GameUI {
enum class HorizontalDirection : int { Left2Right, Right2Left };
enum class VerticalDirection : int { Top2Bottom, Bottom2Top };
enum class FillMode : int { FixedMode, AverageMode };   // elements keep their own size, or get equal shares
std::span<const EnumText> EnumTexts(HorizontalDirection);
std::span<const EnumText> EnumTexts(VerticalDirection);
std::span<const EnumText> EnumTexts(FillMode);

// Base class of the next two: places elements one after another, centered across the line.
class UILineLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    const Vector4& padding() const { return padding_; }   // left, right, top, bottom
    void SetPadding(const Vector4& padding) { SetProperty(padding_, padding); }
    float spacing() const { return spacing_; }
    void SetSpacing(float spacing) { SetProperty(spacing_, spacing); }
    FillMode FillModel() const { return fillMode_; }
    void RefreshContentSize() override;

protected:
    explicit UILineLayout(int axis) : axis_(axis) {}
    virtual bool Backwards() const = 0;   // to the left, or upward
    void RefreshLayoutInner(int startIndex, int count) override;

private:
    const int axis_;
    Vector4 padding_;
    float spacing_ = 0;
    FillMode fillMode_ = FillMode::FixedMode;
    bool fitAcross_ = false;
    float end_ = 0;   // length of the line, with its padding
};

// One row of heads, stars, buttons:
//
//     UILayoutMonoHelper Stars
//         + UIHorizontalLayout spacing=8 horizontalFit=PreferredSize
//         UIImage Star ...
class UIHorizontalLayout : public UILineLayout {
public:
    HAS_FIELDS;
    UIHorizontalLayout() : UILineLayout(0) {}
    HorizontalDirection Direction() const { return direction_; }
    void SetDirection(HorizontalDirection direction) { SetProperty(direction_, direction); }

protected:
    bool Backwards() const override { return direction_ == HorizontalDirection::Right2Left; }

private:
    HorizontalDirection direction_ = HorizontalDirection::Left2Right;
};

// One column of elements.
class UIVerticalLayout : public UILineLayout {
public:
    HAS_FIELDS;
    UIVerticalLayout() : UILineLayout(1) {}
    VerticalDirection Direction() const { return direction_; }
    void SetDirection(VerticalDirection direction) { SetProperty(direction_, direction); }

protected:
    bool Backwards() const override { return direction_ == VerticalDirection::Bottom2Top; }

private:
    VerticalDirection direction_ = VerticalDirection::Top2Bottom;
};
}   // namespace GameUI

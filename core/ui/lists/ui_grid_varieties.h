#pragma once
#include "core/ui/lists/ui_grid_layout.h"

namespace GameUI {
// A grid of which some cells are larger and push on all that follow: rows of a list with more in them than
// others have. An offset counts from the next refresh on.
class UIOffsetGridLayout : public UIGridLayout {
public:
    void SetOffset(int index, const Vector2& offset);
    Vector2 GetOffset(int index) const;
    Vector2 GetTotalOffset(int index) const;   // with all before it

protected:
    float ExtraHeight() const override;
    bool FitsCells() const override { return false; }
    void PlaceCell(int index, const Vector2& center, const Vector2& size) override;

private:
    std::vector<Vector2> offsets_;
};

// A grid whose cells slide into their places from the side.
class UIDynamicLayout : public UIGridLayout {
public:
    HAS_FIELDS;
    enum class UIDirection : int { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    void RefreshLayout(const Elements& list, int startIndex = 0, int count = -1) override;
    void EveryFrame() override;

protected:
    bool FitsCells() const override { return false; }
    void PlaceCell(int index, const Vector2& center, const Vector2& size) override;

private:
    struct DynamicLayoutElement {
        ListenerRef<IUILayoutElement> context;
        Vector2 originalPosition, size;
    };
    void Shift(float distance);   // all of them, from their places to the right

    UIDirection direction_ = UIDirection::LeftToRight;
    std::vector<DynamicLayoutElement> moving_;
    float speed_ = 0, delta_ = 0;   // units a frame, and so far
};
std::span<const EnumText> EnumTexts(UIDynamicLayout::UIDirection);
}   // namespace GameUI

#pragma once
#include "core/ui/lists/ui_grid_layout.h"

namespace GameUI {
// Not used yet: layouts have UIGridLayout.
// A grid in which single cells can be larger and move all that follow: for list rows with additional content.
// An offset takes effect with the next refresh.
class UIOffsetGridLayout : public UIGridLayout {
public:
    void SetOffset(int index, const Vector2& offset);
    Vector2 GetOffset(int index) const;
    Vector2 GetTotalOffset(int index) const;   // including those of all cells before it

protected:
    float ExtraHeight() const override;
    bool UsesFitModes() const override { return false; }
    void PlaceCell(int index, const Vector2& center, const Vector2& size) override;

private:
    std::vector<Vector2> offsets_;
};

// Not used yet: layouts have UIGridLayout.
// A grid whose cells slide into place from the side.
class UIDynamicLayout : public UIGridLayout {
public:
    HAS_FIELDS;
    enum class UIDirection : int { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    void RefreshLayout(const Elements& list, int startIndex = 0, int count = -1) override;
    void EveryFrame() override;

protected:
    bool UsesFitModes() const override { return false; }
    void PlaceCell(int index, const Vector2& center, const Vector2& size) override;

private:
    struct DynamicLayoutElement {
        ListenerRef<IUILayoutElement> context;
        Vector2 originalPosition, size;
    };

    void Shift(float distance);   // places all of them at this distance to the right of their final positions

    UIDirection direction_ = UIDirection::LeftToRight;
    std::vector<DynamicLayoutElement> moving_;
    float speed_ = 0, delta_ = 0;   // units per frame, and distance so far
};

std::span<const EnumText> EnumTexts(UIDynamicLayout::UIDirection);
}   // namespace GameUI

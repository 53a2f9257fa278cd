#pragma once
#include "core/ui/lists/ui_layout_mono.h"
#include "engine/text/text_generator.h"

namespace GameUI {
// Places elements in rows and columns of equal cells. Elements have their pivot in their middle.
class UIGridLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    enum class Corner : int { UpperLeft, UpperRight, LowerLeft, LowerRight };
    enum class Axis : int { Horizontal, Vertical };   // along which a line is filled before the next one
    enum class Constraint : int { Flexible, FixedColumnCount, FixedRowCount };
    // What makes the cells of a line fill it: their sizes, what is between them, or both.
    enum class FitCellMode : int { None, FitSize, FitSpace, BothSizeSpace };
    // Makes a line of `count` cells that has `extra` room fill that.
    static void FitCells(FitCellMode mode, float extra, int count, float& size, float& spacing);

    const Vector4& padding() const { return padding_; }   // left, right, top, bottom
    void SetPadding(const Vector4& padding) { SetProperty(padding_, padding); }
    TextAnchor childAlignment() const { return childAlignment_; }
    void SetChildAlignment(TextAnchor alignment) { SetProperty(childAlignment_, alignment); }
    Corner startCorner() const { return startCorner_; }
    Axis startAxis() const { return startAxis_; }
    const Vector2& cellSize() const { return cellSize_; }
    void SetCellSize(const Vector2& size) { SetProperty(cellSize_, size); }
    const Vector2& spacing() const { return spacing_; }
    void SetSpacing(const Vector2& spacing) { SetProperty(spacing_, spacing); }
    Constraint constraint() const { return constraint_; }
    int constraintCount() const { return constraintCount_; }

    FitCellMode HorizontalCellFit = FitCellMode::None, VerticalCellFit = FitCellMode::None;   // from the next
                                                                                              // refresh on

protected:
    virtual float ExtraHeight() const { return 0; }   // beyond that of its rows
    virtual bool FitsCells() const { return true; }   // as the two modes say
    // `center` is measured from the upper left corner.
    virtual void PlaceCell(int index, const Vector2& center, const Vector2& size);
    void RefreshLayoutInner(int startIndex, int count) override;

private:
    void CalculateLayoutInputHorizontal();
    void CalculateLayoutInputVertical();
    void SetCellsAlongAxis(int startIndex, int count);
    float GetStartOffset(int axis, float requiredSpaceWithoutPadding) const;
    int Fixed() const { return std::max(constraintCount_, 1); }   // a layout may say anything
    int Lines() const;                                            // of so many cells that all elements make
    int FittingInto(int axis) const;                              // cells, at least one
    float Need(int axis, int count) const;                        // of so many cells, with the padding

    Vector4 padding_;
    TextAnchor childAlignment_ = TextAnchor::UpperLeft;
    Corner startCorner_ = Corner::UpperLeft;
    Axis startAxis_ = Axis::Horizontal;
    Vector2 cellSize_{100, 100}, spacing_;
    Constraint constraint_ = Constraint::Flexible;
    int constraintCount_ = 2;
};
std::span<const EnumText> EnumTexts(UIGridLayout::Corner);
std::span<const EnumText> EnumTexts(UIGridLayout::Axis);
std::span<const EnumText> EnumTexts(UIGridLayout::Constraint);
std::span<const EnumText> EnumTexts(UIGridLayout::FitCellMode);
}   // namespace GameUI

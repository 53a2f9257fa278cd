#pragma once
#include "core/ui/lists/ui_layout_mono.h"
#include "engine/text/text_generator.h"

namespace GameUI {
// Places elements in rows and columns of equal cells. Elements must have their pivot at their center.
class UIGridLayout : public UILayoutMono {
public:
    HAS_FIELDS;
    enum class Corner : int { UpperLeft, UpperRight, LowerLeft, LowerRight };
    // The direction in which a line is filled before the next one.
    enum class Axis : int { Horizontal, Vertical };
    enum class Constraint : int { Flexible, FixedColumnCount, FixedRowCount };
    // What is changed so that the cells fill a line: their sizes, the space between them, or both.
    enum class FitCellMode : int { None, FitSize, FitSpace, BothSizeSpace };
    // Spreads the `extra` space of a line over its `count` cells.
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

    // Takes effect with the next refresh.
    FitCellMode HorizontalCellFit = FitCellMode::None, VerticalCellFit = FitCellMode::None;

protected:
    virtual float ExtraHeight() const { return 0; }      // in addition to that of its rows
    virtual bool UsesFitModes() const { return true; }   // whether to apply the two modes
    // `center` is measured from the upper left corner.
    virtual void PlaceCell(int index, const Vector2& center, const Vector2& size);
    void RefreshLayoutInner(int startIndex, int count) override;

private:
    void CalculateLayoutInputHorizontal();
    void CalculateLayoutInputVertical();
    void SetCellsAlongAxis(int startIndex, int count);
    float GetStartOffset(int axis, float requiredSpaceWithoutPadding) const;
    int FixedCount() const { return std::max(constraintCount_, 1); }   // layout files may contain any value
    int Lines() const;                              // number of lines that all elements need
    int MaxCells(int axis) const;                   // number of cells, at least one
    float SizeOfCells(int axis, int count) const;   // with the padding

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

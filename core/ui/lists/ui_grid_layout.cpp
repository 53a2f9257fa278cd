#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/lists/axes.h"
#include <cmath>

namespace GameUI {
#define NAMES(Enum, ...)                                                                                     \
    std::span<const EnumText> EnumTexts(UIGridLayout::Enum) {                                                \
        static constexpr EnumText texts[] = {__VA_ARGS__};                                                   \
        return texts;                                                                                        \
    }
NAMES(Corner, {"UpperLeft", 0}, {"UpperRight", 1}, {"LowerLeft", 2}, {"LowerRight", 3})
NAMES(Axis, {"Horizontal", 0}, {"Vertical", 1})
NAMES(Constraint, {"Flexible", 0}, {"FixedColumnCount", 1}, {"FixedRowCount", 2})
NAMES(FitCellMode, {"None", 0}, {"FitSize", 1}, {"FitSpace", 2}, {"BothSizeSpace", 3})
#undef NAMES

FIELDS_ON(UIGridLayout, UILayoutMono, FIELD_AS("padding", padding_),
          FIELD_AS("childAlignment", childAlignment_), FIELD_AS("startCorner", startCorner_),
          FIELD_AS("startAxis", startAxis_), FIELD_AS("cellSize", cellSize_), FIELD_AS("spacing", spacing_),
          FIELD_AS("constraint", constraint_), FIELD_AS("constraintCount", constraintCount_),
          FIELD_AS("horizontalCellFit", HorizontalCellFit), FIELD_AS("verticalCellFit", VerticalCellFit))

namespace {
// Ignores rounding errors, which would otherwise add a line.
int RoundUp(float count) { return int(std::ceil(count - 0.001f)); }

float Padding(const Vector4& padding, int axis) {
    return axis == 0 ? padding.x + padding.y : padding.z + padding.w;
}
}   // namespace

int UIGridLayout::Lines() const { return RoundUp(float(ElementCount()) / float(FixedCount())); }

int UIGridLayout::MaxCells(int axis) const {
    const float cell = Of(cellSize_, axis) + Of(spacing_, axis);
    if (cell <= 0) return std::numeric_limits<int>::max();
    const float room = Of(OwnerRect().Size(), axis) - Padding(padding_, axis) + Of(spacing_, axis) + 0.001f;
    return std::max(1, int(std::floor(room / cell)));
}

float UIGridLayout::SizeOfCells(int axis, int count) const {
    return Padding(padding_, axis) + (Of(cellSize_, axis) + Of(spacing_, axis)) * float(count) -
           Of(spacing_, axis);
}

void UIGridLayout::RefreshLayoutInner(int startIndex, int count) {
    CalculateLayoutInputHorizontal();
    HandleSelfFittingAlongAxis(0);
    CalculateLayoutInputVertical();   // for the width that it has now
    HandleSelfFittingAlongAxis(1);
    SetCellsAlongAxis(startIndex, count);
}

void UIGridLayout::CalculateLayoutInputHorizontal() {
    int minCount = 1, preferredCount = int(std::ceil(std::sqrt(float(ElementCount()))));
    if (constraint_ == Constraint::FixedColumnCount)
        minCount = preferredCount = FixedCount();
    else if (constraint_ == Constraint::FixedRowCount)
        minCount = preferredCount = Lines();
    SetLayoutInputForAxis(SizeOfCells(0, minCount), SizeOfCells(0, preferredCount), -1, 0);
}

void UIGridLayout::CalculateLayoutInputVertical() {
    int rows = 0;
    if (constraint_ == Constraint::FixedRowCount)
        rows = FixedCount();
    else if (constraint_ == Constraint::FixedColumnCount)
        rows = Lines();
    else
        rows = int(std::ceil(float(ElementCount()) / float(MaxCells(0))));
    const float height = SizeOfCells(1, rows) + ExtraHeight();
    SetLayoutInputForAxis(height, height, -1, 1);
}

float UIGridLayout::GetStartOffset(int axis, float requiredSpaceWithoutPadding) const {
    const float surplus =
        Of(OwnerRect().Size(), axis) - requiredSpaceWithoutPadding - Padding(padding_, axis);
    const int alignment = int(childAlignment_);
    const float factor = float(axis == 0 ? alignment % 3 : alignment / 3) * 0.5f;
    return (axis == 0 ? padding_.x : padding_.z) + surplus * factor;
}

void UIGridLayout::FitCells(FitCellMode mode, float extra, int count, float& size, float& spacing) {
    const int gaps = count - 1;
    switch (mode) {
    case FitCellMode::None: return;
    case FitCellMode::FitSize: size += extra / float(count); return;
    case FitCellMode::FitSpace:
        if (gaps > 0) spacing += extra / float(gaps);   // a single cell has no gap beside it
        return;
    case FitCellMode::BothSizeSpace:
        size += extra / float(count + gaps);
        spacing += extra / float(count + gaps);
    }
}

void UIGridLayout::SetCellsAlongAxis(int startIndex, int count) {
    const int n = ElementCount();
    if (n < 1) return;
    startIndex = std::min(startIndex, n - 1);
    count = std::min(count, n - startIndex);
    int x = 0, y = 0;
    if (constraint_ == Constraint::FixedRowCount) {
        y = FixedCount();
        x = Lines();
    } else if (constraint_ == Constraint::FixedColumnCount) {
        x = FixedCount();
        y = Lines();
    } else {
        x = MaxCells(0);
        y = MaxCells(1);
    }
    const bool horizontal = startAxis_ == Axis::Horizontal;
    const int perLine = horizontal ? x : y;
    const int lines = (n - 1) / perLine + 1;
    const int columns = std::clamp(x, 1, horizontal ? n : lines),
              rows = std::clamp(y, 1, horizontal ? lines : n);

    Vector2 cell = cellSize_, gap = spacing_;
    const auto extra = [&](int axis, int cells) {
        return Of(OwnerRect().Size(), axis) - Padding(padding_, axis) - Of(cellSize_, axis) * float(cells) -
               Of(spacing_, axis) * float(cells - 1);
    };
    if (UsesFitModes()) {
        FitCells(HorizontalCellFit, extra(0, x), x, cell.x, gap.x);
        FitCells(VerticalCellFit, extra(1, y), y, cell.y, gap.y);
    }
    const Vector2 offset{GetStartOffset(0, cell.x * float(columns) + gap.x * float(columns - 1)),
                         GetStartOffset(1, cell.y * float(rows) + gap.y * float(rows - 1))};
    for (int i = startIndex; i < startIndex + count; ++i) {
        int column = horizontal ? i % perLine : i / perLine, row = horizontal ? i / perLine : i % perLine;
        if (startCorner_ == Corner::UpperRight || startCorner_ == Corner::LowerRight)
            column = columns - 1 - column;
        if (startCorner_ == Corner::LowerLeft || startCorner_ == Corner::LowerRight) row = rows - 1 - row;
        PlaceCell(i,
                  {offset.x + (cell.x + gap.x) * float(column) + cell.x / 2,
                   offset.y + (cell.y + gap.y) * float(row) + cell.y / 2},
                  cell);
    }
}

void UIGridLayout::PlaceCell(int index, const Vector2& center, const Vector2& size) {
    if (const auto& element = Cells()[index]) element->OnLayoutElement({0, 1}, {center.x, -center.y}, size);
}
}   // namespace GameUI

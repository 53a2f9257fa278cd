/*
 * Derives a growth factor from a rectangle's current size and its stored design size.
 */
#include "core/ui/effects/ui_rect_stretch_scale.h"
#include "engine/rect_object.h"

namespace GameUI {
FIELDS(UIRectStretchScale, FIELD_AS("scale", scale_), FIELD_AS("defaultSize", defaultSize_))

void UIRectStretchScale::SetDefaultSize() {
    const Rect area = OwnerRect().Area();
    defaultSize_ = {area.w, area.h};
    CalcScaleSize();
}

void UIRectStretchScale::CalcScaleSize() {
    const RectObject& rect = OwnerRect();
    const Vector2 &from = rect.AnchorMin(), &to = rect.AnchorMax();
    scale_ = 1;
    // Height takes precedence if both axes are stretched: 1200 against a design of 1000 gives 1.2.
    // A design size of 0 is skipped to avoid dividing by it.
    if (from.y == 0 && to.y == 1 && defaultSize_.y > 0)
        scale_ = rect.Area().h / defaultSize_.y;
    else if (from.x == 0 && to.x == 1 && defaultSize_.x > 0)
        scale_ = rect.Area().w / defaultSize_.x;
}
}   // namespace GameUI

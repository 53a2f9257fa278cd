/*
 * Sizes and places the handle of a scroll bar from two numbers that its view sends: the visible
 * share, through ReSizeHandle, and the scrolled share, through ScrollToValue.
 */
#include "core/ui/lists/ui_scroll_bar.h"

namespace GameUI {
FIELDS_ON(UIScrollBar, UIComponent, FIELD_AS("content", content_), FIELD_AS("horizontal", HorizontalScroll),
          FIELD_AS("vertical", VerticalScroll))

void UIScrollBar::SetSize(float size) {
    size_ = size;
    ReSizeHandle(size);
}

void UIScrollBar::ReSizeHandle(float scale) {
    scale = std::clamp(scale, 0.f, 1.f);
    SetActive(scale != 0);
    if (!content_) return;
    const Vector2 room = rectTransform().Size();
    if (HorizontalScroll) content_->SetSize(0, scale * room.x);
    if (VerticalScroll) content_->SetSize(1, scale * room.y);
    Place();
}

void UIScrollBar::ScrollToValue(const Vector2& value) {
    value_ = {std::clamp(value.x, 0.f, 1.f), std::clamp(value.y, 0.f, 1.f)};
    Place();
}

// The handle only travels the room that it leaves free: a bar of 100 with a handle of 40 has 60,
// so value 0.5 puts it at -30, as y points upward.
void UIScrollBar::Place() {
    if (!content_) return;
    const Vector2 room = rectTransform().Size() - content_->Size();
    Vector2 place = content_->AnchoredPosition();
    if (HorizontalScroll) place.x = value_.x * room.x;
    if (VerticalScroll) place.y = -value_.y * room.y;
    content_->SetAnchoredPosition(place);
}

void UIScrollBar::WhenResized() {
    UIComponent::WhenResized();
    Place();
}
}   // namespace GameUI

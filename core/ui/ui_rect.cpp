/*
 * Binds a control to its rectangle and moves it among its siblings.
 */
#include "core/ui/ui_rect.h"
#include "core/ui/ui_component.h"

namespace GameUI {
UIRect::UIRect(UIComponent& component) : rect_(&component.rectTransform()), component_(&component) {}

void UIRect::SetSiblingIndex(int index) {
    // Negative indexes become 0. The component is told after the move, when the new order holds.
    rect_->SetSiblingIndex(std::max(index, 0));
    component_->OnSiblingChanged();
}
}   // namespace GameUI

/*
 * Gives a control its hot area, adding one where the object has none, and keeps the area's
 * interactable flag equal to the control's.
 */
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
FIELDS_ON(UIInteractableComponent, UIComponent, FIELD_AS("interactable", interactable_))

void UIInteractableComponent::AddMissing() {
    UIComponent::AddMissing();
    if (!Owner().Get<UIHotArea>()) Owner().Add<UIHotArea>();
}

void UIInteractableComponent::OnInit() {
    UIComponent::OnInit();
    hotArea_ = GetTool<UIHotArea>();
    if (hotArea_) hotArea_->SetInteractable(interactable_);
}

void UIInteractableComponent::SetInteractable(bool interactable) {
    // Setting the same value again must not call OnInteractable, which runs after both flags have
    // changed.
    if (interactable == interactable_) return;
    interactable_ = interactable;
    if (hotArea_) hotArea_->SetInteractable(interactable);
    OnInteractable();
}
}   // namespace GameUI

/*
 * Moves the control between its first parent and its screen's root panel. popup_ is the wanted
 * state and poppedUp_ the actual one, so OnSetPopup can be called repeatedly and moves nothing
 * unless they differ.
 */
#include "core/unused/ui_popup.h"
#include "core/ui/touch/ui_hot_area_group.h"

namespace GameUI {
FIELDS(UIPopup, FIELD_AS("popup", popup_))

void UIPopup::OnStart() {
    UIToolComponent::OnStart();
    if (const auto panel = UIHotAreaGroupHelper::FindRootPanel(Owner())) panelRoot_ = panel->Trans();
    oldParent_ = Owner().Parent();
    OnSetPopup();
}

void UIPopup::OnSetPopup() {
    const Weak<SceneObject>& parent = popup_ ? panelRoot_ : oldParent_;
    if (popup_ == poppedUp_ || !parent) return;
    poppedUp_ = popup_;
    MoveTo(*parent);
}

void UIPopup::MoveTo(SceneObject& parent) {
    RectObject& rect = OwnerRect();
    // Size and position are read before the parent changes, as both can depend on it.
    const Vector2 size = rect.Size();
    const Vector3 place = rect.WorldPosition();
    rect.SetParent(&parent);
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});   // it no longer stretches with its parent
    rect.SetSizeDelta(size);
    rect.SetWorldPosition(place);
    if (poppedUp_) rect.SetSiblingIndex(parent.ChildCount());
}

void UIPopup::OnDispose() {
    UIToolComponent::OnDispose();
    // The control is now a child of the panel, so it wouldn't be destroyed along with its old
    // parent.
    if (poppedUp_) Owner().Destroy();
}
}   // namespace GameUI

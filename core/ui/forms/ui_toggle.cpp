/*
 * Lets a finger choose one option of a group. A toggle joins its group in OnInit and leaves it in
 * OnDispose; a touch on it, or a finger sliding onto it, passes through the group, which blurs the
 * others, focuses the chosen one and then calls its listeners. The images follow the selected
 * flag, and are updated only when Focus or Blur really changes it.
 */
#include "core/ui/forms/ui_toggle.h"
#include "core/sound/wwise_controller.h"

namespace GameUI {
FIELDS_ON(UIToggle, UIInteractableComponent, FIELD_AS("sound", sound_), FIELD_AS("selectImg", selectImg_),
          FIELD_AS("normalImg", normalImg_), FIELD_AS("toggleGroup", toggleGroup_),
          FIELD_AS("collider", collider_), FIELD_AS("key", Key), FIELD_AS("value", Value))

void UIToggle::OnInit() {
    UIInteractableComponent::OnInit();
    if (toggleGroup_) toggleGroup_->RegisterToggle(*this);
    Show();
}

void UIToggle::OnDispose() {
    UIInteractableComponent::OnDispose();
    if (toggleGroup_) toggleGroup_->UnRegisterToggle(*this);
}

void UIToggle::Show() {
    if (selectImg_) selectImg_->SetActive(selected_);
    if (normalImg_) normalImg_->SetActive(!selected_);
}

void UIToggle::Focus() {
    if (!std::exchange(selected_, true)) Show();
}

void UIToggle::Blur() {
    if (std::exchange(selected_, false)) Show();
}

bool UIToggle::OnUIDragIn(GestureDragIn& drag) {
    return drag.Phase == GestureDragInPhase::DragIn && OnUITouchDown(*drag.Gesture);
}

bool UIToggle::OnUITouchDown(const Gesture&) {
    // Touching the selected toggle again is accepted, but repeats neither the callback nor the
    // sound.
    if (selected_) return true;
    if (const Ref<UIToggleGroup> group = toggleGroup_.get()) group->OnSelect(*this);
    if (!sound_.empty()) WwiseHelper::PostUISoundEvent(sound_);
    return true;
}

bool UIToggle::IsInZone(const Vector2& screenPoint, const Camera* camera) const {
    if (collider_.empty()) return true;
    const auto point = ScreenPointToLocal(rectTransform(), screenPoint, camera);
    bool inside = false;   // flips at each side to the right of the point
    // Without a local point the loop doesn't run, and the toggle isn't hit.
    for (std::size_t i = 0, last = collider_.size() - 1; point && i < collider_.size(); last = i++) {
        const Vector2 &a = collider_[i], &b = collider_[last];
        // A level side never passes the first test, so the division can't be by zero.
        if ((a.y > point->y) != (b.y > point->y) &&
            point->x < (b.x - a.x) * (point->y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
    }
    return inside;
}

void UIToggleGroup::UnRegisterToggle(UIToggle& toggle) {
    std::erase_if(toggleCache_, [&](const Ref<UIToggle>& t) { return t.get() == &toggle; });
}

void UIToggleGroup::OnSelect(UIToggle& toggle) {
    // Keeps the toggle alive until the callback returns, even if a listener removes it from the
    // group.
    const Ref<UIToggle> chosen = &toggle;
    for (const Ref<UIToggle>& other : toggleCache_)
        if (other != chosen) other->Blur();
    chosen->Focus();
    SelectCallBack(*chosen);
}

void UIToggleGroup::Select(std::string_view key) {
    // Toggles without a key are blurred too, so an empty key clears the whole group.
    for (const Ref<UIToggle>& toggle : toggleCache_)
        if (toggle->Key.empty() || toggle->Key != key)
            toggle->Blur();
        else
            toggle->Focus();
}
}   // namespace GameUI

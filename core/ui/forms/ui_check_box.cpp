/*
 * Keeps an on/off value and shows it by swapping two parts and dimming others. A touch or a submit
 * goes through InternalToggle to SetIsOn, which sets this box with its callback and sound, then
 * brings its followers in line.
 */
#include "core/ui/forms/ui_check_box.h"
#include "core/sound/wwise_controller.h"

namespace GameUI {
FIELDS_ON(UICheckBox, UIInteractableComponent, FIELD_AS("styleNormal", styleNormal_),
          FIELD_AS("styleSelected", styleSelected_), FIELD_AS("isOn", isOn_), FIELD_AS("sound", sound_),
          FIELD_AS("display", display_), FIELD_AS("boxes", followers_))

void UICheckBox::ShowValue() {
    if (styleSelected_) styleSelected_->SetActive(isOn_);
    if (styleNormal_) styleNormal_->SetActive(!isOn_);
    for (const Weak<UIGraphic>& graphic : display_)
        if (graphic) graphic->SetColor(isOn_ ? Color{} : Color{0.5f, 0.5f, 0.5f, 1});
}

void UICheckBox::Set(bool value, bool sendCallback) {
    if (value == isOn_) return;
    isOn_ = value;
    if (sendCallback) onValueChanged(*this, value);
    // Comes after the callback and reads isOn_, so the display is right even if a listener has set
    // the box again.
    ShowValue();
    if (!sound_.empty()) WwiseHelper::PostUISoundEvent(sound_);
}

void UICheckBox::SetIsOn(bool value) {
    Set(value, true);
    for (std::size_t i = 0; i < followers_.size(); ++i) {
        UICheckBox* const box = followers_[i].get();
        if (!box || box->isOn_ == value) continue;
        // Bypasses Set, so a follower plays no sound and passes nothing on to its own followers.
        box->isOn_ = value;
        box->ShowValue();
    }
}

void UICheckBox::InternalToggle() {
    if (Active() && Interactable()) SetIsOn(!isOn_);
}

bool UICheckBox::OnUITouchDown(const Gesture&) {
    if (!Visiable()) return false;
    InternalToggle();
    // A visible box takes the touch even when it can't be changed.
    return true;
}

void UICheckBox::OnShow() {
    UIInteractableComponent::OnShow();
    ShowValue();
}
}   // namespace GameUI

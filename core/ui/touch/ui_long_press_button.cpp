/*
 * Turns a touch into two events, one when the hold has lasted long enough and one when it ends.
 * Touching down restarts the count and enters Pressed; OnUpdate adds up the frame times and moves
 * on to Highlighted, so onLongPress comes once per hold. Lifting or dragging off then raises
 * onRelease, which a shorter hold doesn't.
 */
#include "core/ui/touch/ui_long_press_button.h"
#include "core/sound/wwise_controller.h"

namespace GameUI {
FIELDS_ON(UILongPressButton, UIPressComponent, FIELD_AS("timeInterval", timeInterval_))

void UILongPressButton::Become(SelectionState state) {
    SetCurrentSelectionState(state);
    ShowState();
}

void UILongPressButton::Release() {
    if (CurrentState() == SelectionState::Highlighted) onRelease(*this);
    Become(SelectionState::Normal);
}

bool UILongPressButton::OnUITouchDown(const Gesture&) {
    if (!Visiable() || !Interactable()) return false;
    pressedTime_ = 0;
    Become(SelectionState::Pressed);
    return true;
}

bool UILongPressButton::OnUITouchUp(const Gesture&) {
    if (!Visiable() || !Interactable()) return false;
    if (CurrentState() != SelectionState::Normal) Release();
    return true;
}

bool UILongPressButton::OnUIDrag(const Gesture& gesture) {
    // Leaving the hot area ends the hold; the later lift finds Normal and raises nothing more.
    if (!HotArea() || !HotArea()->IsPressedBy(gesture)) Release();
    return true;
}

void UILongPressButton::OnUpdate(float elapse) {
    UIPressComponent::OnUpdate(elapse);
    if (CurrentState() != SelectionState::Pressed) return;
    pressedTime_ += elapse;
    if (pressedTime_ <= timeInterval_) return;
    onLongPress(*this);
    WwiseHelper::PostUISoundEvent(sound_);
    TellGuide();
    Become(SelectionState::Highlighted);
}
}   // namespace GameUI

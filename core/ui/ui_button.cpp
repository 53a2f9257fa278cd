/*
 * Turns touches into clicks, sounds and a state that others can watch. Touching down enters
 * Pressed, dragging switches between Pressed and Normal as the finger leaves and returns, and
 * lifting clicks only if the state isn't Normal by then. After a click, a timer may make the
 * button refuse touches until it runs out or the button is hidden.
 */
#include "core/ui/ui_button.h"
#include "core/sound/wwise_controller.h"

namespace GameUI {
FIELDS_ON(UIButton, UIPressComponent, FIELD_AS("interval", interval_), FIELD_AS("soundMask", soundMask_),
          FIELD_AS("display", display_))

void UIButton::SetCurrentSelectionState(SelectionState state) {
    UIPressComponent::SetCurrentSelectionState(state);
    selectionState.SetValue(state);
    for (const Weak<UIGraphic>& graphic : display_)
        if (graphic)
            graphic->SetColor(state == SelectionState::Pressed ? Color{} : Color{0.5f, 0.5f, 0.5f, 1});
}

void UIButton::Post(UIButtonSoundMask mask, std::string_view ending) {
    if (!sound_.empty() && soundMask_ & mask) WwiseHelper::PostUISoundEvent(sound_ + std::string(ending));
}

void UIButton::Become(SelectionState state) {
    SetCurrentSelectionState(state);
    ShowState();
}

bool UIButton::OnUITouchDown(const Gesture&) {
    if (Refuses()) return false;
    held_ = true;
    Become(SelectionState::Pressed);
    Post(PRESS, "_press");
    return true;
}

bool UIButton::OnUITouchUp(const Gesture&) {
    held_ = false;
    // Read before Become resets it. The reset also comes before onClick, so listeners already see
    // Normal.
    const bool pressed = CurrentState() != SelectionState::Normal;
    if (pressed) Become(SelectionState::Normal);   // even if it was disabled in the meantime
    if (Refuses()) return false;
    if (!pressed) return true;
    onClick(*this);
    Post(CLICK, "");
    TellGuide();
    // A listener may have hidden the button; OnHide has then run already and wouldn't clear a
    // timer started now.
    if (interval_ > 0 && Visiable())
        intervalTimer_ = Timer().AddTimer(interval_, bind<&UIButton::OnInterval>(this));
    return true;
}

bool UIButton::OnUIDrag(const Gesture& gesture) {
    const bool pressed = held_ && HotArea() && HotArea()->IsPressedBy(gesture);
    // Only a change goes on, so the cancel sound isn't repeated with every move outside.
    if (pressed == (CurrentState() != SelectionState::Normal)) return true;
    Become(pressed ? SelectionState::Pressed : SelectionState::Normal);
    if (!pressed) Post(CANCEL, "_cancel");
    return true;
}

void UIButton::OnInterval() { intervalTimer_ = nullptr; }

void UIButton::OnShow() {
    UIPressComponent::OnShow();
    ShowState();
    // Applies the same state again, so that display_ and selectionState match it too.
    SetCurrentSelectionState(CurrentState());
}

void UIButton::OnHide() {
    if (const Ref<ITimer> timer = std::exchange(intervalTimer_, nullptr)) timer->Clear();
    UIPressComponent::OnHide();
}
}   // namespace GameUI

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
            graphic.get()->SetColor(state == SelectionState::Pressed ? Color{} : Color{0.5f, 0.5f, 0.5f, 1});
}
void UIButton::Post(UIButtonSoundMask which, std::string_view ending) {
    if (!sound_.empty() && soundMask_ & which) WwiseHelper::PostUISoundEvent(sound_ + std::string(ending));
}

bool UIButton::OnUITouchDown(const Gesture&) {
    if (Refuses()) return false;
    SetCurrentSelectionState(SelectionState::Pressed);
    ShowState();
    Post(PRESS, "_press");
    return true;
}
bool UIButton::OnUITouchUp(const Gesture&) {
    if (Refuses()) return false;
    if (CurrentState() == SelectionState::Normal) return true;
    SetCurrentSelectionState(SelectionState::Normal);
    ShowState();
    onClick(*this);
    Post(CLICK, "");
    TellGuide();
    if (interval_ > 0 && Visiable())
        intervalTimer_ = Timer().AddTimer(interval_, bind<&UIButton::OnInterval>(this));
    return true;
}
bool UIButton::OnUIDrag(const Gesture&) {
    if (CurrentState() == SelectionState::Normal) return true;
    SetCurrentSelectionState(SelectionState::Normal);
    ShowState();
    Post(CANCEL, "_cancel");
    return true;
}
void UIButton::OnInterval(int) { intervalTimer_ = nullptr; }

void UIButton::OnShow() {
    UIPressComponent::OnShow();
    ShowState();
    SetCurrentSelectionState(CurrentState());
}
void UIButton::OnHide() {
    if (const Ref<ITimer> timer = std::exchange(intervalTimer_, nullptr)) timer->Clear();
    UIPressComponent::OnHide();
}
}   // namespace GameUI

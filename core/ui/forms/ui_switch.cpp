/*
 * Slides a knob within a view port and turns its place into one of several states. Touches and
 * calls only set a target from 0 to 1 and a scroll state; OnUpdate of the bar then moves the knob,
 * and once it has come to rest reports each state as on or off to the switch. The switch tells its
 * listeners and shows the matching components. Without its switch the bar doesn't move the knob,
 * so UISwitch::OnInit connects the two.
 */
#include "core/ui/forms/ui_switch.h"
#include "base/game_logging.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_root.h"

namespace GameUI {
FIELDS_ON(UISwitchBar, UIInteractableComponent, FIELD_AS("content", content_),
          FIELD_AS("viewPort", viewPort_), FIELD_AS("vertical", vertical_), FIELD_AS("named", named_))
FIELDS_ON(UISwitch, UIInteractableComponent, FIELD_AS("switchCount", switchCount_),
          FIELD_AS("switchBar", switchBar_), FIELD_AS("downSound", downSoundEvent_),
          FIELD_AS("upSound", upSoundEvent_), FIELD_AS("selected", stateListSelected_),
          FIELD_AS("unselected", stateListUnSelected_))

void UISwitch::OnInit() {
    UIInteractableComponent::OnInit();
    if (switchBar_) switchBar_->SetBtnSwitch(this);
}

int UISwitch::SwitchState() const { return switchBar_ ? switchBar_->StateIndex() : 0; }

void UISwitch::SetState(int index) {
    if (switchBar_) switchBar_->ScrollToIndex(index);
}

void UISwitch::ChangeStateToIndex(int index) {
    const auto show = [&](const std::vector<Weak<UIComponent>>& list, bool selected) {
        // With index 1 of three, the selected list shows only its second component and the
        // unselected list its first and third.
        for (std::size_t i = 0; i < list.size() && int(i) < switchCount_; ++i)
            if (list[i]) list[i]->SetActive((int(i) == index) == selected);
    };
    show(stateListSelected_, true);
    show(stateListUnSelected_, false);
}

void UISwitch::OnStateSelected(int index, bool isOn) {
    onSelected(index, isOn);
    if (isOn) ChangeStateToIndex(index);
}

void UISwitch::PlayDownSound() const { WwiseController::Instance().PostUIEvent(downSoundEvent_); }
void UISwitch::PlayUpSound() const { WwiseController::Instance().PostUIEvent(upSoundEvent_); }

void UISwitchBar::OnInit() {
    UIInteractableComponent::OnInit();
    if (content_ && viewPort_)
        scrollToTarget_ = ScrollValue();
    else
        GameLogging::Warn("{0}: a switch needs content and viewPort", GetPath(Owner()));
}

float UISwitchBar::Travel() const {
    // The way the knob can go: a view port of 200 and a knob of 80 leave 120.
    const Vector2 room = viewPort_->Size() - content_->Size();
    return vertical_ ? room.y : room.x;
}

float UISwitchBar::KnobPlace() const {
    const Vector2& place = content_->AnchoredPosition();
    // A vertical knob starts at the top and y grows upwards, so its place is the negated y.
    return vertical_ ? -place.y : place.x;
}

float UISwitchBar::CalcValue(float delta) const {
    // The small addition avoids a division by zero when the knob fills the view port.
    return std::clamp((KnobPlace() + delta) / (Travel() + 0.001f), 0.f, 1.f);
}

float UISwitchBar::CalcDownValue(const Vector2& screenPoint) const {
    const auto point = ScreenPointToLocal(rectTransform(), screenPoint, UIRoot::Instance().Camera());
    if (!point) return scrollToTarget_;
    const Rect area = rectTransform().Area();
    const float value = vertical_ ? (area.Top() - point->y) / area.h : (point->x - area.x) / area.w;
    return std::clamp(value, 0.f, 1.f);
}

int UISwitchBar::CalcEndState() {
    const int count = switchButton_ ? switchButton_->SwitchCount() : 0;
    // States lie evenly from 0 to 1, and each reaches 1 / count to both sides. With more than two
    // these ranges overlap and the lower index wins: of three at 0, 0.5 and 1, a value of 0.3
    // gives state 0. A match also moves the target onto the state's place.
    const float value = isScrolling_ ? ScrollValue() : scrollToTarget_, half = 1 / float(std::max(count, 1));
    for (int i = 0; i < count; ++i)
        if (const float place = count > 1 ? float(i) / float(count - 1) : 0;
            value >= place - half && value < place + half) {
            scrollToTarget_ = place;
            return i;
        }
    return stateIndex_;
}

void UISwitchBar::SetScrollState(ScrollState state) {
    // Done only on entering Stopping, and before isScrolling_ changes, because CalcEndState uses
    // it to choose between the knob's place and the target.
    if (state == ScrollState::Stopping && state_ != state) stateIndex_ = CalcEndState();
    state_ = state;
    isScrolling_ = state == ScrollState::Scroll;
}

void UISwitchBar::ScrollToValue(float value) {
    scrollToTarget_ = value;
    state_ = ScrollState::Scroll;
}

void UISwitchBar::MoveKnob(float delta) {
    const float to = std::round(std::clamp(KnobPlace() + delta, 0.f, std::max(Travel(), 0.f)) * 1000) / 1000;
    RectObject& knob = *content_;
    const Vector2& place = knob.AnchoredPosition();
    knob.SetAnchoredPosition(vertical_ ? Vector2{place.x, -to} : Vector2{to, place.y});
}

void UISwitchBar::ScrollToIndex(int index) {
    const int last = switchButton_ ? switchButton_->SwitchCount() - 1 : 0;
    if (!content_ || !viewPort_ || last < 1) return;
    // CalcValue adds the knob's place, so it is subtracted here. Index 1 of three with a travel of
    // 120 aims at 60, a target of about 0.5; an index out of range ends at the nearer end.
    ScrollToValue(CalcValue(Travel() * float(index) / float(last) - KnobPlace()));
}

void UISwitchBar::SetToIndex(int index) {
    ScrollToIndex(index);
    // Makes OnUpdate report the state to the listeners, which ScrollToIndex alone doesn't do.
    SetScrollState(ScrollState::Stopping);
}

void UISwitchBar::OnUpdate(float) {
    const Ref<UISwitch> button = switchButton_.get();
    if (!content_ || !viewPort_ || !button) return;
    const float value = ScrollValue(), way = scrollToTarget_ - value;
    switch (state_) {
    case ScrollState::Idle:
        isScrolling_ = false;
        scrollToTarget_ = value;
        return;
    case ScrollState::Scroll:
        isScrolling_ = true;
        // This is the whole remaining way, so the knob arrives within one frame.
        MoveKnob(way * Travel());
        return button->ChangeStateToIndex(CalcEndState());
    case ScrollState::Stopping:
        if (std::abs(way) >= 0.01f) return MoveKnob(way * Travel());
        // Set before the listeners run, so that one of them can start another scroll without
        // having it cancelled here.
        SetScrollState(ScrollState::Idle);
        for (int i = 0; i < button->SwitchCount(); ++i) button->OnStateSelected(i, i == stateIndex_);
    }
}

bool UISwitchBar::OnUITouchDown(const Gesture& gesture) {
    if (switchButton_) switchButton_->PlayDownSound();
    if (state_ == ScrollState::Scroll) SetScrollState(ScrollState::Idle);   // it wasn't moved by this finger
    touchDown_ = gesture.position;
    return true;
}

bool UISwitchBar::OnUIDrag(const Gesture& gesture) {
    if (!content_ || !viewPort_) return true;
    const Vector2 move = gesture.move / UIRoot::Instance().Scale();
    // The value grows downwards on a vertical bar, against y, hence the minus.
    ScrollToValue(CalcValue(vertical_ ? -move.y : move.x));
    return true;
}

bool UISwitchBar::OnUITouchUp(const Gesture&) {
    if (!content_ || !viewPort_) return true;
    if (switchButton_) switchButton_->PlayUpSound();
    const bool isToggle = !named_ && switchButton_ && switchButton_->SwitchCount() == 2;
    // Without a scroll it was a tap. It flips an unnamed switch of two states wherever it lands,
    // so a knob at 0.2 goes to 1; otherwise the knob goes to where the touch began. After a scroll
    // the knob's own place decides.
    if (!isScrolling_) scrollToTarget_ = isToggle ? float(ScrollValue() < 0.5f) : CalcDownValue(touchDown_);
    SetScrollState(ScrollState::Stopping);
    return true;
}
}   // namespace GameUI

/*
 * Moves a content inside its view and keeps value_, the scrolled share of each axis, in step with
 * where the content really lies. Dragging, the wheel and ScrollToValue only set a target and a
 * state, which Step carries out in the next OnUpdate; SetToValueImmediately moves the content at
 * once. An update measures first, then reacts to new sizes, then moves the content for a pending
 * SetToValue or in Step, and after Step lets FollowBottom decide. hidden_ and track_ are current
 * only after CalcValue, so Turn and SetToValueImmediately, which can run between updates, call
 * CalcScrollValue first.
 */
#include "core/ui/lists/ui_scroll.h"
#include "base/game_logging.h"
#include "core/ui/lists/axes.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/ui_root.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIScroll::UIScrollMovementType) {
    // Static, because the returned span only points to the array. The numbers have to match the
    // enumerators.
    static constexpr EnumText texts[] = {{"Elastic", 0}, {"Clamp", 1}, {"Unlimit", 2}};
    return texts;
}
FIELDS_ON(UIScroll, UIInteractableComponent, FIELD_AS("content", content_), FIELD_AS("viewPort", viewPort_),
          FIELD_AS("movementType", ScrollMoveType), FIELD_AS("horizontal", HorizontalScroll),
          FIELD_AS("vertical", VerticalScroll), FIELD_AS("damping", Damping),
          FIELD_AS("elasticSpeed", ElasticSpeed), FIELD_AS("elasticArea", elasticAreaParam_),
          FIELD_AS("horizontalBar", horizontalBar_), FIELD_AS("verticalBar", verticalBar_),
          FIELD_AS("keepBottom", KeepBottom), FIELD_AS("autoBackToTop", IsAutoBackToTop))

namespace {
constexpr float minSize = 0.001f;   // avoids divisions by 0

Vector2 RoundToThousandths(const Vector2& v) {
    return {std::round(v.x * 1000) / 1000, std::round(v.y * 1000) / 1000};
}
}   // namespace

float UIScroll::CalcPull(float current, float min, float max) {
    return min == max ? 0 : std::clamp((current - min) / (max - min), 0.f, 1.f);
}

// The new bar is not set up here: Record and UpdateProportion reach it with the next change of
// value or size.
void UIScroll::SetHorizontalBar(UIScrollBar* bar) { horizontalBar_ = bar; }

void UIScroll::OnInit() {
    UIInteractableComponent::OnInit();
    if (!content_) return GameLogging::Warn("{0}: a scroll view needs a content object", GetPath(Owner()));
    CalcScrollValue();
    scrollToTarget_ = value_;
    UpdateProportion();
}

// A touch-up may not follow once the view is hidden, so the touch ends here. KeepBottom wins over
// IsAutoBackToTop; both only take effect in a later OnUpdate.
void UIScroll::OnHide() {
    UIInteractableComponent::OnHide();
    isTouching_ = false;
    if (KeepBottom)
        IsScrollBottom = true;
    else if (IsAutoBackToTop)
        ScrollToTop();
}

// The place refers to the pivot, so the same place can mean different distances: with 300 hidden,
// place 0 is 150 passed for a pivot in the middle, but 0 for one at the top. Needs a current
// hidden_.
Vector2 UIScroll::Passed() const {
    const Vector2 &place = content_->AnchoredPosition(), &pivot = content_->Pivot();
    return {pivot.x * hidden_.x - place.x, (1 - pivot.y) * hidden_.y + place.y};
}

// Adds a movement to the place before it calculates the value; {} just measures. With a view of
// 200 and a content of 500, hidden_ is 300, and Elastic lets the offset run from -60 to 360, the
// value from -0.2 to 1.2. Content smaller than the view hides nothing, so track_ takes the view's
// size there, to give a pull a sensible scale.
Vector2 UIScroll::CalcValue(const Vector2& delta) {
    const Vector2 view = ViewPort().Size(), content = ContentSize();
    for (const auto axis : axes) {
        hidden_.*axis = std::max(content.*axis - view.*axis, 0.f);
        track_.*axis = content.*axis < view.*axis ? view.*axis : hidden_.*axis;
    }
    const Vector2 passed = Passed() + Vector2{-delta.x, delta.y};
    Vector2 value;
    for (const auto axis : axes) {
        // A view without room has a negative size.
        const float offset = passed.*axis, margin = elasticAreaParam_ * std::max(view.*axis, 0.f),
                    track = track_.*axis + minSize;
        if (ScrollMoveType == UIScrollMovementType::Elastic)
            value.*axis = std::clamp(offset, -margin, hidden_.*axis + margin) / track;
        else if (ScrollMoveType == UIScrollMovementType::Unlimit)
            value.*axis = offset / track;
        else
            value.*axis = CalcPull(offset, 0, hidden_.*axis);
    }
    return value;
}

Vector2 UIScroll::WayTo(const Vector2& value) const {
    return Masked({(value.x - value_.x) * track_.x, (value.y - value_.y) * track_.y});
}

void UIScroll::Record(const Vector2& value) {
    if (Same(value, value_)) return;
    value_ = value;
    if (HorizontalScroll && horizontalBar_) horizontalBar_->ScrollToValue(value);
    if (VerticalScroll && verticalBar_) verticalBar_->ScrollToValue(value);
    // While a SetToValue is pending, only the bars follow. MoveToValue calls OnValueChanged when
    // the content has arrived; ValueChangeCallback is not called for it.
    if (isRecordSetToValue_) return;
    OnValueChanged(value);
    if (ValueChangeCallback) ValueChangeCallback(value);
}

void UIScroll::UpdateProportion() {
    const Vector2 view = ViewPort().Size(), content = ContentSize();
    const Vector2 proportion{view.x / (content.x + minSize), view.y / (content.y + minSize)};
    if (Same(proportion, proportion_)) return;
    proportion_ = proportion;
    if (HorizontalScroll && horizontalBar_) horizontalBar_->ReSizeHandle(proportion.x);
    if (VerticalScroll && verticalBar_) verticalBar_->ReSizeHandle(proportion.y);
    // Content that has shrunk may now lie beyond its end; Stopping lets it spring back. It also
    // ends a ScrollToValue that was still under way.
    SetScrollState(ScrollState::Stopping);
    OnValueChanged(value_);   // a list may have other visible rows now
}

void UIScroll::ScrollToValue(const Vector2& value) {
    scrollToTarget_ = value;
    SetScrollState(ScrollState::Scroll);
}

// A positive turn goes towards the start. With 300 hidden and 100 passed, one notch of -1 gives
// 200 / 300, and CalcPull stops longer turns at the ends. IsScrollBottom is cleared, or
// FollowBottom would take the content straight back.
void UIScroll::Turn(float notches) {
    if (!Interactable() || !content_) return;
    CalcScrollValue();
    const auto axis = VerticalScroll ? &Vector2::y : &Vector2::x;
    Vector2 value = value_;
    value.*axis = CalcPull(value.*axis * track_.*axis - notches * 100, 0, hidden_.*axis);
    IsScrollBottom = false;
    ScrollToValue(value);
}

bool UIScroll::StopGliding() {
    constexpr float minSpeed = 60;   // units per second; content that hardly moves can still be tapped
    // Springing back runs with a speed_ of 0, so it is not interrupted here.
    if (state_ != ScrollState::Stopping || isTouching_ || speed_.Length() <= minSpeed) return false;
    SetScrollState(ScrollState::Idle);
    return true;
}

void UIScroll::ScrollToBottom() {
    if (!IsScrollBottom && content_ && ContentSize().y > 0) ScrollToValue({0, 1});
}

// The current place cancels out in the delta, so the result depends on the part alone: 0.2 of a
// content of 500 is 100 passed, whatever was scrolled before, if the pivot is at the upper left.
Vector2 UIScroll::ValueOf(const Vector2& part) {
    const Vector2 size = ContentSize();
    Vector2 value = CalcValue(Vector2{-size.x * part.x, size.y * part.y} - content_->AnchoredPosition());
    if (ScrollMoveType == UIScrollMovementType::Elastic)   // only a finger can pull it beyond its ends
        for (const auto axis : axes)
            value.*axis = std::clamp(value.*axis, 0.f, hidden_.*axis / (track_.*axis + minSize));
    return value;
}

void UIScroll::SetToValueImmediately(const Vector2& part) {
    if (!content_) return;
    CalcScrollValue();
    SetContentPosition(WayTo(ValueOf(part)));
    CalcScrollValue();
    UpdateProportion();
    // Has to come after UpdateProportion, which may have set Stopping.
    SetScrollState(ScrollState::Idle);
    OnValueChanged(value_);
}

void UIScroll::SetToValue(const Vector2& part) {
    recordDesignValue_ = part;
    isRecordSetToValue_ = needCalcRecordSetToValue_ = true;
}

// Repeats the move in each update until the rest is below 0.01. The value is calculated only once,
// in the first update after SetToValue, from the sizes of that moment.
void UIScroll::MoveToValue() {
    if (std::exchange(needCalcRecordSetToValue_, false)) recordSetToValue_ = ValueOf(recordDesignValue_);
    const Vector2 way = WayTo(recordSetToValue_);
    SetContentPosition(way);
    if (way.Length() >= 0.01f) return;
    isRecordSetToValue_ = false;
    SetScrollState(ScrollState::Idle);
    OnValueChanged(value_);
}

void UIScroll::SetContentPosition(const Vector2& delta) {
    const Vector2 step = Masked(delta);
    content_->SetAnchoredPosition(
        RoundToThousandths(content_->AnchoredPosition() + Vector2{-step.x, step.y}));
}

void UIScroll::OnUpdate(float elapse) {
    UIInteractableComponent::OnUpdate(elapse);
    if (!content_) return;
    CalcScrollValue();
    UpdateProportion();
    if (isRecordSetToValue_) return MoveToValue();
    Step(elapse);
    // value_ is still the one from before Step, so a pull is reported one update later. Content
    // exactly at its end doesn't count, as minSize keeps its value from exceeding 1.
    if (ValueMaxCallback && ((HorizontalScroll && value_.x > 1) || (VerticalScroll && value_.y > 1)))
        ValueMaxCallback(value_);
    CalcScrollValue();
    FollowBottom();
}

// isTouching_ alone is not enough: OnUITouchUp leaves it set if the view can't be used at that
// moment.
bool UIScroll::IsHeld() const { return isTouching_ && Engine::Get().Input().IsDown(finger_); }

void UIScroll::Step(float seconds) {
    switch (state_) {
    case ScrollState::Idle:
        scrollToTarget_ = value_;
        stopVector_ = speed_ = {};
        return;
    case ScrollState::Scroll:
        // Covers the whole way in one update. The speed of this step is what the content glides
        // with if the finger lifts now; a finger that rests first brings it down to about 0.
        stopVector_ = WayTo(scrollToTarget_);
        speed_ = seconds > 0 ? stopVector_ / seconds : Vector2();
        SetContentPosition(stopVector_);
        // With long content, the value isn't precise enough to get any closer.
        if (stopVector_.Length() < 0.01f || Same(Masked(value_), Masked(scrollToTarget_)))
            SetScrollState(ScrollState::Stopping);
        return;
    case ScrollState::Stopping:
        // A resting finger holds the content, even beyond its ends, and takes away its speed.
        if (!IsHeld()) return OnUpdateStopping(seconds);
        stopVector_ = speed_ = {};
    }
}

void UIScroll::OnUpdateStopping(float seconds) {
    constexpr float tolerance = 0.05f;
    const Vector2 passed = Passed(), before = Masked(passed), behind = Masked(passed - hidden_);
    const bool isBeforeStart = std::min(before.x, before.y) < -tolerance;
    const bool isBehindEnd = std::max(behind.x, behind.y) > tolerance;
    if (isBeforeStart || isBehindEnd) {
        const Vector2 way = (isBeforeStart ? Vector2() : hidden_) - passed;
        // At 60 frames per second and an ElasticSpeed of 10, each step is a sixth of the rest: 10
        // of 60, then 8.3 of 50. The limit of 1 keeps frames longer than 0.1 seconds from
        // overshooting.
        stopVector_ = Masked(way * std::min(seconds * ElasticSpeed, 1.f));
        speed_ = {};
        if (stopVector_.Length() < 0.01f) {
            SetScrollState(ScrollState::Idle);
            stopVector_ = {};
        }
    } else {
        NorInnerScroll(seconds);
    }
    SetContentPosition(stopVector_);
}

// The exponent makes the loss independent of the frame rate: with a Damping of 0.1, about 4% of
// the speed is left after a second, and below 3 units per second the content stops. It only sets
// stopVector_; OnUpdateStopping does the move.
void UIScroll::NorInnerScroll(float seconds) {
    constexpr float rate = 30;
    speed_ = Masked(speed_) * std::pow(1 - Damping, seconds * rate);
    if (speed_.Length() <= Damping * rate) {
        SetScrollState(ScrollState::Idle);
        speed_ = {};
    }
    stopVector_ = speed_ * seconds;
}

// Has to run after Step: content that a wheel turn hasn't moved yet would still count as being at
// the bottom and set IsScrollBottom again. When content grows from 500 to 700 in a view of 200,
// the value drops from 1 to 0.6, and the flag brings it back to 1.
void UIScroll::FollowBottom() {
    if (!KeepBottom || isTouching_) return;
    const bool isAtBottom = hidden_.y <= 0 || std::abs(value_.y - 1) <= 0.01f;
    if (IsScrollBottom && !isAtBottom) ScrollToValue({0, 1});
    IsScrollBottom |= isAtBottom;
}

bool UIScroll::OnUITouchDown(const Gesture& gesture) {
    if (!Interactable()) return false;
    isTouching_ = true;
    finger_ = gesture.finger;
    return true;
}

bool UIScroll::OnUIDrag(const Gesture& gesture) {
    if (!Interactable() || !content_ || !Visiable()) return false;
    // The movement counts from where the content is now. The scale turns it into units of the UI:
    // 30 at a scale of 1.5 are 20.
    ScrollToValue(CalcValue(gesture.move / UIRoot::Instance().Scale()));
    return true;
}

bool UIScroll::OnUITouchUp(const Gesture&) {
    if (!Interactable()) return false;
    isTouching_ = false;
    // New lines shall not pull back a player who has scrolled away. If the content is still at the
    // bottom, FollowBottom sets the flag again.
    if (KeepBottom) IsScrollBottom = false;
    SetScrollState(ScrollState::Stopping);
    return false;
}
}   // namespace GameUI

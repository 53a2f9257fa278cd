/*
 * Implements the nodes that a component's clock drives. Init lays the tree out on the time line,
 * each node returning its end to its parent. Update then moves a node between before, running and
 * after, calling OnEnter, OnUpdate, OnStep and OnExit. Interval nodes turn the time into progress
 * and tweens turn that into a property of the control, while the containers pass the clock on to
 * their children. Init must come before Update, since it sets the target and the times.
 */
#include "core/ui/actions/ua_nodes.h"
#include "base/game_logging.h"
#include "core/ui/actions/ua_component.h"
#include <stdexcept>

namespace GameUI {
// The parameter has no name because its type only selects the overload.
#define TEXTS(Enum, ...)                                                                                     \
    std::span<const EnumText> EnumTexts(Enum) {                                                              \
        static constexpr EnumText texts[] = {__VA_ARGS__};                                                   \
        return texts;                                                                                        \
    }
TEXTS(UA_POSITION_TYPE, {"POS_LOCAL", 0}, {"POS_WORLD", 1}, {"POS_ANCHORED", 2})
TEXTS(UA_VALUE_TYPE, {"SET_VALUE", 0}, {"SET_OFFSET", 1})
TEXTS(UA_LOGTYPE, {"LOG_DEBUG", 0}, {"LOG_WARING", 1}, {"LOG_ERROR", 2}, {"LOG_FATAL", 3})
#undef TEXTS

// Each class lists its own fields first, then those of its base class: the order in which they are stored.
FIELDS(UACallFunc, FIELD(parameter))
FIELDS(UALog, FIELD(logType), FIELD(logStr))
FIELDS(UAIntervalBase, FIELD(duration))
FIELDS_ON(UAEaseBase, UAIntervalBase, FIELD(easer))
FIELDS_ON(UAAlphaFrom, UAEaseBase, FIELD(from))
FIELDS_ON(UAAlphaTo, UAEaseBase, FIELD(to))
FIELDS_ON(UAFillAmountTo, UAEaseBase, FIELD(to))
FIELDS_ON(UAColorTo, UAEaseBase, FIELD(to))
FIELDS_ON(UAMoveBase, UAEaseBase, FIELD(posType), FIELD(valueType))
FIELDS_ON(UAMoveFrom, UAMoveBase, FIELD(target))
FIELDS_ON(UAMoveTo, UAMoveBase, FIELD(target))
FIELDS_ON(UAMoveFromTo, UAMoveBase, FIELD(from), FIELD(to))
FIELDS_ON(UARotateBase, UAEaseBase, FIELD(valueType), FIELD(rotation))
FIELDS_ON(UAScaleBase, UAEaseBase, FIELD(valueType), FIELD(scale))
FIELDS(UASequnce, FIELD(actions))
FIELDS(UASpan, FIELD(actions))
FIELDS(UARepeat, FIELD(InnerAction), FIELD(RepeatNum))

float UABase::Init(UAComponent& target, float start) {
    target_ = &target;
    // The next entry counts as the first again, so StartToPlace takes a new starting value.
    enterCount_ = 0;
    return minTime_ = maxTime_ = start;
}

void UABase::Reset() {
    state_ = NodeState::Begin;
    enterCount_ = 0;
}

// A node that has ended runs again when the clock goes back before its end. An instant node at 1
// runs when the clock goes from 0.9 to 1.1, and again on the way back.
bool UABase::IsRun(float time) const {
    return state_ == NodeState::Running || (state_ == NodeState::End && time < maxTime_) ||
           (state_ == NodeState::Begin && time > minTime_);
}

void UABase::Update(float time) {
    if (state_ != NodeState::Running) {
        ++enterCount_;
        OnEnter();
        state_ = NodeState::Running;
    }
    OnUpdate(time);
    OnStep();
    if (time >= minTime_ && time <= maxTime_) return;
    // Set before OnExit, which uses it to tell a rewind from a normal end: tweens restore the
    // control's value only in Begin.
    state_ = time < minTime_ ? NodeState::Begin : NodeState::End;
    OnExit();
}

void UACallFunc::OnStep() { target_->OnCallFunc(parameter); }

void UALog::OnStep() {
    // LOG_ERROR and LOG_FATAL are both logged as errors.
    if (logType == UA_LOGTYPE::LOG_DEBUG)
        GameLogging::Debug(logStr);
    else if (logType == UA_LOGTYPE::LOG_WARING)
        GameLogging::Warn(logStr);
    else
        GameLogging::Error(logStr);
}

float UAIntervalBase::Init(UAComponent& target, float start) {
    return maxTime_ = UABase::Init(target, start) + duration;
}

void UAIntervalBase::OnUpdate(float time) {
    // The clock can jump past either end, so the clamp makes the last step land on the end value.
    // A duration of 0 counts as complete and avoids the division.
    progress_ = duration > 0 ? std::clamp((time - minTime_) / duration, 0.f, 1.f) : 1;
}

void UAEaseBase::OnUpdate(float time) {
    UAIntervalBase::OnUpdate(time);
    // Back and elastic curves can leave the range 0 to 1 here, which carries the tween beyond its
    // end values.
    progress_ = easer.EaseTime(progress_);
}

float UAAlphaBase::Get() const { return target_->Alpha(); }
void UAAlphaBase::Set(const float& value) { target_->SetAlpha(value); }
float UAFillAmountTo::Get() const { return target_->FillAmount(); }
void UAFillAmountTo::Set(const float& value) { target_->SetFillAmount(value); }
Color UAColorTo::Get() const { return target_->GetColor(); }
void UAColorTo::Set(const Color& value) { target_->SetColor(value); }

Vector3 UAMoveBase::Get() const {
    const UIRect rect = target_->Rect();
    switch (posType) {
    case UA_POSITION_TYPE::POS_WORLD: return rect.PositionWorld();
    case UA_POSITION_TYPE::POS_ANCHORED: return rect.PositionUi();
    default: return rect.PositionLocal();
    }
}

void UAMoveBase::Set(const Vector3& value) {
    UIRect rect = target_->Rect();
    switch (posType) {
    case UA_POSITION_TYPE::POS_WORLD: return rect.SetPositionWorld(value);
    // The anchored position has only x and y; z of the value is not used.
    case UA_POSITION_TYPE::POS_ANCHORED: return rect.SetPositionUi(value.XY());
    default: return rect.SetPositionLocal(value);
    }
}

Vector3 UARotateBase::Get() const { return target_->Rect().Rotation(); }
void UARotateBase::Set(const Vector3& value) { target_->Rect().SetRotation(value); }
Vector3 UAScaleBase::Get() const { return target_->Rect().Scale(); }
void UAScaleBase::Set(const Vector3& value) { target_->Rect().SetScale(value); }

namespace {
// Plays a node, and returns where the clock is: 0 within it, 1 after it, -1 before it.
int Play(UABase& node, float time, const char* error) {
    node.Update(time);
    // Update leaves a state that fits the time, so one of these returns applies unless the time
    // cannot be compared, as with NaN.
    if (node.IsRun(time)) return 0;
    if (time >= node.MaxTime()) return 1;
    if (time <= node.MinTime()) return -1;
    throw std::logic_error(error);
}

// Plays the part at `index` of `count`, and continues with its neighbors if the clock has passed it. It never
// changes direction: with times that rounding places in neither of two turns, it would never end.
template <class Index, class Part> void Walk(Index& index, Index count, const Part& playPart) {
    for (int direction = 0;;) {
        const int next = playPart(index);
        // Stops at the part that contains the clock, at a change of direction, or at the first or
        // last part. `index` belongs to the caller, so the next update continues from here.
        if (next == 0 || next == -direction || (next > 0 ? index + 1 >= count : index == 0)) return;
        // For an unsigned Index, -1 wraps to the largest value, and adding it subtracts 1. The
        // check above keeps index 0 from going lower.
        index = Index(index + Index(next));
        direction = next;
    }
}
}   // namespace

float UASequnce::Init(UAComponent& target, float start) {
    UABase::Init(target, start);
    // Each node starts where the previous one ends: durations of 0.5 and 0.25 from 0 give starts
    // of 0 and 0.5 and an end of 0.75.
    for (const auto& node : actions) maxTime_ = node->Init(target, maxTime_);
    return maxTime_;
}

void UASequnce::Reset() {
    UABase::Reset();
    for (const auto& node : actions) node->Reset();
    curIndex_ = 0;
}

void UASequnce::OnUpdate(float time) {
    if (!actions.empty())
        Walk(curIndex_, actions.size(),
             [&](std::size_t i) { return Play(*actions[i], time, "UASequnce...."); });
}

float UASpan::Init(UAComponent& target, float start) {
    UABase::Init(target, start);
    // The longest node decides the end, since they share one start.
    for (const auto& node : actions) maxTime_ = std::max(maxTime_, node->Init(target, start));
    return maxTime_;
}

void UASpan::Reset() {
    UABase::Reset();
    for (const auto& node : actions) node->Reset();
}

void UASpan::OnUpdate(float time) {
    for (const auto& node : actions)
        if (node->IsRun(time)) node->Update(time);
}

float UARepeat::Init(UAComponent& target, float start) {
    UABase::Init(target, start);
    // Init returns an absolute end, so the start is subtracted to get the length of one turn.
    innerDuration_ = InnerAction ? InnerAction->Init(target, start) - start : 0.5f;
    return maxTime_ = start + innerDuration_ * float(RepeatNum);
}

void UARepeat::Reset() {
    UABase::Reset();
    if (InnerAction) InnerAction->Reset();
    curIndex_ = 0;
}

// Each repetition starts again with the values that the inner node found the first time.
void UARepeat::OnUpdate(float time) {
    // The inner node is laid out only once, for the first turn, so the clock is shifted back for
    // later ones: with turns of 0.5 from 0, time 1.2 is turn 2 at 0.2.
    if (InnerAction && RepeatNum != 0)
        Walk(curIndex_, RepeatNum,
             [&](int i) { return Play(*InnerAction, time - innerDuration_ * float(i), "UARepeate...."); });
}
}   // namespace GameUI

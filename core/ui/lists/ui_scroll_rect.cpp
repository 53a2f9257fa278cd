/*
 * Moves a content directly with the finger and lets it glide or spring back afterwards. A drag
 * places the content at once, from where finger and content were at the touch-down; EveryFrameLate
 * measures the speed meanwhile and, once the finger is gone, hands it to Move. Limits are worked
 * out in view space: UpdateBounds measures both rectangles, and CalculateOffset tells how far the
 * content is from covering the view. The bounds have to be renewed after each move, which
 * SetContentAnchoredPosition does. Report compares with the state at the last event, so listeners
 * are only called after a change.
 */
#include "core/ui/lists/ui_scroll_rect.h"
#include "core/ui/lists/axes.h"
#include "core/ui/ui_root.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIScrollRect::EMovementType) {
    static constexpr EnumText texts[] = {{"Unrestricted", 0}, {"Elastic", 1}, {"Clamped", 2}};
    return texts;
}
FIELDS_ON(UIScrollRect, UIInteractableComponent, FIELD_AS("content", content_),
          FIELD_AS("viewPort", viewPort_), FIELD_AS("movementType", MovementType),
          FIELD_AS("horizontal", Horizontal), FIELD_AS("vertical", Vertical), FIELD_AS("inertia", Inertia),
          FIELD_AS("decelerationRate", decelerationRate_), FIELD_AS("elasticity", elasticity_))

namespace {
// Approaches `target` like a damped spring that never overshoots.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float seconds) {
    const float omega = 2 / std::max(smoothTime, 0.0001f), k = omega * seconds;
    // Approximates exp(-k), which keeps the movement stable in long frames too.
    const float decay = 1 / (1 + k + 0.48f * k * k + 0.235f * k * k * k);
    const float change = current - target, t = (velocity + omega * change) * seconds;
    velocity = (velocity - omega * t) * decay;
    const float result = target + (change + t) * decay;
    // Once the result has passed the target, the spring ends exactly there, without speed.
    if ((target - current > 0) != (result > target)) return result;
    velocity = 0;
    return target;
}
}   // namespace

void UIScrollRect::UpdateBounds() {
    const RectObject& view = ViewRect();
    const Rect area = view.Area();
    viewBounds_ = {{area.x, area.y}, {area.Right(), area.Top()}};
    contentBounds_ = {};
    if (!content_) return;
    const Matrix4 toView = view.ToWorld().Inverse();
    const auto corners = content_->WorldCorners();
    contentBounds_.min = contentBounds_.max = toView.Point(corners[0]).XY();
    for (const Vector3& corner : corners) {
        const Vector2 point = toView.Point(corner).XY();
        for (const auto axis : axes) {
            contentBounds_.min.*axis = std::min(contentBounds_.min.*axis, point.*axis);
            contentBounds_.max.*axis = std::max(contentBounds_.max.*axis, point.*axis);
        }
    }
    // Content that is smaller than the view counts as filling it; its pivot decides on which sides it grows.
    for (const auto axis : axes) {
        const float excess = viewBounds_.Size().*axis - contentBounds_.Size().*axis;
        if (excess <= 0) continue;
        const float pivot = content_->Pivot().*axis;
        // A content of 150 in a view of 200 lacks 50: with its pivot at the top, all of it is
        // added below, so the content rests at the top.
        contentBounds_.min.*axis -= excess * pivot;
        contentBounds_.max.*axis += excess * (1 - pivot);
    }
}

// UpdateBounds makes the content count as at least as large as the view, so along each axis only
// one edge can leave a gap. If the upper edge would end 50 below the view's, the result is 50
// upward.
Vector2 UIScrollRect::CalculateOffset(const Vector2& delta) const {
    Vector2 offset;
    if (MovementType == EMovementType::Unrestricted) return offset;
    const Vector2 min = contentBounds_.min + delta, max = contentBounds_.max + delta;
    if (Horizontal) {
        if (viewBounds_.min.x < min.x)
            offset.x = viewBounds_.min.x - min.x;
        else if (viewBounds_.max.x > max.x)
            offset.x = viewBounds_.max.x - max.x;
    }
    if (Vertical) {
        if (viewBounds_.max.y > max.y)
            offset.y = viewBounds_.max.y - max.y;
        else if (viewBounds_.min.y < min.y)
            offset.y = viewBounds_.min.y - min.y;
    }
    return offset;
}

// The farther the pull, the less the content follows, and it never gets a whole view away: in a
// view of 200, an overshoot of 100 moves it by about 43.
float UIScrollRect::RubberDelta(float overshoot, float viewSize) {
    if (viewSize <= 0) return 0;
    const float stretch = (1 - 1 / (std::abs(overshoot) * 0.55f / viewSize + 1)) * viewSize;
    return overshoot < 0 ? -stretch : stretch;
}

void UIScrollRect::SetContentAnchoredPosition(const Vector2& target) {
    const Vector2 now = content_->AnchoredPosition();
    const Vector2 position{Horizontal ? target.x : now.x, Vertical ? target.y : now.y};
    if (Same(position, now)) return;
    content_->SetAnchoredPosition(position);
    UpdateBounds();
}

bool UIScrollRect::OnUITouchDown(const Gesture& gesture) {
    if (!ActiveState()) return false;
    // A second finger is accepted but changes nothing; otherwise the content would jump to it.
    if (IsHeld() && finger_ != gesture.finger) return true;   // the first finger keeps it
    finger_ = gesture.finger;
    Velocity = {};
    UpdateBounds();
    pointerStartLocalCursor_ =
        ScreenPointToLocal(ViewRect(), gesture.position, UIRoot::Instance().Camera()).value_or(Vector2());
    contentStartPosition_ = content_->AnchoredPosition();
    return true;
}

// If it is hidden under a finger, it gets no further events from that finger.
void UIScrollRect::OnHide() {
    UIInteractableComponent::OnHide();
    finger_ = -1;
}

bool UIScrollRect::OnUITouchUp(const Gesture& gesture) {
    if (gesture.finger == finger_) finger_ = -1;
    return ActiveState();
}

bool UIScrollRect::OnUIDrag(const Gesture& gesture) {
    if (gesture.finger != finger_ || gesture.phase == GesturePhase::Ended || !ActiveState()) return false;
    const auto local = ScreenPointToLocal(ViewRect(), gesture.position, UIRoot::Instance().Camera());
    if (!local) return false;
    UpdateBounds();
    // Counts from the touch-down instead of adding up small movements, so the content can't drift
    // away from the finger.
    Vector2 position = contentStartPosition_ + (*local - pointerStartLocalCursor_);
    const Vector2 offset = CalculateOffset(position - content_->AnchoredPosition());
    position += offset;
    // Adding the offset has put the content exactly at its end; this lets it go beyond again, by
    // the shortened distance.
    if (MovementType == EMovementType::Elastic)
        for (const auto axis : axes)
            if (offset.*axis != 0) position.*axis -= RubberDelta(offset.*axis, viewBounds_.Size().*axis);
    SetContentAnchoredPosition(position);
    return true;
}

bool UIScrollRect::StopGliding() {
    constexpr float minSpeed = 60;   // units per second; content that hardly moves can still be tapped
    // Slow gliding ends here too, but returns false.
    return !IsHeld() && std::exchange(Velocity, {}).Length() > minSpeed;
}

void UIScrollRect::Turn(float notches) {
    if (!ActiveState() || IsHeld()) return;
    UpdateBounds();
    const float distance = notches * 100;
    const bool down = Vertical && contentBounds_.Size().y > viewBounds_.Size().y;
    const Vector2 move = down ? Vector2(0, -distance) : Vector2(distance, 0);
    Velocity = {};
    // CalculateOffset shortens the move at the ends: with 100 left, a turn of -5 moves the content
    // by 100 instead of 500. Unrestricted content has no such limit.
    SetContentAnchoredPosition(content_->AnchoredPosition() + move + CalculateOffset(move));
}

void UIScrollRect::EveryFrameLate() {
    if (!content_ || !Visiable()) return;
    UpdateBounds();
    const float seconds = Engine::Get().RealDeltaTime();
    const Vector2 offset = CalculateOffset({});
    if (!IsHeld() && (offset != Vector2() || Velocity != Vector2())) Move(seconds, offset);
    // Blends in the latest speed, at 60 frames per second a sixth of it each time, so a finger
    // that rests before it lifts leaves little to glide. Has to run before Report, which
    // overwrites prevPosition_.
    if (IsHeld() && Inertia && seconds > 0)
        Velocity = Lerp(Velocity, (content_->AnchoredPosition() - prevPosition_) / seconds, seconds * 10);
    Report();
}

void UIScrollRect::Move(float seconds, const Vector2& offset) {
    const Vector2 now = content_->AnchoredPosition();
    Vector2 position = now;
    for (const auto axis : axes) {
        float& speed = Velocity.*axis;
        if (MovementType == EMovementType::Elastic && offset.*axis != 0) {
            position.*axis = SmoothDamp(now.*axis, now.*axis + offset.*axis, speed, elasticity_, seconds);
            if (std::abs(speed) < 1) speed = 0;
        } else if (Inertia) {
            // Independent of the frame rate: of a speed of 1000, 135 is left after a second.
            speed *= std::pow(decelerationRate_, seconds);
            if (std::abs(speed) < 1) speed = 0;
            position.*axis += speed * seconds;
        } else {
            speed = 0;
        }
    }
    if (MovementType == EMovementType::Clamped) position += CalculateOffset(position - now);
    SetContentAnchoredPosition(position);
}

void UIScrollRect::Report() {
    const auto same = [](const Bounds& a, const Bounds& b) {
        return Same(a.min + a.max, b.min + b.max) && Same(a.Size(), b.Size());
    };
    const Vector2 position = content_->AnchoredPosition();
    if (same(viewBounds_, prevViewBounds_) && same(contentBounds_, prevContentBounds_) &&
        Same(position, prevPosition_))
        return;
    // `position` was read before this call, so if a listener moves the content, the next frame
    // reports that as well.
    OnValueChangeEvent(NormalizedPosition());
    prevPosition_ = position;
    prevViewBounds_ = viewBounds_;
    prevContentBounds_ = contentBounds_;
}

// Measured from the lower left, so y is 1 at the upper end, unlike in UIScroll, where that is 0.
// If nothing is hidden there is no range to divide by, and the result is 0 or 1.
Vector2 UIScrollRect::NormalizedPosition() {
    UpdateBounds();
    Vector2 normalized;
    for (const auto axis : axes) {
        const float hidden = contentBounds_.Size().*axis - viewBounds_.Size().*axis,
                    before = viewBounds_.min.*axis - contentBounds_.min.*axis;
        normalized.*axis = hidden <= 0 ? float(before > 0) : before / hidden;
    }
    return normalized;
}
}   // namespace GameUI

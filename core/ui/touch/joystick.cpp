/*
 * Moves a thumb after one finger and reports the push as an axis and an angle. Show() takes a
 * finger; OnUpdate() then reads its position each frame and lets UpdateJoystick() move the thumb
 * and raise OnMove. Nothing is reported until the finger has gone MinMove pixels, after which
 * moved_ stays set for that touch. Touches are in pixels, but AnchorPosition, Shift and
 * thumbPosition_ are in canvas units, so touches are divided by the scale first. A lifted finger
 * centers the thumb but doesn't release the stick: Hide() or ShowAnchorStyle() does that.
 */
#include "core/ui/touch/joystick.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"

namespace GameUI {
FIELDS_ON(Joystick, UIComponent, FIELD(MinMove), FIELD(MoveThreshold), FIELD(VirtualArea))

static constexpr float thumbSpeed = 35;   // the thumb follows the finger within 1/35 s

UIImage* Joystick::Find(const char* name) const {
    SceneObject* const found = Owner().Find(name);
    return found ? found->Get<UIImage>() : nullptr;
}

void Joystick::OnInit() {
    UIComponent::OnInit();
    background_ = Find("Background");
    thumb_ = Find("Thumb");
    arrow_ = Find("Arrow");
    cancel_ = Find("CancelImage");
    origin_ = Find("originImage");
    for (const Ref<UIImage>& picture : {cancel_, origin_})
        if (picture) picture->SetActive(false);
    // Keeps the thumb's edge inside the disc: a disc 200 wide and a thumb 80 wide leave 100 - 40 =
    // 60. It needs thumb_ to be found already.
    deltaRadius_ = GetRadius() - GetThumbRadius();
    ShowView(false);
}

void Joystick::OnDispose() {
    OnMoveStart.Clear();
    OnMove.Clear();
    OnMoveEnd.Clear();
    UIComponent::OnDispose();
}

void Joystick::ShowView(bool show) {
    shown_ = show;
    // shown_ keeps what was asked for, so SetInvisibleMode(false) can bring the pictures back.
    show &= !invisible_;
    for (const Ref<UIImage>& image : {background_, thumb_})
        if (image) image->SetActive(show);
    if (arrow_) arrow_->SetActive(show && angle_ != -1);
}

void Joystick::SetInvisibleMode(bool invisible) {
    invisible_ = invisible;
    ShowView(shown_);
}

void Joystick::CrossFadeAlpha(float alpha) {
    for (const Ref<UIImage>& image : {background_, thumb_})
        if (image) image->CrossFadeAlpha(alpha, 0.1f, true);
}

void Joystick::ShowCancelImage() {
    if (background_ && cancel_) background_->SetSprite(cancel_->sprite());
}

void Joystick::RollBackImage() {
    if (background_ && origin_) background_->SetSprite(origin_->sprite());
}

// Places it on the screen, whatever its parent is.
void Joystick::Place(const Vector2& position) {
    const RectObject& screen = UIRoot::Instance().Mount();
    place_ = position;
    screen_ = screen.Size();
    const Rect area = screen.Area();
    rectTransform().SetWorldPosition(screen.ToWorld().Point({position.x + area.x, position.y + area.y, 0}));
}

void Joystick::PlaceThumb(const Vector2& position) {
    if (thumb_) thumb_->rectTransform().SetAnchoredPosition(position);
    angle_ = -1;
    if (position != Vector2()) {
        angle_ = ToDegrees(std::atan2(position.y, position.x));
        // atan2 gives -180 to 180; straight down is -90 and becomes 270, which keeps -1 free to
        // mean centered.
        if (angle_ < 0) angle_ += 360;
    }
    axis_ = deltaRadius_ > 0 ? position / deltaRadius_ : Vector2();
    if (!arrow_) return;
    arrow_->SetActive(angle_ != -1 && !invisible_);
    if (angle_ != -1) arrow_->rectTransform().SetRotation(Quaternion::AngleAxis(angle_, {0, 0, 1}));
}

void Joystick::Show(int finger, const Vector2& touch) {
    if (enable_) return;
    finger_ = finger;
    enable_ = true;
    ShowView(true);
    Place(AnchorPosition);
    OnMoveStart();
    moved_ = false;
    startTouch_ = touchPosition_ = touch;
    UpdateJoystick(0);
}

void Joystick::SwitchFinger(int finger) {
    if (!enable_) return;
    finger_ = finger;
    const bool moved = std::exchange(moved_, true);   // keeps UpdateTouchPosition() from starting a movement
    UpdateTouchPosition();
    startTouch_ = touchPosition_;
    moved_ = moved;
    // Makes the gap in UpdateJoystick() 0, so the thumb doesn't jump: with the anchor at 100, the
    // thumb at 30 and the new finger at 400, Shift is 270, and 400 - 100 - 270 - 30 = 0.
    Shift = touchPosition_ / UIRoot::Instance().Scale() - AnchorPosition - thumbPosition_;
}

void Joystick::CatchUp(const Vector2& finger) {
    if (!enable_) return;
    Follow(finger);
    // This time makes the factor 1, so the thumb covers the whole way beyond MoveThreshold at
    // once.
    UpdateJoystick(1 / thumbSpeed);
}

void Joystick::LetGo() {
    thumbPosition_ = touchPosition_ = {};
    PlaceThumb({});
    finger_ = -1;
    enable_ = false;
}

void Joystick::Hide() {
    if (!enable_) return;
    // Released before OnMoveEnd, so listeners already find no finger and a centered axis.
    LetGo();
    ShowView(false);
    AnchorPosition = Shift = {};
    OnMoveEnd();
}

void Joystick::ShowAnchorStyle(const Vector2& position) {
    LetGo();
    ShowView(true);
    Place(position);
    OnMoveEnd();
    CrossFadeAlpha(0.5f);
}

void Joystick::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (shown_ && UIRoot::Instance().Mount().Size() != screen_) Place(place_);
    if (!enable_) return;
    UpdateTouchPosition();
    UpdateJoystick(elapse);
}

void Joystick::UpdateTouchPosition() {
    Vector2 position;
    for (const GestureRecognizer::Finger& finger : Engine::Get().Input().Fingers())
        if (finger.index == finger_ && finger.down) position = finger.position;
    Follow(position);
}

void Joystick::Follow(const Vector2& finger) {
    touchPosition_ = finger;
    if (!moved_) moved_ = (touchPosition_ - startTouch_).Length() >= MinMove;
}

void Joystick::UpdateJoystick(float elapse) {
    if (!moved_) {
        thumbPosition_ = {};
        return PlaceThumb({});
    }
    if (touchPosition_ == Vector2()) {
        PlaceThumb({});
    } else {
        const Vector2 gap =
            touchPosition_ / UIRoot::Instance().Scale() - AnchorPosition - Shift - thumbPosition_;
        // At 60 frames a second the factor is 35 / 60, so the thumb goes 58% of the way beyond
        // MoveThreshold. The cap limits long frames: 0.1 s would give 3.5 times the way.
        if (const float distance = gap.Length(); distance > MoveThreshold)
            thumbPosition_ +=
                gap * ((distance - MoveThreshold) / distance * std::min(1.382f, thumbSpeed * elapse));
        if (const float distance = thumbPosition_.Length(); distance > deltaRadius_)
            thumbPosition_ = thumbPosition_ * (deltaRadius_ / distance);
        PlaceThumb(thumbPosition_);
    }
    OnMove(axis_, angle_);
}
}   // namespace GameUI

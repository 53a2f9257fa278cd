#pragma once
#include "base/multicast.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// A stick on the screen: a disc with a thumb that follows one finger, and tells where it has been pushed.
// Whoever gets the fingers places it and gives it one of them:
//
//     stick->AnchorPosition = gesture.position / UIRoot::Instance().Scale();
//     stick->Show(gesture.finger);   // until stick->Hide(), or ShowAnchorStyle(…)
//
// Its layout has the images Background, Thumb and Arrow. Distances are those of the canvas.
class Joystick : public UIComponent {
public:
    HAS_FIELDS;
    int UIType() const override { return 11; }

    Multicast<> OnMoveStart, OnMoveEnd;
    // Tells Axis and Angle in each frame, once the finger has moved.
    Multicast<Vector2, float> OnMove;

    float MinMove = 0;         // pixels that the finger moves before the stick does
    float MoveThreshold = 0;   // how far the thumb stays behind the finger
    float VirtualArea = 0;     // as much of Axis as is no aim yet
    Vector2 AnchorPosition;    // of its middle, from the lower left corner of the screen
    Vector2 Shift;             // from there to where the finger holds the middle

    const Vector2& Axis() const { return axis_; }   // from the middle, its length is up to 1
    float Angle() const { return angle_; }   // degrees, counter-clockwise from the right; -1: the middle
    const Vector2& ThumbPosition() const { return thumbPosition_; }
    const Vector2& TouchPosition() const { return touchPosition_; }   // in pixels; 0, 0: the finger has gone
    int Finger() const { return finger_; }                            // -1: none
    bool Enable() const { return enable_; }                           // a finger holds it
    bool bMoved() const { return moved_; }
    bool InVirtualArea() const { return axis_.Length() <= VirtualArea; }

    void Show(int finger);     // the first one keeps it
    void HandTo(int finger);   // which goes on from where the thumb is
    void Hide();
    void ShowAnchorStyle(const Vector2& position);   // pale, waiting for a finger
    void CrossFadeAlpha(float alpha);
    void ShowCancelImage();
    void RollBackImage();

    float GetRadius() const { return rectTransform().Size().x / 2; }
    float GetThumbRadius() const { return thumb_ ? thumb_->rectTransform().Size().x / 2 : 0; }
    float GetArrowRadius() const { return arrow_ ? arrow_->rectTransform().Size().x : 0; }
    void ResetRadius() { deltaRadius_ = GetRadius(); }
    // It works, and nobody sees it.
    bool InvisibleMode() const { return invisible_; }
    void SetInvisibleMode(bool invisible);

    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    UIImage* Find(const char* name) const;
    void ShowView(bool show);
    void Place(const Vector2& position);
    void PlaceThumb(const Vector2& position);
    void LetGo();
    void UpdateTouchPosition();
    void Grip();
    void UpdateJoystick(float elapse);

    Ref<UIImage> background_, thumb_, arrow_, cancel_, origin_;
    Vector2 place_, screen_;   // where it stands, on a screen of that size
    float deltaRadius_ = 0;    // as far as the thumb goes
    Vector2 axis_, thumbPosition_, touchPosition_, startTouch_;
    float angle_ = -1;
    int finger_ = -1;
    bool enable_ = false, moved_ = false;
    bool shown_ = false, invisible_ = false;
};
}   // namespace GameUI

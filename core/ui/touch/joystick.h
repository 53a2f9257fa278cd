#pragma once
#include "base/multicast.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// A joystick on the screen: a disc with a thumb that follows one finger, and reports where it is pushed. The
// code that receives touches places it, and gives it a finger:
//
//     stick->AnchorPosition = gesture.position / UIRoot::Instance().Scale();
//     stick->Show(gesture.finger, gesture.position);   // until stick->Hide(), or ShowAnchorStyle(…)
//
// Its layout has the images Background, Thumb and Arrow. Distances are in canvas units.
class Joystick : public UIComponent {
public:
    HAS_FIELDS;
    int UIType() const override { return 11; }

    Multicast<> OnMoveStart, OnMoveEnd;
    // Called each frame with Axis and Angle, once the finger has moved.
    Multicast<Vector2, float> OnMove;

    float MinMove = 0;         // pixels that the finger must move before the stick follows
    float MoveThreshold = 0;   // how far the thumb stays behind the finger
    float VirtualArea = 0;     // length of Axis up to which it doesn't aim yet
    Vector2 AnchorPosition;    // its center, from the lower left corner of the screen
    Vector2 Shift;             // from there to the point that the finger's movement is measured from

    const Vector2& Axis() const { return axis_; }   // from the center; its length is up to 1
    float Angle() const { return angle_; }          // degrees, counterclockwise from the right; -1: centered
    const Vector2& ThumbPosition() const { return thumbPosition_; }
    // In pixels; (0, 0): the finger was lifted.
    const Vector2& TouchPosition() const { return touchPosition_; }
    int Finger() const { return finger_; }    // -1: none
    bool Enable() const { return enable_; }   // whether a finger holds it
    bool bMoved() const { return moved_; }
    bool InVirtualArea() const { return axis_.Length() <= VirtualArea; }

    // The finger went down at `touch`, and may already be lifted. Ignored while another finger holds it.
    void Show(int finger, const Vector2& touch);
    void SwitchFinger(int finger);   // another finger continues from the thumb's position
    // The finger is lifted there. It may have come so quickly that the stick hasn't followed yet.
    void CatchUp(const Vector2& finger);
    void Hide();
    void ShowAnchorStyle(const Vector2& position);   // shows it pale, waiting for a finger
    void CrossFadeAlpha(float alpha);
    void ShowCancelImage();
    void RollBackImage();

    float GetRadius() const { return rectTransform().Size().x / 2; }
    float GetThumbRadius() const { return thumb_ ? thumb_->rectTransform().Size().x / 2 : 0; }
    float GetArrowRadius() const { return arrow_ ? arrow_->rectTransform().Size().x : 0; }
    void ResetRadius() { deltaRadius_ = GetRadius(); }
    // It works, but isn't shown.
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
    void Follow(const Vector2& finger);
    void UpdateJoystick(float elapse);

    Ref<UIImage> background_, thumb_, arrow_, cancel_, origin_;
    Vector2 place_, screen_;   // its position, on a screen of that size
    float deltaRadius_ = 0;    // how far the thumb can move
    Vector2 axis_, thumbPosition_, touchPosition_, startTouch_;
    float angle_ = -1;
    int finger_ = -1;
    bool enable_ = false, moved_ = false;
    bool shown_ = false, invisible_ = false;
};
}   // namespace GameUI

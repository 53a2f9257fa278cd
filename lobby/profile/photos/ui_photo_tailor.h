#pragma once
#include "core/ui/graphics/ui_slice_meshes.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "lobby/profile/photos/clip_texture_helper.h"

namespace GameUI {
// The opening in a cover over a picture: the frame in which a photo is cropped, or a code is read. The
// cover's window follows the frame.
struct ClipWindow {
    Weak<UISlice49Mesh> mask;
    Weak<RectObject> clipArea;
    Rect rect;   // the frame in units of the control that it belongs to, from its lower left corner

    void Measure(const RectObject& owner);
    void MeasureIfMoved(const RectObject& owner);

private:
    Rect lastArea_;
    Vector3 lastPlace_;
};

// Crops a photo: one finger moves the photo below a frame, two fingers or the mouse wheel scale it. It always
// fills the frame.
class UIPhotoTailor : public UIInteractableComponent,
                      public IUITouchDownEvent,
                      public IUITouchUpEvent,
                      public IUITouchMotionEvent,
                      public IUIWheelEvent {
public:
    HAS_FIELDS;
    static constexpr const char* UIPath = "UIPhotoTailor";
    static Ref<UIPhotoTailor> Create();   // from its template

    void SetTexture(const Ref<Texture>& texture);
    Ref<Texture> GetTailoredTexture() const;   // the part within the frame, in the frame's size

    float DragSpeed() const { return dragSpeed_; }
    float PinchSpeed() const { return pinchSpeed_; }

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUITouchMotion(const Gesture& gesture) override;
    void Turn(float notches) override;
    void OnUpdate(float elapse) override;
    void WhenResized() override;

protected:
    void OnStart() override;

private:
    struct Finger {
        int index;
        Vector2 position;   // on the screen
    };

    Rect Photo() const;
    void Place(const Rect& photo);
    void Drag(const Vector2& move);
    void Pinch(const Vector2& one, const Vector2& other, float wider);
    void Adjust(Rect photo);   // moves and scales it so that it fills the frame

    Weak<UIRawImage> photo_;
    ClipWindow window_;
    float dragSpeed_ = 1, pinchSpeed_ = 1;
    float widthByHeight_ = 1;
    std::vector<Finger> fingers_;   // two at most
};
}   // namespace GameUI

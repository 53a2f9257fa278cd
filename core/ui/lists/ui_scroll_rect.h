#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
// Lets players drag a content that is larger than its view. Beyond its ends, the content stretches like
// rubber and springs back; when it is released in motion, it glides on. Controls in the content still get
// their touches.
//
//     UIScrollRect Letters vertical content=LetterList movementType=Elastic
//         + UIRectMask2D
//         UIList LetterList ...
class UIScrollRect : public UIInteractableComponent,
                     public IUITouchDownEvent,
                     public IUITouchUpEvent,
                     public IUIDragEvent,
                     public IUIResponseChildrenEvent,
                     public IUIWheelEvent {
public:
    HAS_FIELDS;
    enum class EMovementType : int { Unrestricted, Elastic, Clamped };

    // 0 to 1 along each axis; x grows as the content moves to the left, y as it moves down.
    Vector2 NormalizedPosition();
    // Called with that position when the content or the view has changed.
    Multicast<const Vector2&> OnValueChangeEvent;

    EMovementType MovementType = EMovementType::Unrestricted;
    bool Horizontal = true, Vertical = false;
    bool Inertia = true;
    Vector2 Velocity;   // speed of gliding, in units per second

    RectObject* Content() const { return content_.get(); }
    void SetContent(RectObject* content) { content_ = content; }
    RectObject& ViewRect() const { return viewPort_ ? *viewPort_ : rectTransform(); }
    virtual void SetContentAnchoredPosition(const Vector2& position);
    // How far the content would have to move back to fill the view after it was moved by `delta`.
    Vector2 CalculateOffset(const Vector2& delta) const;
    void Turn(float notches) override;
    bool StopGliding() override;
    static float RubberDelta(float overshoot, float viewSize);
    bool ActiveState() const { return Active() && Interactable() && content_; }

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void EveryFrameLate() override;

protected:
    void OnHide() override;

private:
    struct Bounds {   // in view space
        Vector2 min, max;
        Vector2 Size() const { return max - min; }
    };

    bool IsHeld() const { return Engine::Get().Input().IsDown(finger_); }
    void UpdateBounds();
    void Move(float seconds, const Vector2& offset);
    void Report();

    Weak<RectObject> content_, viewPort_;
    float decelerationRate_ = 0.135f;   // part of the velocity that is left after a second
    float elasticity_ = 0.1f;           // approximate time in which it springs back, in seconds
    Bounds contentBounds_, viewBounds_, prevContentBounds_, prevViewBounds_;
    Vector2 prevPosition_;   // at the last event, like the two prev…Bounds_
    int finger_ = -1;        // the finger that drags it
    Vector2 pointerStartLocalCursor_, contentStartPosition_;
};

std::span<const EnumText> EnumTexts(UIScrollRect::EMovementType);
}   // namespace GameUI

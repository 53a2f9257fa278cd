#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIScrollBar;

// Scrolls a content within a view. It follows the finger, also a little beyond its ends, from where it
// springs back, and it can be moved to a given position. A chat stays at its newest line until the player
// scrolls.
//
//     UIScroll Letters content=LetterList verticalBar=Bar
//         + UIRectMask2D
//         UIList LetterList anchor=topbar ...
//
// Most lists only need a UIScrollRect, which is simpler, but has no scroll bars and can't be moved to a
// position.
//
// Values say how far the content is scrolled along each axis: 0 is the left and the upper end, 1 the other
// one.
class UIScroll : public UIInteractableComponent,
                 public IUITouchDownEvent,
                 public IUITouchUpEvent,
                 public IUIDragEvent,
                 public IUIResponseChildrenEvent,
                 public IUIWheelEvent,
                 public IUIDisallowTransmitParentEvent {
public:
    HAS_FIELDS;
    enum class ScrollState : int { Idle, Scroll, Stopping };
    enum class UIScrollMovementType : int { Elastic, Clamp, Unlimit };
    int UIType() const override { return 5; }

    UIScrollMovementType ScrollMoveType = UIScrollMovementType::Elastic;
    bool HorizontalScroll = false, VerticalScroll = true;
    float Damping = 0.1f;          // share of its speed that gliding content loses every 1/30 of a second
    float ElasticSpeed = 10;       // share of the remaining way that it springs back per second
    bool KeepBottom = false;       // stays at the end when the content grows
    bool IsScrollBottom = false;   // it is at the end, and stays there
    bool IsAutoBackToTop = true;   // scrolls to the top when it is hidden

    Multicast<const Vector2&> OnValueChanged;
    Callback<void(const Vector2&)> ValueChangeCallback;
    Callback<void(const Vector2&)> ValueMaxCallback;   // called each frame while it is pulled beyond its end

    RectObject* Content() const { return content_.get(); }
    void SetContent(RectObject* content) { content_ = content; }
    RectObject& ViewPort() const { return viewPort_ ? *viewPort_ : rectTransform(); }
    void SetViewPort(RectObject* viewPort) { viewPort_ = viewPort; }
    // Size of the view, as a fraction of the content's.
    const Vector2& VCProportion() const { return proportion_; }

    const Vector2& ScrollValue() const { return value_; }

    void CalcScrollValue() {
        if (content_) Record(CalcValue({}));
    }

    ScrollState scrollState() const { return state_; }
    bool isScrolling() const { return state_ == ScrollState::Scroll; }
    bool isTouching() const { return isTouching_; }
    bool isRecordSetToValue() const { return isRecordSetToValue_; }

    void ScrollToValue(const Vector2& value);   // with the next frame
    void ScrollToTop() { ScrollToValue({0, 0}); }
    void ScrollToBottom();
    // Moves a part of the content, from 0 to 1, to the view's upper left corner: at once, or with the next
    // update, when new content has its final size.
    void SetToValueImmediately(const Vector2& part);
    void SetToValue(const Vector2& part);
    void Turn(float notches) override;
    bool StopGliding() override;
    virtual void SetContentPosition(const Vector2& delta);   // moves the content to the left and upward
    // The position of `current` between min and max, from 0 to 1.
    static float CalcPull(float current, float min, float max);

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

protected:
    virtual Vector2 ContentSize() const { return content_->Size(); }
    virtual void NorInnerScroll(float seconds);   // gliding, after the finger was lifted within its ends
    void OnInit() override;
    void OnHide() override;

    Vector2 Masked(const Vector2& v) const { return {HorizontalScroll ? v.x : 0, VerticalScroll ? v.y : 0}; }
    Vector2 WayTo(const Vector2& value) const;   // distance from the current value
    void SetScrollState(ScrollState state) { state_ = state; }
    void SetHorizontalBar(UIScrollBar* bar);

    Vector2 scrollToTarget_;
    Vector2 stopVector_;   // the latest movement

private:
    Vector2 Passed() const;   // how far the content has moved from its upper left end
    Vector2 CalcValue(const Vector2& delta);
    Vector2 ValueOf(const Vector2& part);   // the value with this part of the content in the view's corner
    void Record(const Vector2& value);
    void UpdateProportion();
    bool IsHeld() const;
    void Step(float seconds);
    void OnUpdateStopping(float seconds);
    void MoveToValue();
    void FollowBottom();

    Weak<RectObject> content_, viewPort_;
    Weak<UIScrollBar> horizontalBar_, verticalBar_;
    // How far the content can be pulled beyond its ends, as a fraction of the view.
    float elasticAreaParam_ = 0.3f;
    Vector2 value_, proportion_{1, 1};
    Vector2 hidden_;   // size of the content that doesn't fit into the view
    Vector2 track_;    // the same, or the view's size if everything fits
    ScrollState state_ = ScrollState::Idle;
    Vector2 speed_;   // speed of gliding, in units per second
    bool isTouching_ = false;
    int finger_ = -1;   // the latest finger
    bool isRecordSetToValue_ = false, needCalcRecordSetToValue_ = false;
    Vector2 recordDesignValue_, recordSetToValue_;   // the requested part, and its value
};

std::span<const EnumText> EnumTexts(UIScroll::UIScrollMovementType);
}   // namespace GameUI

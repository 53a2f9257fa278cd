#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIScrollBar;

// Moves a content under a view of it: by a finger, one to one and a little beyond its ends, from where it
// springs back; or to a place that the screen asks for. A chat stays at its newest line as long as the player
// leaves it there.
//
//     UIScroll Letters content=LetterList verticalBar=Bar
//         + UIRectMask2D
//         UIList LetterList anchor=topbar ...
//
// A UIScrollRect does with less what most lists need: it has neither bars nor places to go to.
//
// Its values count how much of the way has passed, along each axis: 0 at the left and upper end, 1 at the
// others.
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
    float Damping = 0.1f;          // of its speed, that a gliding content loses with each 30th of a second
    float ElasticSpeed = 10;       // of the way back, each second
    bool KeepBottom = false;       // follows what grows at its end
    bool IsScrollBottom = false;   // it is there, and stays
    bool IsAutoBackToTop = true;   // when it is hidden

    Multicast<const Vector2&> OnValueChanged;
    Callback<void(const Vector2&)> ValueChangeCallback;
    Callback<void(const Vector2&)> ValueMaxCallback;   // each frame while it is pulled beyond its end

    RectObject* Content() const { return content_.get(); }
    void SetContent(RectObject* content) { content_ = content; }
    RectObject& ViewPort() const { return viewPort_ ? *viewPort_.get() : rectTransform(); }
    void SetViewPort(RectObject* viewPort) { viewPort_ = viewPort; }
    const Vector2& VCProportion() const { return proportion_; }   // of the view to the content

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
    // Brings that part of the content to the view's upper left corner: at once, or once all that has just
    // been put into it has its size.
    void SetToValueImmediately(const Vector2& part);
    void SetToValue(const Vector2& part);
    void Turn(float notches) override;
    bool Halt() override;
    virtual void SetContentPosition(const Vector2& delta);   // to the left and upwards
    // What part of the way from min to max lies behind `current`.
    static float CalcPull(float current, float min, float max);

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

protected:
    virtual Vector2 ContentSize() const { return content_.get()->Size(); }
    virtual void NorInnerScroll(float seconds);   // let go within its ends
    void OnInit() override;
    void OnHide() override;

    Vector2 Masked(const Vector2& v) const { return {HorizontalScroll ? v.x : 0, VerticalScroll ? v.y : 0}; }
    Vector2 WayTo(const Vector2& value) const;   // from the present one
    void SetScrollState(ScrollState state) { state_ = state; }
    void SetHorizontalBar(UIScrollBar* bar);

    Vector2 scrollToTarget_;
    Vector2 stopVector_;   // its latest step

private:
    Vector2 Passed() const;   // the content's way from its upper left end
    Vector2 CalcValue(const Vector2& delta);
    Vector2 ValueOf(const Vector2& part);   // with that part of the content in the view's corner
    void Record(const Vector2& value);
    void UpdateProportion();
    bool IsHeld() const;
    void Step(float seconds);
    void OnUpdateStopping(float seconds);
    void Update_SetToValue();
    void FollowBottom();

    Weak<RectObject> content_, viewPort_;
    Weak<UIScrollBar> horizontalBar_, verticalBar_;
    float elasticAreaParam_ = 0.3f;   // of the view, how far the content can be pulled beyond its ends
    Vector2 value_, proportion_{1, 1};
    Vector2 hidden_;   // what of the content has no room in the view
    Vector2 track_;    // that, or the view's size where all has room
    ScrollState state_ = ScrollState::Idle;
    Vector2 speed_;   // with which it glides on, in units a second
    bool isTouching_ = false;
    int finger_ = -1;   // that came last
    bool isRecordSetToValue_ = false, needCalcRecordSetToValue_ = false;
    Vector2 recordDesignValue_, recordSetToValue_;   // the part asked for, and its value
};
std::span<const EnumText> EnumTexts(UIScroll::UIScrollMovementType);
}   // namespace GameUI

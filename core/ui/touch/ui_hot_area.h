#pragma once
#include "core/ui/touch/ui_hot_area_group.h"
#include "core/ui/ui_component.h"
#include "core/ui/ui_events.h"
#include <tuple>

namespace GameUI {
// Makes its control touchable, and passes gestures to the control's listeners. A finger belongs to the hot
// area that it touched first until it is lifted.
class UIHotArea : public UIToolComponent, public IUIHotAreaElement {
public:
    HAS_FIELDS;

    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    // A finger is down that has touched this area since it was last hidden.
    bool HasFinger() const { return fingers_ > 0; }
    bool Selectable() const { return interactable_ && !Of<IUISelectable>().empty(); }
    const ListenerRef<IUIHotAreaGroup>& HotAreaGroup() const { return group_.group; }

    bool Visiable() const override { return UIToolComponent::Visiable(); }
    RectObject* Trans() const override { return &OwnerRect(); }
    bool Covers(const Vector2& screenPoint, const Camera* camera) const override;
    bool Raycast(const Vector2& screenPoint, const Camera* camera) override;
    UIHotArea* AsHotArea() override { return this; }

    void OnGesture(const Gesture& gesture);
    // Whether a dragging finger still presses the control: it is still on it, and nothing around it scrolls.
    bool IsPressedBy(const Gesture& drag) const;
    void OnDragInGesture(GestureDragIn& drag);
    void OnBeSelected();
    void OnDeSelected();
    void OnForceTransformParentChanged() { SetHotAreaGroup(); }

    void OnInit(UIComponent& host) override;
    void OnStart() override;
    void OnEnd() override;
    void OnHide() override;
    void OnDispose() override;
    void OnSiblingChanged() override;
    void WhenParentChanged() override { SetHotAreaGroup(); }

private:
    template <class... Interfaces> using Lists = std::tuple<std::vector<ListenerRef<Interfaces>>...>;

    template <class I> std::vector<ListenerRef<I>>& Of() {
        return std::get<std::vector<ListenerRef<I>>>(lists_);
    }

    template <class I> const std::vector<ListenerRef<I>>& Of() const {
        return std::get<std::vector<ListenerRef<I>>>(lists_);
    }

    template <class I, class Event> void Tell(bool (I::*method)(Event&), Event& event);
    template <class I> void Pass(bool (I::*method)(const Gesture&), const Gesture& gesture);
    Ref<UIHotArea> Around() const;   // the area around it that gets the same touches
    void Register(Object& listener);
    void SetHotAreaGroup();

    Lists<IUITouchDownEvent, IUITouchUpEvent, IUITouchMotionEvent, IUIDragEvent, IUIClickEvent, IUISwipeEvent,
          IUIPointCloudEvent, IUILongPressEvent, IUILongPressEndEvent, IUIPinchEvent, IUIPointEvent,
          IUIDragInEvent, IUISelectable>
        lists_;
    ListenerRef<IUICustomRaycast> customRaycast_;   // the last one registered
    UIHotAreaGroupHelper::Found group_;
    Vector4 reach_;   // how far it extends beyond its control: left, bottom, right, top
    bool interactable_ = true;
    bool disallowTransmitEventToParent_ = false;
    bool started_ = false;
    int fingers_ = 0;
    Weak<UIHotArea> halted_;   // was gliding when it was touched: the touch only stops it
};

// The hot area that the player selected last: the input field that gets typed text.
class UISelectableManager : public TSingleton<UISelectableManager> {
public:
    UIHotArea* Current() const { return current_ ? current_.get() : nullptr; }
    void SetCurrent(UIHotArea* hotArea);   // selects none if it isn't selectable

private:
    Weak<UIHotArea> current_;
};
}   // namespace GameUI

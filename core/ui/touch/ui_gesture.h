/*
 * Passes the touch calls of a hot area on to listeners, so that a screen can react without a
 * component class of its own. The overrides hand their event to Tell(), which raises the matching
 * multicast while the component is active and returns whether it did. Because the class implements
 * IUITouchDownEvent, HitByFinger() takes its object for a control that reacts, even with no
 * listener added.
 */
#pragma once
#include "base/multicast.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
// An area whose touches the screen handles itself: area->onTouchDown.Add(bind<&ShopPanel::OnDown>(this)).
class UIGesture final : public UIInteractableComponent,
                        public IUITouchDownEvent,
                        public IUITouchUpEvent,
                        public IUIClickEvent,
                        public IUIDragEvent,
                        public IUISwipeEvent,
                        public IUIPointCloudEvent,
                        public IUITouchMotionEvent,
                        public IUIDragInEvent,
                        public IUILongPressEvent,
                        public IUILongPressEndEvent,
                        public IUIPinchEvent,
                        public IUIPointEvent {
public:
    int UIType() const override { return 7; }

    using Heard = Multicast<const Gesture&>;
    Heard onTouchDown, onTouchUp, onTouchTap, onTouchDrag, onTouchSwipe, onTouchPointCloud, onTouchMotion,
        onLongPress, onLongPressEnd, onPinchGesture, onPointHover;
    // Unlike the others, its listeners get a record that they can change. UIGestureManager sets
    // the record's Gesture to null once it has told the areas, so a listener must use that pointer
    // during the call.
    Multicast<GestureDragIn&> onTouchDragIn;

    bool OnUITouchDown(const Gesture& gesture) override { return Tell(onTouchDown, gesture); }
    bool OnUITouchUp(const Gesture& gesture) override { return Tell(onTouchUp, gesture); }
    bool OnUIClick(const Gesture& gesture) override { return Tell(onTouchTap, gesture); }
    bool OnUIDrag(const Gesture& gesture) override { return Tell(onTouchDrag, gesture); }
    bool OnUISwipe(const Gesture& gesture) override { return Tell(onTouchSwipe, gesture); }
    bool OnUIPointCloud(const Gesture& gesture) override { return Tell(onTouchPointCloud, gesture); }
    bool OnUITouchMotion(const Gesture& gesture) override { return Tell(onTouchMotion, gesture); }
    bool OnUIDragIn(GestureDragIn& drag) override { return Tell(onTouchDragIn, drag); }
    bool OnUILongPress(const Gesture& gesture) override { return Tell(onLongPress, gesture); }
    bool OnUILongPressEnd(const Gesture& gesture) override { return Tell(onLongPressEnd, gesture); }
    bool OnUIPinch(const Gesture& gesture) override { return Tell(onPinchGesture, gesture); }
    bool OnUIPointHover(const Gesture& gesture) override { return Tell(onPointHover, gesture); }

private:
    // Event is deduced as const Gesture or as GestureDragIn, so one template serves both kinds.
    // The result is true for an active component even if nobody listens.
    template <class Listeners, class Event> bool Tell(Listeners& listeners, Event& event) {
        if (!Active()) return false;
        listeners(event);
        return true;
    }
};
}   // namespace GameUI

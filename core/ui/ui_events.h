#pragma once
#include "engine/input/input.h"
#include "engine/render/camera.h"

namespace GameUI {
class UIHotArea;

// The path of a dragging finger over the controls, as reported to those that it passes.
enum class GestureDragInPhase : int { DragNone, DragIn, DragHover, DragOut, DragEnd };

struct GestureDragIn {
    int Finger = -1;
    const ::Gesture* Gesture = nullptr;   // the latest one; only valid during the call
    GestureDragInPhase Phase = GestureDragInPhase::DragNone;
    std::vector<Ref<UIHotArea>> listHotArea;   // in order; null where there was none
    Ref<UIHotArea> FirstHotArea, LastHotArea;
    Ref<UIHotArea> Myself;   // the area that is being notified

    void AddHotArea(const Ref<UIHotArea>& hotArea);
    void Reset();
};

// Interfaces that a control implements to get touches: class UIButton : public …, IUITouchDownEvent. Its hot
// area finds them by itself. The functions return whether they have used the event, which isn't evaluated so
// far.
#define UI_EVENT(Interface, Method, Event)                                                                   \
    class Interface {                                                                                        \
    public:                                                                                                  \
        virtual bool Method(Event& event) = 0;                                                               \
                                                                                                             \
    protected:                                                                                               \
        ~Interface() = default;                                                                              \
    };
// These four are also sent to the control around it that scrolls or drags its children:
// IUIResponseChildrenEvent.
UI_EVENT(IUITouchDownEvent, OnUITouchDown, const Gesture)
UI_EVENT(IUITouchUpEvent, OnUITouchUp, const Gesture)   // wherever the finger is by then
UI_EVENT(IUITouchMotionEvent, OnUITouchMotion, const Gesture)
UI_EVENT(IUIDragEvent, OnUIDrag, const Gesture)

UI_EVENT(IUIClickEvent, OnUIClick, const Gesture)
UI_EVENT(IUISwipeEvent, OnUISwipe, const Gesture)
UI_EVENT(IUIPointCloudEvent, OnUIPointCloud, const Gesture)   // the finger has drawn a shape
UI_EVENT(IUILongPressEvent, OnUILongPress, const Gesture)
UI_EVENT(IUILongPressEndEvent, OnUILongPressEnd, const Gesture)
UI_EVENT(IUIPinchEvent, OnUIPinch, const Gesture)
UI_EVENT(IUIPointEvent, OnUIPointHover, const Gesture)   // phase: the pointer has entered or left the control
UI_EVENT(IUIDragInEvent, OnUIDragIn, GestureDragIn)
#undef UI_EVENT

// Has the final say on whether a point hits the control.
class IUICustomRaycast {
public:
    virtual bool Raycast(const Vector2& screenPoint, const Camera* camera) = 0;

protected:
    ~IUICustomRaycast() = default;
};

// Notified when the player selects it, or something else: for input fields.
class IUISelectable {
public:
    virtual void OnBeSelected() = 0;
    virtual void OnDeSelected() = 0;

protected:
    ~IUISelectable() = default;
};

// Lets other objects get its events, too.
class IUIHaveEventProcessor {
public:
    virtual std::vector<Object*> EventProcessorEnumerator() = 0;

protected:
    ~IUIHaveEventProcessor() = default;
};

class IUIResponseChildrenEvent {   // also gets the touches of its children
public:
    // Stops gliding. Returns true if it was gliding: the touch then has no other effect.
    virtual bool StopGliding() { return false; }

protected:
    ~IUIResponseChildrenEvent() = default;
};

class IUIWheelEvent {   // gets the mouse wheel while the pointer is on it
public:
    virtual void Turn(float notches) = 0;

protected:
    ~IUIWheelEvent() = default;
};

class IUIDisallowTransmitParentEvent {   // doesn't pass touches on to the controls around it
protected:
    ~IUIDisallowTransmitParentEvent() = default;
};
}   // namespace GameUI

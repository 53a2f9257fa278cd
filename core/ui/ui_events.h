#pragma once
#include "engine/input/input.h"
#include "engine/render/camera.h"

namespace GameUI {
class UIHotArea;

// The way of a dragging finger over the controls, as those it passes are told of it.
enum class GestureDragInPhase : int { DragNone, DragIn, DragHover, DragOut, DragEnd };
struct GestureDragIn {
    int Finger = -1;
    const ::Gesture* Gesture = nullptr;   // the latest; for as long as the call
    GestureDragInPhase Phase = GestureDragInPhase::DragNone;
    std::vector<Ref<UIHotArea>> listHotArea;   // in their order; empty where there was none
    Ref<UIHotArea> FirstHotArea, LastHotArea;
    Ref<UIHotArea> Myself;   // who is told now

    void AddHotArea(const Ref<UIHotArea>& hotArea);
    void Reset();
};

// What a control implements to be told what fingers do on it: class UIButton : public …, IUITouchDownEvent.
// Its hot area finds out by itself. The results tell whether it made use of it; nobody has asked so far.
#define UI_EVENT(Interface, Method, Event)                                                                   \
    class Interface {                                                                                        \
    public:                                                                                                  \
        virtual bool Method(Event& event) = 0;                                                               \
                                                                                                             \
    protected:                                                                                               \
        ~Interface() = default;                                                                              \
    };
// These four also reach the control around it that scrolls or drags its children: IUIResponseChildrenEvent.
UI_EVENT(IUITouchDownEvent, OnUITouchDown, const Gesture)
UI_EVENT(IUITouchUpEvent, OnUITouchUp, const Gesture)   // wherever the finger is by then
UI_EVENT(IUITouchMotionEvent, OnUITouchMotion, const Gesture)
UI_EVENT(IUIDragEvent, OnUIDrag, const Gesture)

UI_EVENT(IUIClickEvent, OnUIClick, const Gesture)
UI_EVENT(IUISwipeEvent, OnUISwipe, const Gesture)
UI_EVENT(IUIPointCloudEvent, OnUIPointCloud, const Gesture)   // a shape was drawn
UI_EVENT(IUILongPressEvent, OnUILongPress, const Gesture)
UI_EVENT(IUILongPressEndEvent, OnUILongPressEnd, const Gesture)
UI_EVENT(IUIPinchEvent, OnUIPinch, const Gesture)
UI_EVENT(IUIPointEvent, OnUIPointHover, const Gesture)   // phase: a pointer came over it, or left it
UI_EVENT(IUIDragInEvent, OnUIDragIn, GestureDragIn)
#undef UI_EVENT

// Has the last word on whether a point hits it.
class IUICustomRaycast {
public:
    virtual bool Raycast(const Vector2& screenPoint, const Camera* camera) = 0;

protected:
    ~IUICustomRaycast() = default;
};
// Is told when the player turns to it, and to something else: input fields.
class IUISelectable {
public:
    virtual void OnBeSelected() = 0;
    virtual void OnDeSelected() = 0;

protected:
    ~IUISelectable() = default;
};
// Lets others listen to its fingers, too.
class IUIHaveEventProcessor {
public:
    virtual std::vector<Object*> EventProcessorEnumerator() = 0;

protected:
    ~IUIHaveEventProcessor() = default;
};
class IUIResponseChildrenEvent {   // takes part in what fingers do on its children
public:
    // Stops what glides by itself. True: it did, and the finger that has done so means nothing else.
    virtual bool Halt() { return false; }

protected:
    ~IUIResponseChildrenEvent() = default;
};
class IUIWheelEvent {   // is turned by the mouse's wheel while the pointer is on it
public:
    virtual void Turn(float notches) = 0;

protected:
    ~IUIWheelEvent() = default;
};
class IUIDisallowTransmitParentEvent {   // keeps it from those around it
protected:
    ~IUIDisallowTransmitParentEvent() = default;
};
}   // namespace GameUI

#pragma once
#include "base/event_dispatcher.h"
#include "core/events/event_with.h"

// The own events of an object, such as an actor or a room: those whose events.ids names its class. Raising
// one returns after all its listeners have been called.
template <class Self> class EventSource {
public:
    void AddEventListener(int event, const EventHandler& handler) { events_.AddListener(event, handler); }

    void RemoveEventListener(int event, const EventHandler& handler) {
        events_.RemoveListener(event, handler);
    }

    void RaiseEvent(int event, const EventArg& argument = {}) {
        events_.RaiseEvent(event, static_cast<Self*>(this), argument);
    }

    // The same for events that the compiler checks.
    template <class T, class Bus, auto Method>
    void AddEventListener(EventWith<T, Bus> event, const Bound<Method>& handler) {
        events_.AddListener(NumberFor<Self, Method>(event), handler);
    }

    template <class T, class Bus, class... Value> void RaiseEvent(EventWith<T, Bus> event, Value&&... value) {
        static_cast<Self*>(this)->RaiseEvent(NumberOn<Self>(event), event.Argument(value...));
    }

protected:
    TEventDispatcher events_;
};

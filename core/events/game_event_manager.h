#pragma once
#include "base/event_dispatcher.h"
#include "base/singleton.h"

// Events by number, for everybody who listens. A raise returns when all have heard it.
template <class T> class EventManager : public TSingleton<T> {
public:
    void AddEventListener(int eventID, const EventHandler& handler) { events_.AddListener(eventID, handler); }
    void RemoveEventListener(int eventID, const EventHandler& handler) {
        events_.RemoveListener(eventID, handler);
    }
    void RaiseEvent(int eventID, const EventArg& raiser = {}, const EventArg& args = {}) {
        events_.RaiseEvent(eventID, raiser, args);
    }
    void Dispose() override {
        TSingleton<T>::Dispose();
        events_.Clear();
    }

private:
    TEventDispatcher events_;
};

// Those of the application and the battle. Panels and the lobby use UIEventManager.
class GameEventManager : public EventManager<GameEventManager> {};

#pragma once
#include "base/event_dispatcher.h"
#include "base/singleton.h"

// Events of the application and the battle, by number, for everybody who listens. A raise returns when all
// have heard it. Panels and the lobby use UIEventManager.
class GameEventManager : public TSingleton<GameEventManager> {
public:
    void AddEventListener(int eventID, const EventHandler& handler) { events_.AddListener(eventID, handler); }
    void RemoveEventListener(int eventID, const EventHandler& handler) {
        events_.RemoveListener(eventID, handler);
    }
    void RaiseEvent(int eventID, const EventArg& raiser = {}, const EventArg& args = {}) {
        events_.RaiseEvent(eventID, raiser, args);
    }
    void Dispose() override {
        TSingleton::Dispose();
        events_.Clear();
    }

private:
    TEventDispatcher events_;
};

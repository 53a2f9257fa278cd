#pragma once
#include "base/callback.h"
#include "base/event_arg.h"
#include "base/listeners.h"
#include <unordered_map>

// Listeners of events: callbacks, or objects that handle all their events in one place.
using EventHandler = Callback<void(const EventArg& sender, const EventArg& e)>;

struct IEventHandler {
    virtual void OnEvent(int EventID, const EventArg& sender, const EventArg& e) = 0;
};

// Events by number. RaiseEvent returns after all listeners of that number have been called. An exception from
// one of them reaches the raiser, and the rest are not called.
template <class Listener> class EventDispatcher {
public:
    // Adds the event before play starts, so that its first listener needs no allocation.
    void PreCacheListener(int eventID) { events_.try_emplace(eventID); }
    void AddListener(int eventID, const Listener& listener) { events_[eventID].Add(listener); }

    void RemoveListener(int eventID, const Listener& listener) {
        if (const auto event = events_.find(eventID); event != events_.end()) event->second.Remove(listener);
    }

    void RaiseEvent(int eventID, const EventArg& raiser, const EventArg& e = {}) {
        if (const auto event = events_.find(eventID); event != events_.end())
            event->second.ForEach([&](const Listener& listener) { Call(listener, eventID, raiser, e); });
    }

    void Clear() {
        for (auto& [id, listeners] : events_) listeners.Clear();
    }

    void Dispose() { events_.clear(); }

private:
    static void Call(const EventHandler& handler, int, const EventArg& sender, const EventArg& e) {
        handler(sender, e);
    }

    static void Call(const ListenerRef<IEventHandler>& handler, int id, const EventArg& sender,
                     const EventArg& e) {
        handler->OnEvent(id, sender, e);
    }

    std::unordered_map<int, Listeners<Listener>> events_;
};

using TEventDispatcher = EventDispatcher<EventHandler>;
using TEventDispatcherEx = EventDispatcher<ListenerRef<IEventHandler>>;

#pragma once
#include "base/event_dispatcher.h"
#include "base/singleton.h"
#include "core/events/event_with.h"

class DynamicCharacter;

// Dispatches events by number. Raising an event returns after all its listeners have been called.
template <class T> class EventManager : public TSingleton<T> {
public:
    void AddEventListener(int eventID, const EventHandler& handler) { events_.AddListener(eventID, handler); }

    void RemoveEventListener(int eventID, const EventHandler& handler) {
        events_.RemoveListener(eventID, handler);
    }

    void RaiseEvent(int eventID, const EventArg& raiser = {}, const EventArg& args = {}) {
        events_.RaiseEvent(eventID, raiser, args);
    }

    // The same for events that the compiler checks.
    template <class E, class Bus, auto Method>
    void AddEventListener(EventWith<E, Bus> event, const Bound<Method>& handler) {
        events_.AddListener(NumberFor<T, Method>(event), handler);
    }

    template <class E, class Bus, class... Value>
    void RaiseEvent(EventWith<E, Bus> event, const EventArg& raiser = {}, Value&&... value) {
        events_.RaiseEvent(NumberOn<T>(event), raiser, event.Argument(value...));
    }

    void Dispose() override {
        TSingleton<T>::Dispose();
        events_.Clear();
    }

private:
    TEventDispatcher events_;
};

// The events of the application and the battle. Panels and the lobby use UIEventManager.
class GameEventManager : public EventManager<GameEventManager> {};

// Shortcut for raising an event of the application and the battle without a sender.
template <class T, class... Value> void Raise(EventWith<T, GameEventManager> event, Value&&... value) {
    GameEventManager::Instance().RaiseEvent(event, {}, value...);
}

// Events sent to one actor by id. They reach the actor that has the id now, or are dropped if there is none.
// The battle connects this to its actors.
struct IChannelEventHandler {
    virtual void ChannelEventHandler(int eventID, int actorID, const EventArg& args) = 0;

protected:
    ~IChannelEventHandler() = default;
};

class ActorMsgChannelEventManager : public TSingleton<ActorMsgChannelEventManager> {
public:
    using Handler = ListenerRef<IChannelEventHandler>;

    void AddEventListener(const Handler& handler) { handlers_.Add(handler); }
    void RemoveEventListener(const Handler& handler) { handlers_.Remove(handler); }

    void RaiseEvent(int eventID, int actorID, const EventArg& args = {}) {
        handlers_.ForEach(
            [&](const Handler& handler) { handler->ChannelEventHandler(eventID, actorID, args); });
    }

    template <class T, class Bus, class... Value>
    void RaiseEvent(EventWith<T, Bus> event, int actorID, Value&&... value) {
        RaiseEvent(NumberOn<DynamicCharacter>(event), actorID, event.Argument(value...));
    }

    void Dispose() override {
        TSingleton::Dispose();
        handlers_.Clear();
    }

private:
    Listeners<Handler> handlers_;
};

// Its event numbers are actor ids. An event means that its sender, another actor, has that id from now on;
// effects attached to the old actor move to the new one.
class FXBindTargetEventManager : public EventManager<FXBindTargetEventManager> {};

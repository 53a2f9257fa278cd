#pragma once
#include "base/event_dispatcher.h"
#include "base/event_with.h"
#include "base/singleton.h"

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
    // The same for events whose argument the compiler checks.
    template <class E, auto Method> void AddEventListener(EventWith<E> event, const Bound<Method>& handler) {
        AddEventListener(EventFor<Method>(event), EventHandler(handler));
    }
    template <class E, class... Value>
    void RaiseEvent(EventWith<E> event, const EventArg& raiser = {}, Value&&... value) {
        RaiseEvent(int(event), raiser, event.Argument(value...));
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
    template <class T, class... Value> void RaiseEvent(EventWith<T> event, int actorID, Value&&... value) {
        RaiseEvent(int(event), actorID, event.Argument(value...));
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

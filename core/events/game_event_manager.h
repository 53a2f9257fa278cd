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

// The events of the application and the battle. Panels and the lobby use UIEventManager.
class GameEventManager : public EventManager<GameEventManager> {};

// The events of one actor, by his id: an event goes to whoever has that id now, and to nobody when there is
// none. The battle connects it to its actors.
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
    void Dispose() override {
        TSingleton::Dispose();
        handlers_.Clear();
    }

private:
    Listeners<Handler> handlers_;
};

// Here the events' numbers are ids of actors: another actor, the raiser, has that id from now on. Effects
// that sit on an actor follow it by this.
class FXBindTargetEventManager : public EventManager<FXBindTargetEventManager> {};

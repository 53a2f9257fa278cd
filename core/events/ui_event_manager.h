#pragma once
#include "base/listeners.h"
#include "base/singleton.h"
#include "core/events/event_with.h"
#include <mutex>
#include <unordered_map>
#include <vector>

// Dispatches events of the lobby and the panels, by number, with one argument. If a listener fails, the error
// is logged and the others are still called.
class UIEventManager : public TSingleton<UIEventManager> {
public:
    using Listener = Callback<void(const EventArg&)>;

    void AddEventListener(int eventType, const Listener& listener);

    template <class T, class Bus, auto Method>
    void AddEventListener(EventWith<T, Bus> event, const Bound<Method>& listener) {
        AddEventListener(NumberFor<UIEventManager, Method>(event), Listener(listener));
    }

    void RemoveEventListener(int eventType, const Listener& listener);
    void RaiseUIEvent(int eventType, const EventArg& param = {});
    bool HasListeners(int eventType) const;   // whether it has any listeners

    // Raises an event on the main thread, in this frame or the next, in the order of the calls. Can be called
    // from any thread.
    void RaiseAsyncEvent(int eventType, OwnedEventArg param = {});

    template <class T, class Bus> void RaiseAsyncEvent(EventWith<T, Bus> event, OwnedEventArg param = {}) {
        RaiseAsyncEvent(NumberOn<UIEventManager>(event), std::move(param));
    }

    void OnUpdate();   // called by the main loop

    void Clear() { listeners_.clear(); }

    void Dispose() override {
        TSingleton::Dispose();
        Clear();
    }

private:
    struct AsyncEvent {
        int eventType;
        OwnedEventArg param;
    };
    std::unordered_map<int, Listeners<Listener>> listeners_;
    std::vector<int> raising_;
    std::mutex mutex_;
    std::vector<AsyncEvent> queue_;   // protected by the mutex
};

// Shortcut for raising an event of the lobby and the panels.
template <class T, class... Value> void Raise(EventWith<T> event, Value&&... value) {
    UIEventManager::Instance().RaiseUIEvent(event, event.Argument(value...));
}

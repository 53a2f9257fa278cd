#pragma once
#include "base/event_with.h"
#include "base/listeners.h"
#include "base/singleton.h"
#include <mutex>
#include <unordered_map>
#include <vector>

// Dispatches events of the lobby and the panels, by number, with one argument. If a listener fails, the error
// is logged and the others are still called.
class UIEventManager : public TSingleton<UIEventManager> {
public:
    using Listener = Callback<void(const EventArg&)>;

    void AddEventListener(int eventType, const Listener& listener) { listeners_[eventType].Add(listener); }
    template <class T, auto Method> void AddEventListener(EventWith<T> event, const Bound<Method>& listener) {
        AddEventListener(EventFor<Method>(event), Listener(listener));
    }
    void RemoveEventListener(int eventType, const Listener& listener);
    void RaiseUIEvent(int eventType, const EventArg& param = {});
    bool HasListeners(int eventType) const;   // whether it has any listeners

    // Raises an event on the main thread, in this frame or the next, in the order of the calls. Can be called
    // from any thread.
    void RaiseAsyncEvent(int eventType, OwnedEventArg param = {});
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
inline void Raise(int event, const EventArg& argument = {}) {
    UIEventManager::Instance().RaiseUIEvent(event, argument);
}
template <class T, class... Value> void Raise(EventWith<T> event, Value&&... value) {
    Raise(int(event), event.Argument(value...));
}

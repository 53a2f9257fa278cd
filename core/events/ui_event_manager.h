#pragma once
#include "base/event_arg.h"
#include "base/listeners.h"
#include "base/singleton.h"
#include <mutex>
#include <unordered_map>
#include <vector>

// Events of the lobby and the panels, by number, with one argument. An error of a listener is reported, and
// the others hear the event all the same.
class UIEventManager : public TSingleton<UIEventManager> {
public:
    using Listener = Callback<void(const EventArg&)>;

    void AddEventListener(int eventType, const Listener& listener) { listeners_[eventType].Add(listener); }
    void RemoveEventListener(int eventType, const Listener& listener);
    void RaiseUIEvent(int eventType, const EventArg& param = {});
    bool IsHeard(int eventType) const;   // does anybody listen to it now?

    // Raises an event from any thread: it is heard in the next frame, or still in this one, in the order of
    // these calls.
    void RaiseAsyncEvent(int eventType, OwnedEventArg param = {});
    void OnUpdate();   // by the main loop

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
    std::vector<AsyncEvent> queue_;   // under the mutex
};

// What everybody writes to tell the lobby and the panels of something.
inline void Raise(int event, const EventArg& argument = {}) {
    UIEventManager::Instance().RaiseUIEvent(event, argument);
}

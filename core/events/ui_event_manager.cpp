/*
 * Delivers numbered events to their listeners, either at once through RaiseUIEvent or later
 * through a queue that OnUpdate empties. The mutex guards only the queue, so RaiseAsyncEvent can
 * be called from other threads, while listeners_ and raising_ belong to the thread that runs
 * OnUpdate.
 */
#include "core/events/ui_event_manager.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "engine/text/localization.h"

void UIEventManager::AddEventListener(int eventType, const Listener& listener) {
    listeners_[eventType].Add(listener);
}

void UIEventManager::RemoveEventListener(int eventType, const Listener& listener) {
    if (const auto event = listeners_.find(eventType); event != listeners_.end())
        event->second.Remove(listener);
}

void UIEventManager::RaiseUIEvent(int eventType, const EventArg& param) {
    // raising_ holds the events whose listeners are being called. Listeners may raise other
    // events, but a circle such as A, B, A is reported.
    if (std::find(raising_.begin(), raising_.end(), eventType) != raising_.end())
        GameLogging::Fatal(FatalDefine::RaiseCircle, LocalText("CantRaiseSameEeventWhenOtherNotComplete"),
                           eventType);
    const auto event = listeners_.find(eventType);
    if (event == listeners_.end()) return;
    raising_.push_back(eventType);
    event->second.ForEach([&](const Listener& listener) {
        // Catching inside the loop lets the other listeners still get the event. An exception that
        // left this method would skip the erase below, and later raises would be reported as
        // circles.
        try {
            listener(param);
        } catch (const std::exception& error) {
            GameLogging::FatalFormatStackTrace(eventType, "A listener to event {0} failed: {1}", eventType,
                                               error.what());
        }
    });
    std::erase(raising_, eventType);
}

bool UIEventManager::HasListeners(int eventType) const {
    const auto event = listeners_.find(eventType);
    // An entry stays in the map after its last listener is removed, so finding it isn't enough.
    return event != listeners_.end() && event->second.Any();
}

void UIEventManager::RaiseAsyncEvent(int eventType, OwnedEventArg param) {
    const std::lock_guard lock(mutex_);
    queue_.push_back({eventType, std::move(param)});
}

void UIEventManager::OnUpdate() {
    // A listener that queues its own event again must not stop the frame.
    constexpr std::size_t maxEventsPerFrame = 100'000;
    std::size_t handledCount = 0;
    for (std::vector<AsyncEvent> events; handledCount < maxEventsPerFrame; events.clear()) {
        {
            // The lock ends before the listeners run, since they may queue events themselves.
            const std::lock_guard lock(mutex_);
            events.swap(queue_);
        }
        if (events.empty()) return;
        // The limit is checked between batches, so a batch of 150,000 is still handled whole.
        handledCount += events.size();
        for (const AsyncEvent& event : events) RaiseUIEvent(event.eventType, event.param);
    }
    GameLogging::Error("{0} queued events in one frame; handling the rest in the next one", handledCount);
}

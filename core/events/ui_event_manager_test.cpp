/*
 * Checks the order in which raised events reach their listeners: when a listener raises another
 * event, when another thread does, and when an event keeps raising itself.
 */
#include "base/test_listener.h"
#include "core/events/ui_event_manager.h"
#include "core/start/app_fixture.h"
#include <thread>

namespace {
class UIEventThreads : public App {
protected:
    TestListener<void(int)> Listen(int event, const TestListener<void(int)>& listener) {
        events.AddEventListener(event, listener);
        return listener;
    }

    UIEventManager& events = UIEventManager::Instance();
};

TEST_F(UIEventThreads, ReachAllListenersDespiteErrors) {
    const auto again = Listen(1, [&](int value) {
        Say(std::to_string(value));
        if (value > 0) events.RaiseUIEvent(1, value - 1);
    });
    const auto broken = Listen(1, [](int) { throw std::runtime_error("no panel"); });
    const auto last = Listen(1, [](int) { Say("last"); });
    // The nested raise finishes before the outer one goes on: 1, then 0 and its last, then the
    // outer last. The broken listener throws in both rounds.
    events.RaiseUIEvent(1, 1);
    EXPECT_EQ(Taken(), "1 0 last last ");
    EXPECT_TRUE(Logged("no panel"));
    EXPECT_TRUE(Logged("4004"));
}

TEST_F(UIEventThreads, QueuedEventsKeepTheirOrder) {
    int expected = 0, wrong = 0;
    const auto ear = Listen(1, [&](int value) {
        wrong += value != expected++;
        if (value == 99) events.RaiseAsyncEvent(1, 100);   // still delivered in the same frame
    });
    std::thread thread([this] {
        for (int i = 0; i < 100; ++i) events.RaiseAsyncEvent(1, i);
    });
    thread.join();
    // All hundred events are queued by now, so the 0 shows that the other thread delivered none of
    // them.
    EXPECT_EQ(expected, 0);
    events.OnUpdate();
    EXPECT_EQ(expected, 101);
    EXPECT_EQ(wrong, 0);
}

TEST_F(UIEventThreads, EndlessRequeuingDoesntBlockTheFrame) {
    const auto ear = Listen(1, [&](int value) { events.RaiseAsyncEvent(1, value); });
    events.RaiseAsyncEvent(1, 0);
    // Each delivery queues the next event, so this returns only if OnUpdate limits what it handles
    // in one frame.
    events.OnUpdate();
    EXPECT_TRUE(Logged("handling the rest in the next one"));
}
}   // namespace

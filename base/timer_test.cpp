/*
 * Checks timers by the calls they make: a test hands callbacks of named listeners to a manager,
 * lets frames pass with Run() and compares the log or the time left. A log entry is a listener's
 * name followed by the milliseconds left when it was called. An update fires the timers that had
 * run out before it, so a duration of 0 gives "a0" in the first frame.
 */
#include "base/timer.h"
#include <functional>
#include <gtest/gtest.h>

namespace {
using Calls = std::vector<std::string>;

struct TimerTest : testing::Test {
    struct Listener : Object {
        Listener(Calls& c, std::string n) : calls(c), name(std::move(n)) {}
        Calls& calls;
        std::string name;
        std::function<void()> then;

        void On(int left) {
            calls.push_back(name + std::to_string(left));
            // The call is logged first, so the log keeps the order of the calls whatever `then`
            // does to the timers.
            if (then) then();
        }
    };

    const Ref<TimerManagerBase> timers = make<TimerManagerBase>();
    // Declared before the listeners, which refer to it and are destroyed first.
    Calls calls;
    std::map<std::string, Ref<Listener>> listeners;

    // Creates the listener on first use. The map holds it, so erasing its entry destroys it.
    Listener& Named(const std::string& name) {
        Ref<Listener>& listener = listeners[name];
        if (!listener) listener = make<Listener>(calls, name);
        return *listener;
    }

    TimePassedDelegate Call(const std::string& name) { return bind<&Listener::On>(&Named(name)); }

    // Empties the log first, so the result covers just these frames. The update reaches other
    // managers than `timers` too.
    Calls Run(int frames, float seconds) {
        calls.clear();
        for (int i = 0; i < frames; ++i) TimerManagerBase::StaticUpdate(seconds);
        return calls;
    }
};

TEST_F(TimerTest, FiresInTheUpdateAfterItExpires) {
    const Ref<ITimer> timer = timers->AddTimer(1000, Call("a"), true);
    // 31 frames of 33 ms take 1023 ms off the 1000, but the timer doesn't fire yet.
    EXPECT_EQ(Run(31, 0.033f), Calls());
    EXPECT_EQ(timer->Left(), -23);
    EXPECT_EQ(Run(1, 0.033f), Calls{"a-23"});
    // The loop starts from the full 1000 again: neither the overrun of 23 ms nor the firing
    // frame's own 33 ms count.
    EXPECT_EQ(timer->Left(), 1000);
    EXPECT_EQ(Run(1, 5), Calls());
    EXPECT_EQ(Run(3, 0.1f), Calls{"a-4000"});   // a long frame fires it only once
}

TEST_F(TimerTest, OneShotsFireOnceAndFreeSlotsAreReused) {
    timers->AddTimer(0, Call("a"));
    const Ref<ITimer> b = timers->AddTimer(0, Call("b"));
    timers->AddTimer(0, Call("c"));
    timers->RemoveTimer(b);
    timers->AddTimer(0, Call("d"));
    // By now d has the slot of b, so removing b again must not hit d.
    timers->RemoveTimer(b);
    timers->RemoveTimer(nullptr);
    timers->ResetTimer(nullptr, 1);
    EXPECT_EQ(Run(3, 0.033f), (Calls{"a0", "d0", "c0"}));
}

TEST_F(TimerTest, TruncatesFrameTimesToMilliseconds) {
    const Ref<ITimer> timer = timers->AddTimer(1000, Call("a"));
    Run(1, 251 / 1000.0f);
    EXPECT_EQ(timer->Left(), 750);   // 251 / 1000 * 1000 is just below 251 as a float
}

TEST_F(TimerTest, CallbacksCanAddAndRemoveTimers) {
    Ref<ITimer> looping, other;
    Named("a").then = [&] {
        timers->RemoveTimer(looping);
        timers->RemoveTimer(other);
        timers->AddTimer(0, Call("new"));
    };
    looping = timers->AddTimer(0, Call("a"), true);
    other = timers->AddTimer(0, Call("b"));
    EXPECT_EQ(Run(1, 0.033f), Calls{"a0"});
    EXPECT_EQ(Run(3, 0.033f), Calls{"new0"});   // the loop had already passed its slot

    Named("c").then = [&] {
        timers->Clear();
        timers->AddTimer(0, Call("kept"));
    };
    timers->AddTimer(0, Call("c"));
    timers->AddTimer(0, Call("b"));
    EXPECT_EQ(Run(3, 0.033f), (Calls{"c0", "kept0"}));
}

TEST_F(TimerTest, CanBeStoppedByItsOwnCallback) {
    const Ref<ITimer> timer = timers->AddTimer(50, Call("a"), true);
    Named("a").then = [&] { timer->Stop(); };
    // The first frame uses up the 50 ms, the second fires, and the stop holds for the other seven.
    EXPECT_EQ(Run(9, 0.05f), Calls{"a0"});
    Named("a").then = {};
    timer->Restart();
    EXPECT_EQ(timer->Left(), 50);
    EXPECT_EQ(Run(2, 0.05f), Calls{"a0"});
}

TEST_F(TimerTest, CallbacksAddedWhileFiringRunNextTime) {
    const Ref<ITimer> timer = timers->AddTimer(0, Call("a"), true);
    Named("a").then = [&] { timer->AddCallBack(Call("a")); };
    EXPECT_EQ(Run(1, 0.033f), Calls{"a0"});
    // Both callbacks run now, and each adds one more that has to wait again.
    EXPECT_EQ(Run(1, 0.033f), (Calls{"a0", "a0"}));
}

TEST_F(TimerTest, ForgetsDestroyedListeners) {
    const Ref<ITimer> timer = timers->AddTimer(0, Call("a"), true);
    timer->AddCallBack(Call("b"));
    EXPECT_EQ(Run(1, 0.033f), (Calls{"a0", "b0"}));
    // A delegate doesn't keep its listener alive, so a drops out while b goes on.
    listeners.erase("a");
    EXPECT_EQ(Run(1, 0.033f), Calls{"b0"});
    listeners.clear();
    Run(1, 0.033f);
    timer->AddCallBack(Call("c"));   // the timer has already removed itself
    EXPECT_EQ(Run(2, 0.033f), Calls());
}

TEST_F(TimerTest, TimersEndWithTheirManager) {
    Ref<SceneTimerProxy> scene = make<SceneTimerProxy>();
    const Ref<TimerManagerBase> after = make<TimerManagerBase>();
    after->AddTimer(0, Call("after"));
    // Ends and releases the manager that is just calling it. Its other timers and the late one
    // must stay silent, while the managers after it still get their turn.
    Named("scene").then = [&] {
        scene->Dispose();
        scene->AddTimer(0, Call("late"));
        scene = nullptr;
    };
    scene->AddTimer(0, Call("scene"), true);
    scene->AddTimer(0, Call("scene"));
    TimerManager::Instance().AddTimer(0, Call("global"));
    EXPECT_EQ(Run(3, 0.033f), (Calls{"scene0", "after0", "global0"}));

    timers->AddTimer(0, Call("a"));
    TimerManagerBase::StaticDispose();
    EXPECT_EQ(Run(2, 0.033f), Calls());
}
}   // namespace

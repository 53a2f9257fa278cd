/*
 * Checks two kinds of timers by moving time by hand. The fixture moves a fake time, then the
 * client's clock, then the timer, so results depend on how time is cut into steps: one update
 * starts the countdown, and a later one ends it. The last test drives a timer manager directly and
 * counts the calls that each listener received.
 */
#include "base/simple_timer.h"
#include "base/system_time.h"
#include "base/unused/timer_handler.h"
#include <functional>
#include <gtest/gtest.h>

namespace {
struct Listener : Object {
    std::vector<std::int64_t> calls;
    std::function<void()> then;

    void On(int time) {
        calls.push_back(time);
        if (then) then();
    }

    // For timers whose callback gets no time; only the number of calls matters there.
    void OnAction() { On(0); }
};

using Calls = std::vector<std::int64_t>;

// Controls the client's clock, and updates the timer at every step.
struct SimpleTimerTest : testing::Test {
    FakeTime real;
    ClientSimpleTimer timer;
    const Ref<Listener> listener = make<Listener>();
    const TimePassedDelegate call = bind<&Listener::On>(listener.get());

    SimpleTimerTest() { Clocks::Client().Init(); }

    void Pass(int milliseconds) {
        real.Pass(milliseconds);
        Clocks::Client().Update();
        timer.OnUpdate();
    }
};

TEST_F(SimpleTimerTest, CountsFromItsFirstUpdate) {
    timer.OnStart(1000, call);
    EXPECT_FALSE(timer.IsRunning());
    for (int step : {0, 500, 500}) Pass(step);
    EXPECT_EQ(timer.LifeTime(), 0);
    EXPECT_EQ(listener->calls, Calls());   // it must be strictly later
    for (int step : {1, 5000, 5000}) Pass(step);
    EXPECT_EQ(listener->calls, Calls{1000});
    timer.Restart();   // does nothing: the period has been cleared
    for (int i = 0; i < 3; ++i) Pass(2000);
    EXPECT_EQ(listener->calls, Calls{1000});
}

TEST_F(SimpleTimerTest, LoopsRestartAtTheNextUpdate) {
    Calls times;
    listener->then = [&] { times.push_back(Clocks::Client().Now()); };
    timer.OnStart(1000, call, true);
    timer.OnUpdate();
    for (int i = 0; i < 36; ++i) Pass(100);
    // The first period ends at 1000, and the call comes at 1100, the first step after it. The
    // update at 1200 starts the next period, which ends at 2200, so the calls are 1200 apart.
    EXPECT_EQ(times, (Calls{1100, 2300, 3500}));
    timer.Clear();
    for (int i = 0; i < 36; ++i) Pass(100);
    EXPECT_EQ(times.size(), 3u);
}

TEST_F(SimpleTimerTest, CanBeRestartedWhileRunning) {
    timer.OnStart(1000, {});
    Pass(0);
    timer.OnStart(300, call);   // keeps the end time
    Pass(900);
    EXPECT_EQ(timer.LifeTime(), 100);
    timer.Restart();
    Pass(200);
    // The update at 1100 set the end to 1400, as the 200 that passed before it don't count.
    EXPECT_EQ(timer.LifeTime(), 300);
    Pass(301);
    EXPECT_EQ(listener->calls, Calls{300});
}

TEST_F(SimpleTimerTest, CanBeRestartedByItsOwnCallback) {
    listener->then = [&] { timer.OnStart(200, call); };
    timer.OnStart(100, call);
    for (int i = 0; i < 5; ++i) Pass(150);
    // The updates at 150 and 300 start and end the first countdown, those at 450 and 750 the
    // second.
    EXPECT_EQ(listener->calls, (Calls{100, 200}));
}

TEST(TimerHandler, KeepsOneTimerPerKey) {
    const Ref<TimerManagerBase> timers = make<TimerManagerBase>();
    const auto a = make<Listener>(), b = make<Listener>(), c = make<Listener>();
    Ref<TimerHandler> handler = make<TimerHandler>(timers);
    const auto run = [&] {
        for (int i = 0; i < 12; ++i) timers->Update(0.1f);
    };
    handler->AddTimer(7, 500, bind<&Listener::OnAction>(a.get()));
    handler->AddTimer(7, 800, bind<&Listener::OnAction>(b.get()));
    handler->AddTimer(8, 800, bind<&Listener::OnAction>(c.get()));
    EXPECT_TRUE(handler->RemoveTimerAction(8));
    EXPECT_FALSE(handler->RemoveTimerAction(8));
    run();
    EXPECT_FALSE(handler->RemoveTimerAction(7));

    b->then = [&] { handler->AddTimer(7, 0, bind<&Listener::OnAction>(a.get())); };
    handler->AddTimer(7, 0, bind<&Listener::OnAction>(b.get()));
    run();
    // The first timer of a was replaced by b's, and the one that b added for the same key from its
    // own callback wasn't kept.
    EXPECT_EQ(a->calls.size(), 0u);
    EXPECT_EQ(b->calls.size(), 2u);

    // Destroying the handler from a callback must also drop its other timers, here the one for a.
    c->then = [&] { handler = nullptr; };
    handler->AddTimer(9, 0, bind<&Listener::OnAction>(c.get()));
    handler->AddTimer(10, 0, bind<&Listener::OnAction>(a.get()));
    run();
    EXPECT_EQ(c->calls.size(), 1u);
    EXPECT_EQ(a->calls.size(), 0u);
}
}   // namespace

/*
 * Checks the clocks and their alarms without waiting. FakeTime moves the system time that RealTime
 * reads, while VirtualTime is driven by frame numbers of 50 ms each. Listener counts an alarm's
 * calls and can run an extra action inside the callback, which is how alarms are added and removed
 * during a tick.
 */
#include "base/game_time.h"
#include "base/system_time.h"
#include <functional>
#include <gtest/gtest.h>

namespace {
struct Listener : Object {
    int calls = 0;
    std::function<void(Alarm&)> then;

    void On(Alarm& alarm) {
        ++calls;
        // Inside the callback the alarm has expired but is still enabled; it is switched off after
        // the callback returns.
        EXPECT_TRUE(alarm.Expired() && alarm.Enable() && alarm.Left() >= 0);
        if (then) then(alarm);
    }

    Callback<void(Alarm&)> Call() { return bind<&Listener::On>(this); }
};

TEST(RealTime, AdvancesByElapsedTime) {
    FakeTime real;
    RealTime clock;
    real.Pass(33);
    EXPECT_EQ(clock.Now(), 0);
    clock.Update();
    clock.Update();
    EXPECT_EQ(clock.Now(), 33);
    EXPECT_EQ(clock.Frame(), 2);
    // The second Update came without any time passing, so the last tick was 0 ms long.
    EXPECT_EQ(clock.Elapse(), 0);
    clock.Calibration(1'700'000'000'000);
    real.Pass(5000);
    clock.Update();
    EXPECT_EQ(clock.Now(), 1'700'000'005'000);
    EXPECT_EQ(clock.Frame(), 1);
    EXPECT_TRUE(clock.Passed(1'700'000'005'000));
    // The result is cut to 32 bits: 3,000,000,000 - 4,294,967,296 = -1,294,967,296.
    EXPECT_EQ(clock.Left(clock.Now() + 3'000'000'000), -1'294'967'296);
    EXPECT_EQ(clock.Pass(clock.Now() + 3'000'000'000), 1'294'967'296);
}

TEST(RealTime, CountsOnWhenItsSourceWrapsAround) {
    FakeTime real;
    RealTime clock;
    // 60 days are 5,184,000,000 ms, beyond the 4,294,967,296 that 32 bits can count, so the source
    // wraps once.
    for (int day = 1; day <= 60; ++day) {
        real.Pass(86'400'000);
        clock.Update();
    }
    EXPECT_EQ(clock.Now(), 60LL * 86'400'000);
}

TEST(VirtualTime, AdvancesWithServerFrames) {
    VirtualTime clock;
    clock.Calibration(1234);
    // 1234 / 50 is 24 with 34 ms left over; Now() keeps them, so frame 25 leads to 1284.
    EXPECT_EQ(clock.Frame(), 24);
    clock.OnFrame(25);
    EXPECT_EQ(clock.Elapse(), 50);
    EXPECT_EQ(clock.Now(), 1284);
    clock.OnFrame(25);
    EXPECT_EQ(clock.Elapse(), 0);
    // A frame number may go back: two frames less take 100 ms off.
    clock.OnFrame(23);
    EXPECT_EQ(clock.Now(), 1184);
    clock.Update();
    EXPECT_EQ(clock.Now(), 1184);
}

TEST(Alarm, FiresOnceWhenItsTimeIsUp) {
    VirtualTime clock;
    const auto late = make<Listener>(), now = make<Listener>(), removed = make<Listener>();
    clock.OnFrame(10);
    // Frame 10 stands at 500 ms, so 3000 ms more are reached at 3500 ms, which is frame 70 and not
    // yet 69.
    const Ref<Alarm> alarm = clock.AddAlarm(3000, late->Call());
    clock.AddAlarm(0, now->Call());
    clock.RemoveAlarm(clock.AddAlarm(0, removed->Call()));
    clock.RemoveAlarm(nullptr);
    // The same frame again passes 0 ms, which is enough for an alarm with no delay.
    clock.OnFrame(10);
    EXPECT_EQ(now->calls, 1);
    clock.OnFrame(69);
    EXPECT_EQ(late->calls, 0);
    clock.OnFrame(70);
    clock.OnFrame(200);
    EXPECT_EQ(late->calls + now->calls + removed->calls, 2);
    EXPECT_FALSE(alarm->Enable());
}

TEST(Alarm, CallbacksCanAddAndRemoveAlarms) {
    VirtualTime clock;
    const auto first = make<Listener>(), second = make<Listener>(), added = make<Listener>();
    Ref<Alarm> other;
    first->then = [&](Alarm&) {
        // The other alarm is due in this same tick but comes later in the list, so switching it
        // off still stops it.
        clock.RemoveAlarm(other);
        clock.AddAlarm(100, added->Call());
        clock.AddAlarm(101, added->Call());
    };
    clock.AddAlarm(100, first->Call());
    other = clock.AddAlarm(100, second->Call());
    // Passes 100 ms, which also count for the two alarms added meanwhile: one reaches 0 and fires,
    // the other stands at -1.
    clock.OnFrame(2);
    EXPECT_EQ(second->calls, 0);
    EXPECT_EQ(added->calls, 1);   // an alarm that is added during a tick takes part in it
    clock.AddAlarm(0, first->Call());
    first->then = [&](Alarm&) { clock.Dispose(); };
    // The waiting alarm comes first in the list and fires; then the callback empties the list in
    // the middle of the tick.
    clock.OnFrame(3);
    clock.OnFrame(9);
    EXPECT_EQ(added->calls, 2);
}
}   // namespace

/*
 * Drives routines with the frames of a real Engine: the code before the first wait runs inside
 * Start, and the rest at frame ends. The Host component adds a letter to seen at its steps, so
 * comparing one string shows which steps ran and in what order.
 */
#include "base/log.h"
#include "engine/engine.h"
#include <gtest/gtest.h>

namespace {
struct Host : Component {
    std::string seen;

    Routine Count(float pause) {
        seen += 'a';
        co_await EndOfFrame{};
        seen += 'b';
        co_await Seconds{pause};
        seen += 'c';
    }

    Routine Outer() {
        co_await Count(0.5f);
        seen += 'd';
        bool ready = false;
        const std::size_t enough = 4;
        // Returns the old value of ready, so the condition fails on its first call even though
        // seen already has four letters. The routine therefore waits one more frame before 'e'.
        co_await Until{[&ready, this] { return std::exchange(ready, seen.size() >= enough); }};
        seen += 'e';
    }

    Routine Fails() {
        co_await EndOfFrame{};
        throw std::runtime_error("broken");
    }

    Routine FailsBelow() {
        try {
            co_await Fails();
        } catch (const std::runtime_error&) {
            seen += "caught";
        }
    }

    Routine StopsItself() {
        Engine::Get().Routines().Stop(*this);
        seen += '1';
        co_await EndOfFrame{};
        seen += '2';
    }

    void Ring() { seen += '!'; }
};

class Routines : public testing::Test {
protected:
    Engine engine;
    // Create puts the object below the engine's root, so engine must be declared before this
    // member.
    Host& host = SceneObject::Create("host").Add<Host>();
    RoutineRunner& routines = engine.Routines();
};

TEST_F(Routines, RunAtOnceAndThenAtFrameEnds) {
    const RoutineId id = routines.Start(host, host.Outer());
    std::string seen = host.seen;
    for (int i = 0; i < 8; ++i) {
        engine.Frame(0.25f);
        seen += '|' + host.seen;
    }
    // The first frame ends at 0.25, where the wait of 0.5 begins. It is over at 0.75, so 'c' and
    // 'd' both come in the third frame.
    EXPECT_EQ(seen, "a|ab|ab|abcd|abcde|abcde|abcde|abcde|abcde");
    EXPECT_FALSE(routines.Running(id));
}

TEST_F(Routines, StopByIdByNameAndWithTheirHost) {
    const RoutineId a = routines.Start(host, host.Count(0));
    routines.Start(host, host.Count(0), "limiter");
    routines.Stop(a);
    routines.Stop(host, "limiter");
    engine.Frame(1);
    EXPECT_EQ(host.seen, "aa");
    routines.Start(host, host.StopsItself());
    engine.Frame(1);
    EXPECT_EQ(host.seen, "aa1");
    const RoutineId last = routines.Start(host, host.Count(0));
    // Keeps the component's memory beyond the end of the frame, so that seen can still be read.
    Ref<Host> kept = &host;
    host.Owner().Destroy();
    engine.Frame(1);
    EXPECT_FALSE(routines.Running(last));
    EXPECT_EQ(kept->seen, "aa1a");
}

TEST_F(Routines, ErrorsReachTheAwaitingRoutineOrTheLog) {
    LogCapture log;
    routines.Start(host, host.FailsBelow());
    routines.Start(host, host.Fails());
    engine.Frame(1);
    EXPECT_EQ(host.seen, "caught");
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"/host: broken"});
}

TEST_F(Routines, DelayedCallsGoByGameTime) {
    routines.Delay<&Host::Ring>(host, 1);
    engine.SetTimeScale(0);
    engine.Frame(5);
    EXPECT_EQ(host.seen, "");
    engine.SetTimeScale(1);
    engine.Frame(1);
    EXPECT_EQ(host.seen, "!");
}
}   // namespace

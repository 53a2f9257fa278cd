#include "app/battle_road.h"
#include "battle/actors/character_director.h"
#include <benchmark/benchmark.h>
#include <ctime>

namespace {
double SecondsOfThisThread() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

struct BattleFrames : BattleRoad {
    void TestBody() override {}

    double Frame() {
        time.Pass(16);
        const double start = SecondsOfThisThread();
        engine.Frame(0.016f);
        const double seconds = SecondsOfThisThread() - start;
        UpdateServer();
        return seconds;
    }

    void Run(benchmark::State& state) {
        EnterBattle();
        if (HasFatalFailure()) return state.SkipWithError("There is no battle");
        server.Do([](DevServer::World& world) { world.battles.RunFrames(2400); });
        for (int i = 0; i < 300; ++i) Frame();
        for (auto _ : state) state.SetIterationTime(Frame());
        state.counters["actors"] = DynamicCharacterDirector::Current()->Count();
        TearDown();
    }
};

// A battle of ten players after two minutes, with everything that is shown in it, but without a display. A
// frame must take less than 4 ms of the main thread.
void BattleOfTen(benchmark::State& state) { BattleFrames().Run(state); }
BENCHMARK(BattleOfTen)->Unit(benchmark::kMicrosecond)->UseManualTime()->Iterations(1000);
}   // namespace

/*
 * Measures with Google Benchmark what an idle login scene costs per frame, after a start of the
 * client that is timed separately. The set-up runs once, in order: folders, engine, renderer,
 * preferences, texts, modules, sound and then the app. Frames are stepped until the login scene
 * has the focus, and only after a warm-up does the measured loop begin. The results are the
 * thread's CPU time per frame and two counters, for start time and allocations.
 */
#include "app/modules.h"
#include "base/count_allocations.h"
#include "core/app/scene_universe_mgr.h"
#include "core/assets/prefs_data_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "core/start/game_loader.h"
#include "engine/render/renderer.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"
#include "native/packages/test_folder.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <ctime>

namespace {
using Clock = std::chrono::steady_clock;

// CPU time, not wall time: while the thread sleeps or waits, this clock stands still. 2 s and
// 500000000 ns give 2.5.
double SecondsOfThisThread() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// The whole client with all its modules, from its start through the search for updates to the login scene,
// where nobody does anything. It must be there within a second; a frame there must allocate nothing and take
// less than 0.2 ms of the main thread.
void IdleLogin(benchmark::State& state) {
    const Clock::time_point start = Clock::now();
    const TestFolder home;
    FileManager::SetFolders({"assets", home / "data", home / "cache", home / "libs"});
    Engine engine;
    RecordingDevice device;
    const Ref<Renderer> renderer = make<Renderer>(device);
    PrefsDataManager::Open(home / "settings");
    LoadTexts("en");
    RegisterModules();
    WwiseController::Instance().InitWwise(false);
    GameApp& app = *GameLoader::GameAPP();

    const auto isLogin = [] {
        const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
        return scene && scene->sceneType() == SceneType::Login;
    };
    // The exchange yields the previous time and stores the new one, so the first frame's step
    // covers the whole set-up and later steps cover one frame each.
    for (Clock::time_point last = start; !isLogin();) {
        const Clock::time_point now = Clock::now();
        if (now - start > std::chrono::seconds(20)) return state.SkipWithError("The login scene never came");
        engine.Frame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
    }
    state.counters["start_ms"] = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    app.SetTargetFrameRate(1000000);
    // 500 steps of 0.01 s let 5 s of game time pass, so that one-off allocations in them stay out
    // of the count below.
    for (int frame = 0; frame < 500; ++frame) engine.Frame(0.01f);

    const std::size_t before = allocations;
    for (auto _ : state) {
        const double began = SecondsOfThisThread();
        engine.Frame(0.01f);
        state.SetIterationTime(SecondsOfThisThread() - began);
    }
    // kAvgIterations divides by the number of iterations: 10000 allocations in 5000 frames are
    // reported as 2.
    state.counters["allocations"] =
        benchmark::Counter(double(allocations - before), benchmark::Counter::kAvgIterations);
    engine.Quit();
    ResetSingletons();
}

BENCHMARK(IdleLogin)->Unit(benchmark::kMicrosecond)->UseManualTime()->Iterations(5000);
}   // namespace

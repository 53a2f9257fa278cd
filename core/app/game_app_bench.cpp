/*
 * Measures the time and the allocations of one idle frame of the client in the login scene. The
 * replaced operator new raises a counter, which is read before and after the timed loop. Starting
 * the client is timed separately, and the frames run before the loop keep work done on first use
 * out of the result.
 */
#include "core/app/game_app.h"
#include "core/app/scene_universe_mgr.h"
#include "core/assets/test_assets.h"
#include "core/sound/wwise_controller.h"
#include "engine/render/renderer.h"
#include <benchmark/benchmark.h>
#include <chrono>

// Every allocation of the program is counted.
namespace {
std::size_t allocations = 0;
}
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* const memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
// Sized deletes must end in free() too, because the memory comes from malloc().
void operator delete(void* memory, std::size_t) noexcept { operator delete(memory); }

namespace {
// The whole client in the login scene, with nobody doing anything. A frame is to allocate nothing, and to
// cost less than 0.2 ms.
void IdleFrame(benchmark::State& state) {
    TestAssets assets;
    using Clock = std::chrono::steady_clock;
    // Started after the test assets are set up, so start_ms covers the device, renderer, sound,
    // app and the first four frames.
    const Clock::time_point start = Clock::now();
    RecordingDevice device;
    const Ref<Renderer> renderer = make<Renderer>(device);
    WwiseController::Instance().InitWwise(false);
    GameApp& app = SceneObject::Create("GameApp").Add<GameApp>();
    Engine& engine = Engine::Get();
    for (int frame = 0; frame < 3; ++frame) engine.Frame(0.01f);
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
    engine.Frame(0.01f);
    state.counters["start_ms"] = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    // At a million frames a second, a frame's share is one microsecond, so a rate limit hardly
    // shows in the result.
    app.SetTargetFrameRate(1000000);
    for (int frame = 0; frame < 100; ++frame) engine.Frame(0.01f);

    const std::size_t before = allocations;
    for (auto _ : state) engine.Frame(0.01f);
    // The difference is divided by the iterations: 500 allocations in 1000 frames show as 0.5.
    state.counters["allocations"] =
        benchmark::Counter(double(allocations - before), benchmark::Counter::kAvgIterations);
    engine.Quit();
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond);
}   // namespace

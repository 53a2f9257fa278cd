/*
 * Times Engine::Frame() on one scene under different loads. Each benchmark makes a device and then
 * a Screen, whose constructor builds the objects and runs a first frame, so that the timed loops
 * leave this work out. Two of them only record the calls; the others draw into memory, either a
 * still picture or one where an object moves in each frame.
 */
#include "engine/engine.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
#include <benchmark/benchmark.h>

// Frames of a screen with 2,000 pictures on 40 panels.
namespace {
struct Screen {
    explicit Screen(RenderDevice& device) : renderer(make<Renderer>(device)) {
        RectObject& top = RectObject::Create("canvas");
        top.Add<Canvas>();
        VertexBuilder quad;
        quad.AddQuad({-5, -5}, {5, 5}, {}, {0, 0}, {1, 1});
        Mesh mesh;
        quad.CopyTo(mesh);
        for (int p = 0; p < 40; ++p) {
            RectObject& panel = RectObject::Create("panel", &top);
            panel.Add<Canvas>().overrideSorting = true;
            for (int i = 0; i < 50; ++i) {
                RectObject& object = RectObject::Create("picture", &panel);
                // Pictures are 10 wide and 12 apart, so they don't overlap: x runs from -300 to
                // 288, y from -240 to 228.
                object.SetAnchoredPosition({float(i * 12 - 300), float(p * 12 - 240)});
                auto& picture = object.Add<CanvasRenderer>();
                picture.SetMesh(mesh);
                picture.SetMaterialCount(1);
                lastPicture = &object;
            }
        }
        engine.Frame(0.02f);
    }

    // Declared before the renderer, so it is made first and destroyed after it.
    Engine engine;
    Ref<Renderer> renderer;
    RectObject* lastPicture = nullptr;
};

void Still(benchmark::State& state) {
    RecordingDevice device;
    Screen screen(device);
    for (auto _ : state) screen.engine.Frame(0.02f);
}

void OneComesAndGoes(benchmark::State& state) {
    RecordingDevice device;
    Screen screen(device);
    for (auto _ : state) {
        // Flips each time, so frames with 1,999 and 2,000 pictures take turns.
        screen.lastPicture->SetActive(!screen.lastPicture->Active());
        screen.engine.Frame(0.02f);
    }
}

// The same with real pixels, where nothing moves: the last picture is kept.
void StillPicture(benchmark::State& state) {
    OffscreenContext context;
    GlDevice device({1280, 720}, GlDevice::Screen::Memory);
    Screen screen(device);
    for (auto _ : state) screen.engine.Frame(0.02f);
}

template <bool merges> void Drawn(benchmark::State& state) {
    OffscreenContext context;
    struct Device : GlDevice {
        using GlDevice::GlDevice;
        // Lets the same scene be timed with and without merging.
        bool PrefersMergedCalls() const override { return merges; }
    } device({1280, 720}, GlDevice::Screen::Memory);
    Screen screen(device);
    float x = 0;
    for (auto _ : state) {
        // Without a move, the device could keep its last picture and there would be no drawing to
        // time.
        screen.lastPicture->SetAnchoredPosition({x += 0.1f, 0});
        screen.engine.Frame(0.02f);
    }
}

BENCHMARK(Still)->Unit(benchmark::kMicrosecond);
BENCHMARK(OneComesAndGoes)->Unit(benchmark::kMicrosecond);
BENCHMARK(StillPicture)->Unit(benchmark::kMicrosecond);
BENCHMARK(Drawn<false>)->Unit(benchmark::kMicrosecond);
BENCHMARK(Drawn<true>)->Unit(benchmark::kMicrosecond);
}   // namespace

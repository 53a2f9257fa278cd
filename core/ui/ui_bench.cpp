#include "base/count_allocations.h"
#include "core/ui/controls.h"
#include "core/ui/ui_panel.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/template.h"
#include <benchmark/benchmark.h>

namespace {
// 300 controls: 60 buttons with a picture and a text each, 60 cards, 60 texts.
std::string BigScreen() {
    std::string text = "UIPanel Big\n";
    for (int i = 0; i < 60; ++i) {
        const std::string at = std::to_string(i % 10 * 120 - 540) + "," + std::to_string(i / 10 * 110 - 275);
        const std::string n = std::to_string(i);
        text +=
            " UIImage Card" + n + " sprite=ui/panel type=Sliced size=116,106 color=#1c2636 at=" + at + "\n";
        text += " UIText Title" + n + " fontSize=18 size=110,40 text=\"Item no. " + n + "\" at=" + at + "\n";
        text += " UIButton Buy" + n + " size=100,44 Label.text=Buy at=" + at + "\n";
    }
    return text;
}

struct Stage {
    Stage() { GameUI::RegisterControls(); }
    Ref<GameUI::UIComponent> Open(const std::string& layout) {
        Ref<GameUI::UIComponent> made =
            GameUI::UIComponent::GetUIComponentFromSceneObject(LoadTemplate(layout, "big", nullptr));
        return GameUI::ShowPanel(dynamic_cast<GameUI::UIPanel*>(made.get()), nullptr);
    }
    Engine engine;
    RecordingDevice device;
    Ref<Renderer> renderer = make<Renderer>(device);
};

// From the layout's text to the first frame that shows it.
void OpenScreenOf300Controls(benchmark::State& state) {
    Stage stage;
    const std::string layout = BigScreen();
    stage.Open("UIPanel Small");
    stage.engine.Frame(0.02f);
    std::size_t made = 0;
    for (auto _ : state) {
        const std::size_t before = allocations;
        const auto panel = stage.Open(layout);
        stage.engine.Frame(0.02f);
        state.PauseTiming();
        made = allocations - before;
        GameUI::UIComponent::RecycleUIComponent(panel);
        stage.engine.Frame(0.02f);
        state.ResumeTiming();
    }
    state.counters["allocations"] = double(made);
}
BENCHMARK(OpenScreenOf300Controls)->Unit(benchmark::kMillisecond);

void FrameInWhichNothingChanges(benchmark::State& state) {
    Stage stage;
    stage.Open(BigScreen());
    for (int i = 0; i < 5; ++i) stage.engine.Frame(0.02f);
    const std::size_t before = allocations;
    for (auto _ : state) stage.engine.Frame(0.02f);
    state.counters["allocations"] = double(allocations - before);
}
BENCHMARK(FrameInWhichNothingChanges)->Unit(benchmark::kMicrosecond);
}   // namespace

/*
 * Measures what the UI costs in three cases: opening a big screen, a frame without changes, and
 * scrolling a long list. Each benchmark builds its own Stage, opens a layout on it and runs frames
 * of 0.02 seconds; the first two also report allocations, taken as differences of a running
 * counter.
 */
#include "base/count_allocations.h"
#include "core/panels/panel.h"
#include "core/ui/controls.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_panel.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/template.h"
#include <benchmark/benchmark.h>

using namespace GameUI;

namespace {
// 300 controls: 60 buttons, each with a picture and a text, 60 cards, 60 texts.
std::string BigScreen() {
    std::string text = "UIPanel Big\n";
    for (int i = 0; i < 60; ++i) {
        // Ten columns 120 apart and six rows 110 apart, centered on 0: i = 23 gives 3 * 120 - 540
        // = -180 and 2 * 110 - 275 = -55.
        const std::string position =
            std::to_string(i % 10 * 120 - 540) + "," + std::to_string(i / 10 * 110 - 275);
        const std::string n = std::to_string(i);
        text += " UIImage Card" + n +
                " sprite=ui/panel type=Sliced size=116,106 color=#1c2636 at=" + position + "\n";
        text += " UIText Title" + n + " fontSize=18 size=110,40 text=\"Item no. " + n + "\" at=" + position +
                "\n";
        text += " UIButton Buy" + n + " size=100,44 Label.text=Buy at=" + position + "\n";
    }
    return text;
}

struct Stage {
    Stage() { RegisterControls(); }

    Ref<UIComponent> Open(const std::string& layout) {
        Ref<UIComponent> component =
            UIComponent::GetUIComponentFromSceneObject(LoadTemplate(layout, "big", nullptr));
        // The layout's root has to be a UIPanel, otherwise the cast hands null to ShowPanel.
        return ShowPanel(dynamic_cast<UIPanel*>(component.get()), nullptr);
    }

    Engine engine;
    RecordingDevice device;
    // Made from device, so it must stay declared below it.
    Ref<Renderer> renderer = make<Renderer>(device);
};

// From reading the layout's text to the first frame that shows it.
void OpenScreenOf300Controls(benchmark::State& state) {
    Stage stage;
    const std::string layout = BigScreen();
    // A first, small screen keeps costs that arise only once out of the loop.
    stage.Open("UIPanel Small");
    stage.engine.Frame(0.02f);
    std::size_t count = 0;
    for (auto _ : state) {
        const std::size_t before = allocations;
        const auto panel = stage.Open(layout);
        stage.engine.Frame(0.02f);
        // Recycling the panel and the frame after it aren't timed, and count is taken before them,
        // so it covers the opening alone. Each round overwrites it: the last one is reported.
        state.PauseTiming();
        count = allocations - before;
        UIComponent::RecycleUIComponent(panel);
        stage.engine.Frame(0.02f);
        state.ResumeTiming();
    }
    state.counters["allocations"] = double(count);
}

BENCHMARK(OpenScreenOf300Controls)->Unit(benchmark::kMillisecond);

void FrameInWhichNothingChanges(benchmark::State& state) {
    Stage stage;
    stage.Open(BigScreen());
    for (int i = 0; i < 5; ++i) stage.engine.Frame(0.02f);
    const std::size_t before = allocations;
    for (auto _ : state) stage.engine.Frame(0.02f);
    // A sum over all measured frames, not an average per frame.
    state.counters["allocations"] = double(allocations - before);
}

BENCHMARK(FrameInWhichNothingChanges)->Unit(benchmark::kMicrosecond);

// A list of 1000 players that a finger scrolls by a row every third frame.
void ScrollThroughAThousandRows(benchmark::State& state) {
    struct Row : UIListItemBusiness {
        Ctl<UIText> nameText{this, "Name"}, levelText{this, "Level"}, stateText{this, "State"};

        void OnRefresh() override {
            const std::string number = std::to_string(Index());
            nameText->SetText("Player no. " + number);
            levelText->SetText(number);
            stateText->SetText(Index() % 2 ? "Online" : "Away");
        }
    };
    Stage stage;
    const auto panel = stage.Open(R"(UIPanel Players
 UIScrollRect View size=900,600 vertical content=Rows
  + UIRectMask2D
  UIList Rows anchor=topbar
   + UIGridLayout constraint=FixedColumnCount constraintCount=1 cellSize=900,80 verticalFit=PreferredSize
   UIListItem Row
    UIImage Back sprite=ui/panel type=Sliced anchor=fill
    UIImage Head sprite=ui/panel anchor=left size=70,70
    UIText Name size=300,40
    UIText Level anchor=left size=60,40
    UIText State anchor=right size=200,40
    UIButton Chat anchor=right size=100,44 Label.text=Chat
)");
    auto* const list = panel->Owner().Find("Rows")->Get<UIList>();
    list->CreateBusinessHandler = [] { return make<Row>(); };
    list->SetCount(1000);
    for (int i = 0; i < 5; ++i) stage.engine.Frame(0.02f);
    float place = 0;
    for (auto _ : state) {
        // At 27 units a frame, a row of 80 passes in about three. Starting over at 79000 keeps the
        // view's 600 units within the list's 1000 * 80 = 80000.
        place = std::fmod(place + 27, 79000.f);
        list->rectTransform().SetAnchoredPosition({0, place});
        stage.engine.Frame(0.02f);
    }
    // Guards against timing an empty view: at place 810 the top row is 10, and row 13 must exist,
    // as seven rows fit into the view.
    if (!list->GetListItemAtIndex(int(place / 80) + 3)) state.SkipWithError("the rows aren't there");
}

BENCHMARK(ScrollThroughAThousandRows)->Unit(benchmark::kMicrosecond);
}   // namespace

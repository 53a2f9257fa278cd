/*
 * Tests several widgets in small panels built from layout text: what they measure, draw and
 * display, and how they answer touches. The fixture adds a listener that counts calls. The tests'
 * own helper classes write logs, which show the order of the calls they get from markers and
 * exhibition images.
 */
#include "core/panels/panel_stage.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/effects/ui_value_widgets.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Widgets : testing::Test, PanelStage {
    struct Listener : Object {
        int calls = 0;
        void OnOver() { ++calls; }
    };

    // bind gets a plain pointer, so the fixture holds the listener for the whole test.
    const Ref<Listener> listener = make<Listener>();
};

TEST_F(Widgets, SpriteTextsAreMeasuredAndPlaced) {
    Show("UIPanel P\n UISpriteText Score text=1:30 charSep=2 size=400,100");
    auto& score = Find<UISpriteText>("Score");
    const float wide = score.preferredWidth();
    const auto drawn = DrawnBy("Score");
    ASSERT_EQ(drawn.size(), 1u);
    const auto& v = drawn[0].mesh->vertices;
    // Four characters with four corners each.
    ASSERT_EQ(v.size(), 16u);
    // The text starts half its width to the left of the origin, so it is centred there.
    EXPECT_EQ(v[0].position.XY(), (Vector2{-wide / 2, -32}));
    EXPECT_EQ(v[4].position.x, v[3].position.x + 2);
    score.SetText("");   // doesn't change the display
    EXPECT_EQ(score.preferredWidth(), wide);
    score.SetText("\xE9\xBB\x98");   // no such letter
    // No glyph was added, so just the subtracted charSep of 2 remains.
    EXPECT_EQ(score.preferredWidth(), -2);
}

TEST_F(Widgets, ClocksCountUpAndDown) {
    Show(R"(
UIPanel P
    UIText Down
        + UIClockText
    UIText Up
        + UIClockText clockDir=Up
)");
    auto &down = Find<UIClockText>("Down"), &up = Find<UIClockText>("Up");
    const auto text = [&](const char* name) { return Find<UIText>(name).text(); };
    // 3725 seconds are 62 minutes and 5 seconds; this format has no hours.
    down.SetClock(3725, ClockType::MinSec);
    // A clock that counts up gets its starting time, here five seconds ago.
    up.SetClock(Clocks::Client().Now() - 5000, ClockType::Custom, {}, "for {0} s");
    down.StartClock();
    up.StartClock();
    Frames();
    EXPECT_EQ(text("Down"), "62:05");
    EXPECT_EQ(text("Up"), "for 5 s");
    // The clock is still running, so the new time needs no StartClock.
    down.SetClock(2, ClockType::Custom, bind<&Listener::OnOver>(listener.get()));
    Seconds(2);
    EXPECT_EQ(text("Down"), "0");
    // The display reaches 0 before the callback comes.
    EXPECT_EQ(listener->calls, 0);
    Seconds(3);
    EXPECT_EQ(listener->calls, 1);
    down.PauseClock();
    EXPECT_EQ(text("Down"), "0");
    down.StopClock();
    EXPECT_EQ(text("Down"), "");
}

TEST_F(Widgets, MarkersAreSpreadAlongTheirBar) {
    struct Stage : DynamicSliderBusiness {
        explicit Stage(std::string& log) : log(log) {}
        void OnInit(UIListItem&) override { log += "new "; }
        void OnRefresh(int index) override { log += std::to_string(index) + " "; }
        std::string& log;
    };
    Show(R"(
UIPanel P
    DynamicSlider Stages template=Stage length=300
        UIListItem Stage
    UICustomSlider Bar mask=Fill barImg=End
        UIComponent Fill size=200,10
        UIImage End
)");
    auto& stages = Find<DynamicSlider>("Stages");
    std::string log;
    stages.BusinessBinder = [&] { return make<Stage>(log); };
    stages.SetCount(3);
    // All missing markers are created before the first one is refreshed.
    EXPECT_EQ(log, "new new new 0 1 2 ");
    ASSERT_EQ(stages.Children().size(), 4u);   // the first one is the template
    // Child 2 is the second of three markers: 1/2 of 300.
    EXPECT_EQ(stages.Children()[2]->UiRect().PositionUi().x, 150);
    log.clear();
    // This refreshes marker 0, -1 is ignored, and 2 brings back an idle marker, so the log shows
    // no new one.
    stages.SetCount(1);
    stages.SetCount(-1);
    stages.SetCount(2);
    EXPECT_EQ(log, "0 0 1 ");
    EXPECT_FALSE(stages.Children()[3]->Active());

    auto& bar = Find<UICustomSlider>("Bar");
    // The end marker stays hidden until the degree is above 0.
    EXPECT_FALSE(Find<UIImage>("End").Active());
    bar.SetDegree(0.5f);
    EXPECT_EQ(Find<UIComponent>("Fill").UiRect().Size().x, 100);
    EXPECT_EQ(Find<UIImage>("End").UiRect().PositionUi().x, 100);
}

// Logs shows, drags to the right and the end. Between Show and Hide it offers a white texture, so
// that the image has something to draw.
struct Director : IExhibitionDirector {
    std::string log;
    // The method Texture hides the type of that name in this class, hence the leading colons.
    Ref<::Texture> filmed;

    void Show(int actorId, int initYaw, int sceneId, const Vector3&) override {
        log += Format("{0}@{1}/{2} ", actorId, initYaw, sceneId);
        filmed = Texture::White();
    }

    void Hide() override { filmed = nullptr; }
    void Update(float) override {}
    void Dispose() override { log += "end "; }
    Ref<::Texture> Texture() const override { return filmed; }
    bool OnUITouchDown(const Gesture&) override { return true; }
    bool OnUITouchUp(const Gesture&) override { return true; }

    bool OnUIDrag(const Gesture& gesture) override {
        log += gesture.move.x > 0 ? "turned " : "";
        return true;
    }

    bool OnUIClick(const Gesture& gesture) override {
        // Both coordinates are divided by the width, so they keep the same scale.
        touched = gesture.position / Renderer::ScreenSize().x;
        return true;
    }

    Vector2 touched;   // in widths of the screen
};

TEST_F(Widgets, TouchesHitHeroesWhereTheyAreDrawn) {
    const auto director = make<Director>();
    Ports::ExhibitionDirector::Create = [&](CoreUtil*) { return director; };
    Show("UIPanel P\n UIExhibitionImage Hero size=300,100 preserveAspect sceneId=2 actorId=101\n  + "
         "UIHotArea");
    // The film spans 100 of the 300 units, from -50 to 50 around the middle, so 25 to the right is
    // 75 / 100 of its width.
    finger.Tap(Middle("Hero") + Vector2{25, 0});   // the film is square, and fills the middle third
    Frames(2);
    EXPECT_NEAR(director->touched.x, 0.75f, 0.02f);
}

TEST_F(Widgets, HeroesAreShownAndTurned) {
    const auto director = make<Director>();
    Ports::ExhibitionDirector::Create = [&](CoreUtil*) { return director; };
    Show("UIPanel P\n UIExhibitionImage Hero sceneId=2 actorId=101 initYaw=30\n  + UIHotArea");
    auto& hero = Find<UIExhibitionImage>("Hero");
    EXPECT_EQ(DrawnBy("Hero").size(), 1u);
    finger.Drag(Middle("Hero"), Middle("Hero") + Vector2{40, 0}, 2);
    Frames(4);
    // With actor 0, nothing is drawn.
    hero.SetActorId(0);
    Frames();
    EXPECT_TRUE(DrawnBy("Hero").empty());
    hero.SetActorId(7);
    // Disposing the panel also disposes the director, which logs the final end.
    hero.Owner().Get<UIComponent>()->Parent()->Dispose();
    // Only the start and the end of the log are compared, since one drag may log several turns.
    EXPECT_TRUE(director->log.starts_with("101@30/2 turned ")) << director->log;
    EXPECT_TRUE(director->log.ends_with("7@30/2 end ")) << director->log;
}
}   // namespace

/*
 * Plays a user's finger, mouse and keys against sliders, switches, toggles, drop-down lists and
 * the guide's cover, and checks what they report and show. Each test builds a small panel from
 * text, moves the finger and lets some frames pass, as controls react during frames. Callbacks and
 * sound events are written to one log, so their order is checked along with their content.
 */
#include "base/test_listener.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/forms/ui_toggle.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_throughable_area.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct ValueControls : testing::Test, TestStage {
    struct Listener : Object {
        std::string log;
        void OnSlider(UISlider&, float value) { log += Format("{0:F2} ", value); }
        void OnSwitch(int state, bool on) { log += Format("{0}{1} ", state, on ? "+" : "-"); }
        void OnToggle(UIToggle& toggle) { log += toggle.Key + " "; }
    };

    // Sound events are noted at the point where the controller asks about them, which puts them in
    // the same log as the callbacks.
    ValueControls() {
        WwiseController::Instance().IsVoicePackageEvent = [this](const std::string& event) {
            listener->log += event + " ";
            return false;
        };
    }

    // Empties the log as it reads it, so each check sees only what has happened since the last
    // one.
    std::string Told() { return std::exchange(listener->log, {}); }

    // Starts from the middle of the left side and adds a part of the bottom side: 0 is the left
    // end, 1 the right end, and 2 lies a whole width beyond it.
    Vector2 At(std::string_view name, float part) {   // a point along its width
        const auto corners = dynamic_cast<RectObject&>(Object(name)).WorldCorners();
        const Vector3 middle = (corners[0] + corners[1]) / 2;
        return UIRoot::Instance().Camera()->WorldToScreen(middle + (corners[3] - corners[0]) * part).XY();
    }

    const Ref<Listener> listener = make<Listener>();
};

TEST_F(ValueControls, SlidersFollowTheFinger) {
    Show("UIPanel P\n UISlider Volume maxValue=10");
    auto& slider = Find<UISlider>("Volume");
    slider.onValueChanged.Add(bind<&Listener::OnSlider>(listener.get()));
    EXPECT_EQ(Told(), "");
    finger.Press(At("HandleArea", 0.5f));
    Frames();
    EXPECT_EQ(Told(), "5.00 ");
    // Two frames pass but the value is reported once, since the finger rests after its move.
    finger.Move(At("HandleArea", 0.75f));
    Frames(2);
    EXPECT_EQ(Told(), "7.50 ");
    // Far past the right end, the value stops at the maximum of 10.
    finger.Move(At("HandleArea", 2));
    finger.Lift();
    Frames(3);
    EXPECT_EQ(Told(), "10.00 ");
    // The handle doesn't jump if it is held at its side.
    finger.Press(At("HandleArea", 1) - Vector2{20, 0});
    // Press and move are both 20 pixels left of their marks, so the handle travels exactly half
    // the width, from 10 to 5.
    finger.Move(At("HandleArea", 0.5f) - Vector2{20, 0});
    finger.Lift();
    Frames(3);
    EXPECT_NEAR(slider.value(), 5, 0.01f);
    Told();
    slider.SetInteractable(false);
    Tap("Volume");
    EXPECT_EQ(Told(), "");
}

TEST_F(ValueControls, ATapAnywhereTurnsAnOptionOnAndOff) {
    Show("UIPanel P\n UISlider Music wholeNumbers");
    auto& slider = Find<UISlider>("Music");
    // With whole numbers from 0 to 1 a tap flips the value wherever it lands: the two taps at 0.5
    // give opposite results. Six flips end at the value it started with.
    for (const float part : {0.5f, 0.5f, 0.1f, 0.1f, 0.9f, 0.9f}) {
        const float before = slider.value();
        finger.Tap(At("HandleArea", part));
        Frames(3);
        EXPECT_EQ(slider.value(), 1 - before) << part;
    }
    finger.Press(At("HandleArea", 0.1f));   // it can still be dragged
    finger.Move(At("HandleArea", 0.9f));
    Frames(2);
    finger.Move(At("HandleArea", 0.1f));
    Frames(2);
    // Checked before the finger lifts: out to 0.9 and back to 0.1 follows the finger, and doesn't
    // flip the value as a tap would.
    EXPECT_EQ(slider.value(), 0);
    finger.Lift();
}

// A finger that moves slightly while it presses, on screens of any size.
TEST(Trembling, FingersStillPressControls) {
    for (const float height : {720.f, 1080.f, 2160.f}) {
        TestStage stage({height * 16 / 9, height});
        int clicks = 0;
        const TestListener onClick = [&] { ++clicks; };
        stage.Show("UIPanel P\n UISlider Music wholeNumbers\n UIButton Ok at=0,200 size=120,72");
        stage.Find<UIButton>("Ok").onClick.Add(onClick);
        const auto press = [&](const Vector2& at, float units) {
            // Distances are given for a screen 720 high and grow with it: 14 units are 14 pixels
            // there, but 42 at a height of 2160.
            stage.finger.Drag(at, at + Vector2(units, 0) * (height / 720));
            stage.Frames(8);
        };
        // The finger starts 24 units left of the middle and ends 16 left of it. It never crosses
        // the middle, so the 1 expected below comes from the tap and not from the finger's place.
        press(stage.Middle("Music") - Vector2(height / 30, 0), 8);
        press(stage.Middle("Ok"), 14);
        EXPECT_EQ(stage.Find<UISlider>("Music").value(), 1) << height;
        EXPECT_EQ(clicks, 1) << height;
    }
}

TEST_F(ValueControls, SlidersKeepTheirRange) {
    Show("UIPanel P\n UISlider S");
    auto& slider = Find<UISlider>("S");
    // The value is set last, so that it is limited by the new range and not by the one of the
    // previous call.
    const auto set = [&](float min, float max, bool isWhole, float value) {
        slider.SetMinValue(min);
        slider.SetMaxValue(max);
        slider.SetWholeNumbers(isWhole);
        slider.SetValue(value);
        return slider.value();
    };
    // Halves go to the even neighbour: 2.5 becomes 2, while 3.5 becomes 4.
    EXPECT_EQ(set(0, 10, true, 2.5f), 2);
    EXPECT_EQ(set(0, 10, true, 3.5f), 4);
    EXPECT_EQ(set(0, 10, false, 12), 10);
    EXPECT_EQ(set(5, 10, false, 1), 5);
    set(3, 3, false, 3);
    // A range from 3 to 3 has no length to divide by; the result must be 0 and not NaN.
    EXPECT_EQ(slider.normalizedValue(), 0);
    set(0, 1, false, 0.25f);
    // At a quarter of the range, the upper anchor shows the fill's length only if it grows to the
    // right or upward. From right to left the fill ends at the right edge, so its upper anchor
    // stays at 1.
    for (const auto& [direction, end] : {std::pair{UIDirection::LeftToRight, Vector2{0.25f, 1}},
                                         {UIDirection::RightToLeft, {1, 1}},
                                         {UIDirection::BottomToTop, {1, 0.25f}}}) {
        slider.SetDirection(direction);
        EXPECT_EQ(slider.fillRect()->AnchorMax(), end);
    }
}

TEST_F(ValueControls, SlidersShowTheImageOfTheirValue) {
    Show(R"(
UIPanel P
    UISlider S images=I0,I1,I2,I3 delaySoundEvent=300 btnText=low;high
        UIImage I0
        UIImage I1
        UIImage I2
        UIImage I3
        UIText Text2
)");
    EXPECT_EQ(Find<UIText>("Text2").text(), "high");
    auto& slider = Find<UISlider>("S");
    const auto lit = [&](float value) {
        slider.SetValue(value);
        std::string names;
        for (const char* name : {"I0", "I1", "I2", "I3"})
            if (Find<UIImage>(name).Active()) names += name;
        return names;
    };
    // 0.24 still belongs to the first of four images and 0.25 to the second; the maximum shows the
    // last one, not one past the end.
    EXPECT_EQ(lit(0.24f), "I0");
    EXPECT_EQ(lit(0.25f), "I1");
    EXPECT_EQ(lit(1), "I3");
    // The delay is 300 ms: after 0.29 s nothing has sounded, at 0.31 s it has, and the further
    // update must not repeat it.
    TimerManager::StaticUpdate(0.29f);
    EXPECT_EQ(Told(), "");
    TimerManager::StaticUpdate(0.02f);
    TimerManager::StaticUpdate(0.02f);
    EXPECT_EQ(Told(), "ui_common_tiny_btn ");   // once for all three changes
}

TEST_F(ValueControls, SwitchesSnapToTheirStates) {
    Show("UIPanel P\n UISwitch S downSound=down upSound=up");
    auto& button = Find<UISwitch>("S");
    button.onSelected.Add(bind<&Listener::OnSwitch>(listener.get()));
    // The frames after the tap give the knob time to stop, because the states are reported only
    // then.
    const auto tap = [&](float part) {
        finger.Tap(At("S", part));
        Frames(4);
        return Told();
    };
    EXPECT_EQ(tap(0.8f), "down up 0- 1+ ");
    EXPECT_EQ(button.SwitchState(), 1);
    EXPECT_TRUE(Find<UIImage>("On").Active());
    EXPECT_FALSE(Find<UIImage>("Off").Active());
    // The same point as before, yet the state changes back: with two unnamed states the place of a
    // tap doesn't matter.
    EXPECT_EQ(tap(0.8f), "down up 0+ 1- ");   // on its knob
    ApplySettings(Object("Bar"), "named", "test");
    EXPECT_EQ(tap(0.8f), "down up 0- 1+ ");
    // Once the states are named, the tapped one is selected. State 1 is tapped a second time here:
    // it stays, but is reported again.
    EXPECT_EQ(tap(0.9f), "down up 0- 1+ ");
    // Moving by 0.2 of the width leaves the knob nearest to state 1, so it returns there; the next
    // drag, by 0.7, reaches state 0.
    finger.Drag(At("S", 0.8f), At("S", 0.6f));   // not far enough
    Frames(12);
    EXPECT_EQ(Told(), "down up 0- 1+ ");
    finger.Drag(At("S", 0.8f), At("S", 0.1f));
    Frames(12);
    EXPECT_EQ(Told(), "down up 0+ 1- ");
    button.SetState(1);   // only shows it
    Frames(4);
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(Find<UIImage>("On").Active());
    // The picture already shows state 1, while the switch still holds the state that was last
    // reported.
    EXPECT_EQ(button.SwitchState(), 0);
    EXPECT_EQ(tap(0.1f), "down up 0+ 1- ");   // still counts as a tap
    // Reports like a tap, but without the sounds, which belong to the finger.
    button.SwitchBar()->SetToIndex(1);
    Frames(4);
    EXPECT_EQ(Told(), "0- 1+ ");
}

TEST_F(ValueControls, TogglesAreSelectedByDraggingOverThem) {
    Show(R"(
UIPanel P
    UIToggleGroup Days
        UIToggle A toggleGroup=Days key=a at=-200,0 size=180,72 sound=tick
        UIToggle B toggleGroup=Days key=b size=180,72
        UIToggle C toggleGroup=Days key=c at=200,0 size=180,72 collider=-90,-36;90,-36;90,0;-90,0
)");
    Find<UIToggleGroup>("Days").SelectCallBack.Add(bind<&Listener::OnToggle>(listener.get()));
    engine.Input().PostHover(Middle("B"));   // a mouse that passes by
    Frames(2);
    EXPECT_EQ(Told(), "");
    finger.Press(Middle("A"));
    Frames();
    // The callback comes before the sound, as the group is told first.
    EXPECT_EQ(Told(), "a tick ");
    finger.Move(Middle("B"), 2);
    Frames(3);
    // The corners of C enclose heights from -36 to 0 around its middle, so 20 above is outside and
    // B stays selected, while 20 below is inside.
    finger.Move(Middle("C") + Vector2{0, 20}, 2);   // outside its touchable area
    Frames(3);
    EXPECT_EQ(Told(), "b ");
    EXPECT_TRUE(Find<UIToggle>("B").Selected());
    finger.Move(Middle("C") - Vector2{0, 20}, 2);
    finger.Lift();
    Frames(4);
    EXPECT_EQ(Told(), "c ");
    // Selecting by key from code changes the toggles without a callback.
    Find<UIToggleGroup>("Days").Select("a");
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(Find<UIToggle>("A").Selected());
    EXPECT_FALSE(Find<UIToggle>("C").Selected());
}

// Writes the chosen index into the closed list and logs each selection. It holds the listener by
// reference, so the listener must outlive it.
struct Season : UISelectBusiness {
    explicit Season(ValueControls::Listener& listener) : listener(listener) {}
    Ctl<UIText> text{this, "SelectedText"};
    void OnRefresh() override { text->SetText(Format("season {0}", IndexSelected())); }
    void OnSelected(int index) override { listener.log += Format("selected {0} ", index); }
    ValueControls::Listener& listener;
};

struct SeasonOption : UISelectItemBusiness {
    Ctl<UIText> text{this, "OptionText"};
    void OnRefresh() override { text->SetText(Format("option {0}", Index())); }
};

TEST_F(ValueControls, DropDownListsSelectOptions) {
    Show("UIPanel P\n UISelect Seasons at=0,200\n UIButton Below at=0,54");
    auto& select = Find<UISelect>("Seasons");
    // The handler and the business are set before the count, so that they are in place when there
    // are options to show.
    select.CreateBusinessHandler = [] { return make<SeasonOption>(); };
    select.SetUiSelectBusiness(make<Season>(*listener));
    select.SetCount(3);
    EXPECT_EQ(Find<UIText>("SelectedText").text(), "season 0");
    EXPECT_FALSE(select.IsDropDown());
    Tap("Bar");
    ASSERT_TRUE(select.IsDropDown());
    // Three rows of 64 and 12 more make a height of 204.
    EXPECT_EQ(Find<UIComponent>("DropDown").rectTransform().Size().y, 3 * 64 + 12);
    Told();
    finger.Tap(Middle("Scroll"));   // the second row
    Frames(3);
    EXPECT_FALSE(select.IsDropDown());
    EXPECT_EQ(Told(), "selected 1 ");
    EXPECT_EQ(Find<UIText>("SelectedText").text(), "season 1");
    // Option 1 is already selected, so nothing is reported.
    select.SelectIndex(1);
    EXPECT_EQ(Told(), "");
    select.SelectIndex(2);   // while the list is closed
    EXPECT_EQ(Told(), "selected 2 ");
    Tap("Bar");
    finger.Tap({100, 100});   // outside the list
    Frames(2);
    EXPECT_FALSE(select.IsDropDown());
    Tap("Bar");
    engine.Input().PostKey({.key = "escape"}, true);
    engine.Input().PostKey({.key = "escape"}, false);
    Frames();
    // The list is expected to be closed only after this update of the keyboard.
    UIKeyboard::Instance().Update();
    EXPECT_FALSE(select.IsDropDown());
}

TEST_F(ValueControls, TheGuideCoversAllButOneArea) {
    TestStage::device.SetScreenSize({640, 360});
    Show("UIPanel P\n UIToggleGroup G\n  UIToggle Below toggleGroup=G\n UIThroughableArea Guide");
    auto& guide = Find<UIThroughableArea>("Guide");
    guide.SetCanvasArena({-100, -50, 200, 100});
    // The screen has half the canvas size of 1280 x 720. From the centre, the area starts at 540,
    // 310 on the canvas, which is 270, 155 in pixels, and its size is halved too.
    EXPECT_EQ(guide.screenArena, (Rect{270, 155, 100, 50}));
    // The covers fill the rest: 540 to the left of the area, and 720 - 410 = 310 above it.
    EXPECT_EQ(Find<UIComponent>("Left").UiRect().Size(), (Vector2{540, 720}));
    EXPECT_EQ(Find<UIComponent>("Top").UiRect().Size(), (Vector2{1280, 310}));
    Tap("Below");
    EXPECT_TRUE(Find<UIToggle>("Below").Selected());
    Find<UIToggle>("Below").Blur();
    // The area no longer includes the centre, where the toggle is, so the cover now takes the tap.
    guide.SetCanvasArena({200, 50, 100, 100});
    Tap("Below");
    EXPECT_FALSE(Find<UIToggle>("Below").Selected());
}
}   // namespace

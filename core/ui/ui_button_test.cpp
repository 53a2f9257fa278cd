/*
 * Drives buttons with a simulated finger or clicks and compares what they raise. The fixture shows
 * a layout and hooks a Listener to clicks, sounds and guide events; the tests read its log with
 * Told, which also empties it. As everything goes into one string, the order of the events is
 * checked along with their number.
 */
#include "core/sound/wwise_controller.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/events.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/mouse_stage.h"
#include "core/ui/novice_helper.h"
#include "core/ui/touch/ui_long_press_button.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// Records the events of buttons.
struct Buttons : testing::Test, MouseStage {
    struct Listener : Object {
        std::string log;
        void OnGuide(const SetBehaviorEventArgs& event) { log += "guide:" + event.value + " "; }

        void OnClick(UIButton& button) {
            // A click has to come after the button is back in Normal; otherwise the log says early
            // and the comparison fails.
            log += button.selectionState.Value() == SelectionState::Normal ? "click " : "early ";
        }

        void OnPress() { log += "press "; }
        void OnRelease() { log += "release "; }
    };

    Buttons() {
        auto& sound = WwiseController::Instance();
        sound.IsVoicePackageEvent = [this](const std::string& event) {   // called for each sound
            listener->log += event + " ";
            return false;
        };
        UIEventManager::Instance().AddEventListener(NormalEvent::SceneBehavior_SetEvent,
                                                    bind<&Listener::OnGuide>(listener.get()));
    }

    UIButton& Open(const std::string& settings) {
        // The settings follow on the button's own line, so they can also begin a new line and add
        // a component. With sound=s the expected sounds are s_press, s and s_cancel.
        Show("UIPanel P\n UIButton Ok size=100,50 sound=s " + settings);
        auto& button = Find<UIButton>("Ok");
        button.onClick.Add(bind<&Listener::OnClick>(listener.get()));
        return button;
    }

    std::string Told() { return std::exchange(listener->log, {}); }
    Color Tint() { return Find<UIGraphic>("Back").canvasRenderer()->GetColor(); }
    const Ref<Listener> listener = make<Listener>();
};

TEST_F(Buttons, AreClickedWhenTheFingerIsLifted) {
    Open("pressedColor=#ff0000 fadeDuration=0");
    finger.Press(Middle("Ok"));
    Frames();
    EXPECT_EQ(Told(), "s_press ");
    EXPECT_EQ(Tint(), (Color{1, 0, 0, 1}));
    finger.Lift();
    Frames();
    EXPECT_EQ(Told(), "click s guide:Ok ");
    EXPECT_EQ(Tint(), Color());

    // Only the finger's final position counts, not its way there.
    for (const auto& [way, told] : {std::pair(40, "s_press click s guide:Ok "), {60, "s_press s_cancel "}}) {
        // The button is 100 wide, so its edge is 50 from the middle: 40 ends on it and clicks, 60
        // ends outside and cancels.
        finger.Drag(Middle("Ok"), Middle("Ok") + Vector2(float(way), 0));
        Frames(8);
        EXPECT_EQ(Told(), told) << way;
    }
}

TEST_F(Buttons, TreatADoubleClickAsOneUnlessMarkedQuick) {
    // The frames are passed after every click: {100, 100, 100} puts about 300 ms between two
    // clicks, and 3 of the 5 must count.
    const struct {
        const char* what;
        int first;                 // milliseconds that the client is busy with the first click
        std::vector<int> frames;   // between one click and the next
        int clicks, taken;
    } cases[] = {{"a double click", 10, {180}, 2, 1},
                 {"a double click\n  + UIQuick", 10, {180}, 5, 5},
                 {"three a second: whoever goes on means it", 10, {100, 100, 100}, 5, 3},
                 {"nobody sees a screen while it opens", 1000, {10}, 2, 1},
                 {"a slow machine", 10, {600}, 2, 2}};
    for (const auto& [what, first, frames, clicks, taken] : cases) {
        const std::string_view name = what;
        // The part of the name from the line break on goes into the layout, so UIQuick is added to
        // the button; a name without one adds nothing, as substr then starts at its end.
        Open("soundMask=0 uiEvent=none" + std::string(name.substr(std::min(name.find('\n'), name.size()))));
        for (int i = 0; i < clicks; ++i) {
            Click(Middle("Ok"), i == 0 ? first : 10);
            for (const int frame : frames) Pass(frame);
        }
        const std::string reactions = Told();
        // Sounds and guide events are off, so each space in the log ends one click.
        EXPECT_EQ(std::ranges::count(reactions, ' '), taken) << what;
        Find<UIPanel>("P").SetActive(false);
        // The old panel is only hidden. Renaming it and its button lets the next case find its
        // own, and the second that passes keeps the cases' clicks apart.
        Find<UIPanel>("P").SetName("Old");
        Find<UIButton>("Ok").SetName("Gone");
        Pass(1000);
    }
}

TEST_F(Buttons, SwitchesDontSwitchBackOnADoubleClick) {
    Show("UIPanel P\n UICheckBox Box size=100,50\n  UIImage Back anchor=fill");
    for (int i = 0; i < 2; ++i) {
        Click(Middle("Box"), 10);
        Pass(180);
    }
    EXPECT_TRUE(Find<UICheckBox>("Box").isOn());
    Show("UIPanel Q\n UISwitch Two size=132,64 switchBar=Bar\n  UISwitchBar Bar anchor=fill content=Knob "
         "viewPort=Track\n   Object Track anchor=fill margin=4\n    UIImage Knob anchor=leftbar size=56,0");
    Pass(1000);
    for (int i = 0; i < 2; ++i) {
        Click(Middle("Bar"), 10);
        Pass(180);
    }
    Pass(1000);
    EXPECT_EQ(Find<UISwitch>("Two").SwitchState(), 1);
    for (int i = 0; i < 2; ++i) {   // both clicks are intended
        Click(Middle("Bar"), 10);
        Pass(350);
    }
    Pass(1000);
    // At 350 ms apart both count: 1 goes to 0 and back to 1. One click alone would have left 0.
    EXPECT_EQ(Find<UISwitch>("Two").SwitchState(), 1);
    Click(Middle("Bar"), 10);
    Pass(1000);
    EXPECT_EQ(Find<UISwitch>("Two").SwitchState(), 0);
}

TEST_F(Buttons, InListsArentClickedByDragging) {
    Show("UIPanel P\n UIScrollRect List size=100,50 content=All\n  UIComponent All size=100,500\n"
         "   UIButton Ok size=100,50 soundMask=0 uiEvent=none");
    Find<UIButton>("Ok").onClick.Add(bind<&Listener::OnClick>(listener.get()));
    // Both moves end on the button, whose edge is 25 from its middle; 20 doesn't click because the
    // list takes it for scrolling.
    for (const auto& [way, told] : {std::pair(5, "click "), {20, ""}}) {
        finger.Drag(Middle("Ok"), Middle("Ok") + Vector2(0, float(way)));
        Frames(100);
        EXPECT_EQ(Told(), told) << way;
    }
}

// The rows of both lists write their clicks into the listener's log through a reference, so the
// log has to outlive this object.
struct Rows : UIPanelBusinessBase {
    struct Row : UIListItemBusiness {
        explicit Row(Rows& p) : panel(p) {}
        void OnClick() override { panel.log += "row "; }
        Rows& panel;
    };

    explicit Rows(std::string& l) : log(l) {}
    Ctl<UIList> stillList{this, "Still", rows<Row>}, scrolledList{this, "Scrolled", rows<Row>};
    std::string& log;
};

// A finger that moves slightly still presses what it is on. If it moves further, it only drags what scrolls.
TEST_F(Buttons, AreClickedByATremblingFinger) {
    const auto rows = make<Rows>(listener->log);
    Show(R"(
UIPanel P
    UIImage Back anchor=fill
        + UIHotArea
    UIButton Ok size=200,60 soundMask=0 uiEvent=none
    UIButton Small at=300,0 size=40,40 soundMask=0 uiEvent=none
    UILongPressButton Hold at=0,200 size=200,60 uiEvent=none
    UIRadioGroup Group selectedDefalut=false
    UIRadio Tab at=0,-100 size=200,60 group=Group key=Tab sound=""
    UIList Still at=-300,0 size=200,50
        + UIGridLayout cellSize=200,50
        UIListItem Row
    UIScrollRect List at=-300,200 size=200,200 vertical content=Scrolled
        UIList Scrolled anchor=topbar
            + UIGridLayout cellSize=200,50 verticalFit=PreferredSize
            UIListItem Row)",
         rows);
    for (UIList* const list : {rows->stillList.get(), rows->scrolledList.get()}) list->SetCount(1);
    for (const char* const name : {"Ok", "Small"})
        Find<UIButton>(name).onClick.Add(bind<&Listener::OnClick>(listener.get()));
    auto& hold = Find<UILongPressButton>("Hold");
    hold.onLongPress.Add(bind<&Listener::OnPress>(listener.get()));
    hold.onRelease.Add(bind<&Listener::OnRelease>(listener.get()));
    Frames(3);
    // The list is 200 high and a row 50, so the middle of the first row lies 100 - 25 = 75 above
    // the list's middle.
    const Vector2 row = Middle("List") + Vector2(0, 75);
    // Two places are just off the control and must still reach it: 24 from the middle of a button
    // 40 wide, and 30 from the middle of a list 50 high. Only the row that scrolls loses its click
    // to the bigger moves.
    const struct {
        const char* on;
        Vector2 at;
        const char *trembling, *slipping;   // expected after moves by 1% and 3% of the screen's height
    } cases[] = {
        {"a button", Middle("Ok"), "click ", "click "},
        {"beside a small one", Middle("Small") + Vector2(24, 0), "click ", "click "},
        {"a long press", Middle("Hold"), "press release ", "press release "},
        {"a tab", Middle("Tab"), "guide:Tab ", "guide:Tab "},
        {"a row", Middle("Still"), "row ", "row "},
        {"beside a low list", Middle("Still") - Vector2(0, 30), "row ", "row "},
        {"a row that scrolls", row, "row ", ""},
    };
    for (const auto& [on, at, trembling, slipping] : cases)
        for (const int part : {1, 3}) {
            finger.Press(at);
            for (int i = 0; i < 32; ++i) {
                // Goes up by 7.2 or 21.6 units and back in turn; the last step, i = 31, is odd, so
                // the finger is lifted where it touched down.
                finger.Move(at + Vector2(0, i % 2 ? 0 : 7.2f * float(part)));
                Frames();
            }
            finger.Lift();
            Frames(30);
            // Unselects the tab, so that the next run can select it and report it again.
            Find<UIRadio>("Tab").Blur();
            EXPECT_EQ(Told(), part == 1 ? trembling : slipping) << on << ", " << part;
        }
}

TEST_F(Buttons, RaiseTheirConfiguredSoundsAndEvents) {
    // An empty sound silences all three, and 2 is CLICK alone. The guide gets the button's name
    // unless uiEvent names something else or is none.
    const std::pair<const char*, const char*> cases[] = {{"sound=\"\"", "click guide:Ok "},
                                                         {"soundMask=2 uiEvent=Shop", "click s guide:Shop "},
                                                         {"uiEvent=none soundMask=0", "click "}};
    for (const auto& [settings, told] : cases) {
        auto& button = Open(settings);
        Tap("Ok");
        EXPECT_EQ(Told(), told) << settings;
        button.Owner().Destroy();
    }
}

TEST_F(Buttons, IgnoreClicksDuringTheirInterval) {
    auto& button = Open("interval=500 soundMask=0 uiEvent=none");
    Tap("Ok");
    Tap("Ok");
    EXPECT_EQ(Told(), "click ");
    TimerManager::StaticUpdate(0.5f);
    TimerManager::StaticUpdate(0.02f);
    Tap("Ok");
    EXPECT_EQ(Told(), "click ");
    // Hiding clears the timer of the last click, so the next tap counts without waiting.
    button.SetActive(false);   // releases it
    button.SetActive(true);
    Tap("Ok");
    EXPECT_EQ(Told(), "click ");
}

TEST_F(Buttons, ShowThatTheyAreSwitchedOff) {
    auto& button = Open("fadeDuration=0 pressedColor=#ff0000 disabledColor=#00ff00");
    finger.Press(Middle("Ok"));
    Frames();
    // Takes effect without another frame, and the finger stays down: once enabled again, the
    // button shows Pressed.
    button.SetInteractable(false);
    EXPECT_EQ(Tint(), (Color{0, 1, 0, 1}));
    button.SetInteractable(true);
    EXPECT_EQ(Tint(), (Color{1, 0, 0, 1}));
    button.SetInteractable(false);
    // Lifting resets the state before the button refuses the touch, so nothing clicks, but Normal
    // is shown later.
    finger.Lift();
    Frames();
    button.SetInteractable(true);
    EXPECT_EQ(Tint(), Color());   // it is no longer held
    button.SetInteractable(false);
    Told();
    Tap("Ok");
    EXPECT_EQ(Told(), "");
}

TEST_F(Buttons, CanAnimateInsteadOfChangingColor) {
    RegisterComponents<UAComponent>();
    // Down is the second trigger and so plays the second action, 10, which must shrink the button
    // to 0.94; Up plays 11, which brings it back to 1.
    Show("UIPanel P\n"
         " UIButton Ok transition=Animation normalTrigger=Up pressedTrigger=Down\n"
         "  + UAComponent playMode=None\n"
         "  + UIAnimator triggers=Up;Down actions=11;10");
    const auto size = [&] { return Object("Ok").Scale().x; };
    Frames(10);
    EXPECT_EQ(size(), 1);
    finger.Press(Middle("Ok"));
    Frames(10);
    EXPECT_NEAR(size(), 0.94f, 0.001f);
    finger.Lift();
    Frames(10);
    EXPECT_EQ(size(), 1);
}

TEST_F(Buttons, LongPressButtonsActWhenHeld) {
    Show("UIPanel P\n UILongPressButton Hold size=100,50 uiEvent=none");
    auto& button = Find<UILongPressButton>("Hold");
    button.onLongPress.Add(bind<&Listener::OnPress>(listener.get()));
    button.onRelease.Add(bind<&Listener::OnRelease>(listener.get()));
    Tap("Hold");
    EXPECT_EQ(Told(), "");
    finger.Press(Middle("Hold"));
    // The default of 0.5 seconds ends between 24 and 28 frames, so the press comes in the second
    // batch.
    Frames(24);
    EXPECT_EQ(Told(), "");
    Frames(4);
    EXPECT_EQ(Told(), "press ");
    finger.Lift();
    Frames(2);
    EXPECT_EQ(Told(), "release ");
}
}   // namespace

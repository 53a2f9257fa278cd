/*
 * Posts input as a window would, runs frames and checks the states and gestures that come out. An
 * Ear listens to OnGesture and writes each gesture as a word, so a test can compare a whole
 * sequence as text, while Last gives the details of a single gesture. ScriptedFinger runs a frame
 * with each step; events posted directly to Input wait for an explicit Frame.
 */
#include "base/log.h"
#include "engine/engine.h"
#include "engine/input/clicks.h"
#include "engine/input/input.h"
#include "engine/input/key_labels.h"
#include <gtest/gtest.h>

namespace {
struct Ear : Object {
    std::string heard;   // without repeats
    std::vector<Gesture> all;

    void On(const Gesture& g) {
        // Both tables are indexed by the enums' values and must keep their order. Updated has no
        // mark of its own: "drag+ drag drag-" is a start, updates and an end.
        static constexpr const char* names[] = {"down",  "motion", "up",    "hover",   "tap",   "drag",
                                                "swipe", "shape",  "press", "release", "pinch", "twist"};
        static constexpr const char* phases[] = {"", "+", "", "-"};
        all.push_back(g);
        const std::string word = std::string(names[int(g.kind)]) + phases[int(g.phase)] + ' ';
        // Only a word that directly follows itself is left out.
        if (!heard.ends_with(word)) heard += word;
    }

    void Fail() { throw std::runtime_error("too many fingers"); }
};

class InputTest : public testing::Test {
protected:
    InputTest() { input.OnGesture.Add(bind<&Ear::On>(ear.get())); }
    // Also forgets what was heard, so each check sees only what came since the last one.
    std::string Heard() { return std::exchange(ear->heard, {}); }

    // A gesture of this kind must have been heard. The reference holds only until the next
    // gesture, as `all` may then move its elements.
    const Gesture& Last(GestureKind kind) {
        return *std::find_if(ear->all.rbegin(), ear->all.rend(), [&](auto& g) { return g.kind == kind; });
    }

    Engine engine;   // of 1280 by 720
    Input& input = engine.Input();
    Ref<Ear> ear = make<Ear>();
    ScriptedFinger finger, other{1};
};

TEST_F(InputTest, FingersMakeGestures) {
    finger.Tap({100, 100});
    EXPECT_EQ(Heard(), "down tap up ");
    // Each step is 50 pixels, 0.07 of the height, so the first one already starts the drag. The
    // lift comes after 5 frames, about 0.08 seconds, soon enough for a swipe.
    finger.Drag({100, 100}, {300, 100}, 4);
    EXPECT_EQ(Heard(), "down motion drag+ motion drag motion drag motion drag drag- swipe up ");
    // The finger didn't move while it was lifted, so this is its last step.
    EXPECT_EQ(Last(GestureKind::FingerUp).move, Vector2(50, 0));
    EXPECT_EQ(Last(GestureKind::Swipe).move, Vector2(200, 0));
    input.PostHover({5, 6});
    engine.Frame(0.1f);
    EXPECT_EQ(Heard(), "hover ");
    // A press follows before the next frame, but the hover must still be reported.
    input.PostHover({7, 8});
    finger.Press({7, 8});
    EXPECT_EQ(Heard(), "hover down ");
    finger.Lift();
}

TEST_F(InputTest, AKeyDoesNotEndTheUseOfATouchScreenUnderAFinger) {
    Clicks clicks(input);
    const auto usesTouchScreen = [&] {
        engine.Frame(0.1f);
        return input.Axis("Touch") == 1;
    };
    clicks.UseTouchScreen(true);
    clicks.Press(0, {100, 100});
    EXPECT_TRUE(usesTouchScreen());
    engine.Frame(0.1f);   // the finger follows in the frame after the axis
    // Has no effect while the finger is down, and isn't made up for after the lift: only the next
    // call changes the device.
    clicks.UseKeyboard();
    EXPECT_TRUE(usesTouchScreen());
    clicks.Lift(0, {100, 100});
    EXPECT_TRUE(usesTouchScreen());
    clicks.UseKeyboard();
    EXPECT_FALSE(usesTouchScreen());
}

TEST_F(InputTest, ALongPressEndsWhenTheFingerLeavesOrIsLifted) {
    finger.Press({100, 100});
    // With the frame of the lift this is about 0.92 seconds, just short of a long press.
    engine.Frame(0.9f);
    finger.Lift();
    EXPECT_EQ(Heard(), "down tap up ");
    finger.Press({100, 100});
    engine.Frame(1.2f);
    finger.Lift();
    EXPECT_EQ(Heard(), "down press release tap up ");
    finger.Press({100, 100});
    engine.Frame(1.2f);
    // 30 pixels are 0.042 of the height: enough for a drag, but the long press goes on. The next
    // step makes it 60, or 0.083, which ends it. The finger has been down too long for a swipe.
    finger.Move({100, 130});
    EXPECT_EQ(Heard(), "down press motion drag+ ");
    finger.Move({100, 160});
    finger.Lift();
    EXPECT_EQ(Heard(), "motion drag release drag- up ");
}

TEST_F(InputTest, TwoFingersPinchAndTwist) {
    finger.Press({100, 100});
    other.Press({200, 100});
    other.Move({300, 100});
    EXPECT_EQ(Last(GestureKind::Pinch).gapChange, 100);
    // The gap stays 200 while its direction goes from right to up, so this only twists.
    other.Move({100, 300});
    EXPECT_NEAR(Last(GestureKind::Twist).turn, 90, 0.01f);
    Heard();
    other.Lift();
    EXPECT_EQ(Heard(), "drag- swipe pinch- twist- up ");   // listeners still know both fingers
}

TEST_F(InputTest, SwipesHaveDirections) {
    // Most of these are slightly off their axis, to test the rounding: (-200, -20) is at about
    // -174 degrees and still counts as left.
    const std::pair<Vector2, SwipeDirection> cases[] = {{{200, 20}, SwipeDirection::Right},
                                                        {{-9, 200}, SwipeDirection::Up},
                                                        {{-200, -20}, SwipeDirection::Left},
                                                        {{0, -200}, SwipeDirection::Down},
                                                        {{150, -150}, SwipeDirection::LowerRight}};
    for (const auto& [way, direction] : cases) {
        finger.Drag({500, 300}, Vector2(500, 300) + way);
        EXPECT_EQ(Last(GestureKind::Swipe).direction, direction) << PrintValue(way);
    }
}

TEST_F(InputTest, NothingIsLostInASlowFrame) {
    for (const Vector2 x : {Vector2(10, 10), Vector2(400, 10)}) input.PostFinger(0, true, x);
    input.PostFinger(0, false, {500, 10});
    input.PostFinger(0, true, {20, 20});
    input.PostFinger(0, false, {20, 20});
    // Takes only the press, since the move of the same finger has to wait.
    engine.Frame(0.2f);
    EXPECT_EQ(Last(GestureKind::FingerDown).position, Vector2(10, 10));
    // The first of these frames takes the move and the lift, the second the new press, the third
    // its lift; the last has nothing left to do.
    for (int i = 0; i < 4; ++i) engine.Frame(0.02f);
    EXPECT_EQ(Heard(), "down motion drag+ drag- swipe up down tap up ");
    EXPECT_EQ(Last(GestureKind::Swipe).move, Vector2(490, 0));
    for (const float x : {1.f, 0.f}) input.PostAxis("DPadX", x);
    // Both values were posted before the first frame, but the 0 must not hide the 1.
    for (const float x : {1.f, 0.f}) {
        engine.Frame(0.2f);
        EXPECT_EQ(input.Axis("DPadX"), x);
    }
}

TEST_F(InputTest, AStickThatTremblesAroundItsRestDelaysNothing) {
    for (int i = 0; i < 9; ++i)
        for (const float x : {0.2f, 0.f}) input.PostAxis("Horizontal", x);
    // Posted behind 18 stick values, so it is only seen in this frame if none of them has to wait.
    input.PostKey({"a"}, true);
    engine.Frame(0.02f);
    EXPECT_TRUE(input.Held("a"));
}

TEST_F(InputTest, AFailingListenerIsLoggedAndTheFrameGoesOn) {
    input.OnGesture.Add(bind<&Ear::Fail>(ear.get()));
    LogCapture log;
    finger.Press({1, 1});
    // A press makes a single gesture, hence a single line.
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"A gesture listener failed: too many fingers"});
}

TEST_F(InputTest, AFingerProviderReplacesTheTouchScreen) {
    struct Cursor : FingerProvider {
        bool down = true;
        int MaxSimultaneousFingers() const override { return 1; }

        bool GetInputState(int, Vector2& position) override {
            position = down ? Vector2(7, 8) : Vector2();
            return down;
        }
    } cursor;
    input.SetFingerProvider(&cursor);
    // Only the frame that this runs matters here: the gestures come from the cursor, while the
    // touch at (100, 100) is stored.
    finger.Press({100, 100});
    // The cursor now answers (0, 0), so the tap and the lift must use its last place, (7, 8).
    cursor.down = false;
    engine.Frame(0.1f);
    EXPECT_EQ(Heard(), "down tap up ");
    EXPECT_EQ(ear->all.back().position, Vector2(7, 8));
    input.SetFingerProvider(nullptr);
    // The screen's finger is still down, so it is reported as a new one where it touches.
    engine.Frame(0.1f);
    EXPECT_EQ(ear->all.back().position, Vector2(100, 100));
}

TEST_F(InputTest, DrawnShapesAreRecognized) {
    const auto arc = [](float degrees) {
        std::vector<Vector2> points;
        for (float a = 0; a <= degrees; a += 10)
            points.push_back(RotateDegree({150, 0}, a) + Vector2(400, 300));
        return points;
    };
    // The line and the corner are one unit in size but are drawn hundreds of pixels long below:
    // neither size nor place may matter.
    input.shapes = {{"circle", arc(360)}, {"line", {{0, 0}, {1, 0}}}, {"corner", {{0, 1}, {0, 0}, {1, 0}}}};
    const auto draw = [&](const std::vector<Vector2>& points) {
        finger.Press(points[0]);
        for (const Vector2& p : points) finger.Move(p);
        // The shape is told only at the lift, so what the moves caused is dropped first.
        ear->heard.clear();
        finger.Lift();
        return Heard().ends_with("shape up ") ? std::string(Last(GestureKind::PointCloud).shape) : "none";
    };
    // The circle needn't be closed.
    EXPECT_EQ(draw(arc(340)), "circle");
    EXPECT_EQ(draw({{600, 100}, {400, 104}, {200, 100}}), "line");   // drawn backwards
    EXPECT_EQ(draw({{205, 500}, {200, 350}, {210, 205}, {350, 200}, {490, 210}}), "corner");
    EXPECT_EQ(draw({{200, 200}, {500, 200}, {200, 250}, {500, 500}, {200, 500}}), "none");
}

TEST_F(InputTest, KeysAndTextKeepTheirOrder) {
    input.PostKey({"a"}, true);
    input.PostText("a");
    input.PostKey({"a"}, true);   // held, so it repeats
    input.PostText("a");
    input.PostKey({"left"}, true);
    input.PostText("b");
    input.PostKey({"a"}, false);
    // The release of "a" waits, as the key was pressed in this frame. It comes last in the queue,
    // so it holds up nothing else.
    engine.Frame(0.1f);
    std::string typed;
    for (const KeyPress& press : input.Presses()) typed += press.key + press.text + ' ';
    EXPECT_EQ(typed, "a a a a left b ");
    EXPECT_TRUE(input.Pressed("a") && input.Held("a") && !input.Released("a"));
    engine.Frame(0.1f);
    // A release is no press, so the list is empty.
    EXPECT_TRUE(input.Released("a") && !input.Held("a") && input.Presses().empty());
    EXPECT_TRUE(input.Held("left") && !input.Pressed("left"));
}

TEST(KeyLabels, TextsUseThePlayersKeyboardLayout) {
    EXPECT_EQ(WithKeyLabels("W, Q: go"), "W, Q: go");
    KeyLabel = [](const std::string& key) { return key == "w" ? std::string("Ц") : "(" + key + ")"; };
    // Only single letters that stand alone are replaced, also between Chinese characters; "F1" and
    // "We" stay. The function is asked for the lower-case name.
    EXPECT_EQ(WithKeyLabels("W, or F1. 按Q键 We"), "Ц, or F1. 按(q)键 We");
    // KeyLabel is global and would change the texts of later tests.
    KeyLabel = nullptr;
}
}   // namespace

#include "engine/engine.h"
#include "engine/input/input.h"
#include <gtest/gtest.h>

namespace {
struct Ear : Object {
    std::string heard;
    Gesture last{};
    void On(const Gesture& g) {
        static constexpr const char* names[] = {"down",  "motion", "up",      "hover", "tap",  "drag",
                                                "swipe", "press",  "release", "pinch", "twist"};
        static constexpr const char* phases[] = {"", "+", "", "-"};
        last = g;
        const std::string word = std::string(names[int(g.kind)]) + phases[int(g.phase)] + ' ';
        if (!heard.ends_with(word)) heard += word;
    }
};

TEST(Input, FingersMakeGestures) {
    Engine engine;
    auto ear = make<Ear>();
    engine.Input().OnGesture.Add(bind<&Ear::On>(ear.get()));
    const auto heard = [&] { return std::exchange(ear->heard, {}); };
    ScriptedFinger finger;
    finger.Tap({100, 100});
    EXPECT_EQ(heard(), "down tap up ");
    finger.Drag({100, 100}, {300, 100}, 4);
    EXPECT_EQ(heard(), "down motion drag+ motion drag motion drag motion drag drag- swipe up ");
    finger.Press({100, 100});
    engine.Frame(0.6f);
    finger.Move({101, 100});
    finger.Lift();
    EXPECT_EQ(heard(), "down press motion release up ");
    ScriptedFinger other(1);
    finger.Press({100, 100});
    other.Press({200, 100});
    heard();
    other.Move({300, 100});
    EXPECT_EQ(ear->last.gapChange, 100);
    other.Move({100, 300});
    EXPECT_EQ(ear->last.kind, GestureKind::Twist);
    EXPECT_NEAR(ear->last.turn, 90, 0.01f);
    other.Lift();
    EXPECT_TRUE(heard().ends_with("drag- swipe up pinch- twist- "));
}

TEST(Input, KeysAndTextOfAFrame) {
    Engine engine;
    Input& input = engine.Input();
    input.PostKey({"a"}, true);
    input.PostText("a");
    input.PostKey({"a"}, true);   // held, it repeats
    engine.Frame(0.1f);
    EXPECT_TRUE(input.Pressed("a") && input.Held("a"));
    EXPECT_EQ(input.Presses().size(), 2u);
    EXPECT_EQ(input.Text(), "a");
    input.PostKey({"a"}, false);
    engine.Frame(0.1f);
    EXPECT_TRUE(input.Released("a") && !input.Held("a") && input.Text().empty());
}
}   // namespace

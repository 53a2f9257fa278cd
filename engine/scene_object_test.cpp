/*
 * Runs scene objects through an Engine and checks what their components are told. Recorder writes
 * its hooks into the shared list calls as "name event", and Taken() returns that list and empties
 * it, so a test can check one stage after another. Other tests cover logged errors, world
 * positions and the layout of rectangles.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "engine/engine.h"
#include "engine/rect_object.h"
#include <gtest/gtest.h>

namespace {
std::vector<std::string> calls;

struct Recorder : Component {
    std::function<void()> onUpdate;
    void Note(const char* what) { calls.push_back(Owner().Name() + " " + what); }
    void WhenCreated() override { Note("created"); }
    void WhenEnabled() override { Note("enabled"); }
    void WhenDisabled() override { Note("disabled"); }
    void WhenStarted() override { Note("start"); }

    void EveryFrame() override {
        Note("update");
        if (onUpdate) onUpdate();
    }

    void WhenDestroyed() override { Note("destroyed"); }
    void WhenResized() override { Note("resized"); }
};

class Scene : public testing::Test {
protected:
    // The list outlives each test, so it has to be emptied for the next one.
    Scene() { calls.clear(); }
    Engine engine;
    std::vector<std::string> Taken() { return std::exchange(calls, {}); }
    using Calls = std::vector<std::string>;
};

TEST_F(Scene, ComponentsGoThroughTheirLifecycle) {
    SceneObject& a = SceneObject::Create("a");
    a.Add<Recorder>();
    EXPECT_EQ(Taken(), (Calls{"a created", "a enabled"}));
    engine.Frame(0.1f);
    engine.Frame(0.1f);
    EXPECT_EQ(Taken(), (Calls{"a start", "a update", "a update"}));
    a.SetActive(false);
    engine.Frame(0.1f);
    a.SetActive(true);
    EXPECT_EQ(Taken(), (Calls{"a disabled", "a enabled"}));
    a.Destroy();
    engine.Frame(0.1f);
    EXPECT_EQ(Taken(), (Calls{"a disabled", "a destroyed"}));
}

TEST_F(Scene, ObjectsCanDestroyThemselvesAndOthersInUpdate) {
    Ref<SceneObject> panel = &SceneObject::Create("panel"), other = &SceneObject::Create("other");
    Recorder& closing = panel->Add<Recorder>();
    other->Add<Recorder>();
    closing.onUpdate = [&] {
        panel->Destroy();
        other->Destroy();
        // A Ref to a destroyed object tests as false, although the object's memory lasts until the
        // end of the frame and Owner() still works.
        EXPECT_FALSE(panel);
        EXPECT_EQ(closing.Owner().Name(), "panel");
    };
    Taken();
    engine.Frame(0.1f);
    // Both starts come before the first update. The other object is destroyed before its turn, so
    // it has no update.
    EXPECT_EQ(Taken(), (Calls{"panel start", "other start", "panel update", "panel disabled",
                              "panel destroyed", "other disabled", "other destroyed"}));
}

TEST_F(Scene, AFailingStepIsLoggedAndTheFrameGoesOn) {
    SceneObject& a = SceneObject::Create("a", &SceneObject::Create("top"));
    // Using an empty Ref throws, and the log names the object by its path in the tree.
    a.Add<Recorder>().onUpdate = [] { Ref<SceneObject>()->Name(); };
    SceneObject::Create("b").Add<Recorder>();
    LogCapture log;
    engine.Frame(0.1f);
    EXPECT_EQ(log.Lines(), (Calls{"/top/a: null reference"}));
    EXPECT_EQ(calls.back(), "b update");
}

TEST_F(Scene, RepeatedErrorsAreLoggedOnce) {
    int drawn = 0;
    const TestListener onDraw = [&] { ++drawn; };
    const TestListener fail = [] { throw std::runtime_error("no layout"); };
    engine.BeforeDraw.Add(fail);
    engine.BeforeDraw.Add(onDraw);
    engine.Draw.Add(onDraw);
    LogCapture log;
    for (int i = 0; i < 5; ++i) engine.Frame(0.1f);
    // Five frames with one call each from BeforeDraw and Draw; the failing listener added first
    // doesn't keep the next one from running.
    EXPECT_EQ(drawn, 10);
    EXPECT_EQ(log.Lines(), (Calls{"pictures: no layout"}));
    engine.BeforeDraw.Clear();
    // Frames without the error make it count as new, so it is logged a second time when it
    // returns.
    engine.Frame(0.1f);
    engine.Frame(0.1f);
    engine.BeforeDraw.Add(fail);   // the error returns
    engine.Frame(0.1f);
    EXPECT_EQ(log.Lines().size(), 2u);
}

TEST_F(Scene, ReparentingKeepsTheWorldPosition) {
    SceneObject &a = SceneObject::Create("a"), &b = SceneObject::Create("b");
    a.SetPosition({10, 0, 0});
    a.SetScale({2, 2, 2});
    b.SetPosition({4, 6, 0});
    b.SetParent(&a);
    EXPECT_EQ(b.Position(), Vector3(-3, 3, 0));
    EXPECT_EQ(b.WorldPosition(), Vector3(4, 6, 0));
    a.SetPosition({0, 0, 0});
    // The local position (-3, 3, 0) stays and is doubled by the parent's scale.
    EXPECT_EQ(b.WorldPosition(), Vector3(-6, 6, 0));
    EXPECT_THROW(a.SetParent(&b), std::invalid_argument);
}

TEST_F(Scene, RectanglesStretchWithTheirAnchors) {
    RectObject& panel = RectObject::Create("panel");
    panel.SetSizeDelta({800, 600});
    RectObject& bar = RectObject::Create("bar", &panel);
    bar.SetAnchors({0, 1}, {1, 1});
    bar.SetOffsets({10, -50}, {-10, 0});
    bar.Add<Recorder>();
    Taken();
    // The anchors span the panel's top edge, so the width is 800 - 10 - 10 = 780. The bar reaches
    // from y = 250 to 300 around the panel's centre, which puts its middle at 275.
    EXPECT_EQ(bar.Size(), Vector2(780, 50));
    EXPECT_EQ(bar.Position(), Vector3(0, 275, 0));
    panel.SetSizeDelta({400, 300});
    EXPECT_EQ(bar.Size(), Vector2(380, 50));
    EXPECT_EQ(bar.WorldCorners()[2], Vector3(190, 150, 0));
    panel.SetSizeDelta({400, 200});   // moves the bar, but keeps its size
    bar.SetPivot({0, 1});             // its content must be redrawn around the new pivot
    // One call comes from the change of width from 780 to 380, the other from the new pivot.
    EXPECT_EQ(Taken(), (Calls{"bar resized", "bar resized"}));
}
}   // namespace

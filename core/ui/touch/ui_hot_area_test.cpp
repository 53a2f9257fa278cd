/*
 * Builds small screens from text, moves fingers or a mouse over them and compares what the
 * controls have heard with an expected string. Pads and scene listeners write to one shared
 * record, so the order between controls is tested along with the events. Reading the record
 * empties it, and each expectation covers only what happened since the last read. Input takes
 * effect when frames run, which is why they come between an action and its check.
 */
#include "base/test_listener.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/test_stage.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_button.h"
#include "engine/input/clicks.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
// Shared by all pads and scene listeners; the fixture clears it so that no test sees the events of
// another.
std::string told;

// Records what fingers do on it.
struct Pad : UIInteractableComponent,
             IUITouchDownEvent,
             IUITouchUpEvent,
             IUIDragEvent,
             IUIClickEvent,
             IUILongPressEndEvent,
             IUIDragInEvent,
             IUISelectable {
    bool Note(const char* event) {
        told += Name() + ":" + event + " ";
        return true;
    }

    bool OnUITouchDown(const Gesture&) override { return Note("down"); }
    bool OnUITouchUp(const Gesture&) override { return Note("up"); }
    bool OnUIDrag(const Gesture&) override { return Note("drag"); }
    bool OnUIClick(const Gesture& g) override { return Note(g.taps == 2 ? "double" : "tap"); }
    bool OnUILongPressEnd(const Gesture&) override { return Note("held"); }

    bool OnUIDragIn(GestureDragIn& drag) override {
        // Indexed by the number of the phase, so the words must stay in the order of the enum.
        static constexpr const char* phases[] = {"", "in", "over", "out", "end"};
        return Note(phases[int(drag.Phase)]);
    }

    void OnBeSelected() override { Note("focus"); }
    void OnDeSelected() override { Note("blur"); }
};

// Records like a pad, but the interface makes it the area around its children, so it hears their
// touches as well.
struct Scroll : Pad, IUIResponseChildrenEvent {};

struct HotAreas : testing::Test, TestStage {
    HotAreas() {
        // Has to come before Show, whose text names these types.
        RegisterComponents<Pad, Scroll>();
        told.clear();
    }

    static std::string Told() { return std::exchange(told, {}); }

    std::vector<std::string> Hit(Vector2 at) {
        Ref<UIHotArea> results[8];
        const int count =
            UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), at, results);
        std::vector<std::string> names;
        for (int i = 0; i < count; ++i) names.push_back(results[i]->Owner().Name());
        return names;
    }
};

using Names = std::vector<std::string>;

TEST_F(HotAreas, TheTopmostIsHitFirst) {
    // All pads share the middle of the screen, so their halves decide what is hit: A reaches 250,
    // B 200 and C 150 to each side. At 170 to the right C is missed, while B and A are hit.
    Show("UIPanel Low\n Pad A size=500,500\n UIPanel Inner\n  Pad B size=400,400\n Pad C size=300,300\n");
    EXPECT_EQ(Hit({640, 360}), (Names{"C", "B", "A"}));
    EXPECT_EQ(Hit({640 + 170, 360}), (Names{"B", "A"}));
    EXPECT_EQ(Hit({10, 10}), Names{});
    Show("UIPanel High\n Pad D size=100,100");
    EXPECT_EQ(Hit({640, 360}), Names{"D"});
    EXPECT_EQ(Hit({640 + 60, 360}), (Names{"C", "B", "A"}));   // the upper screen has nothing there
    // As the first child, C is drawn below A and moves to the end of the hits.
    Find<Pad>("C").UiRect().SiblingAsFirst();
    EXPECT_EQ(Hit({640 + 60, 360}), (Names{"B", "A", "C"}));
    // High now lies below Low. D isn't found any more, since the search ends at the first screen
    // with a hit.
    Find<UIPanel>("High").SetOrder(0);
    EXPECT_EQ(Hit({640, 360}), (Names{"B", "A", "C"}));
    Find<Pad>("B").SetActive(false);
    Find<Pad>("A").SetInteractable(false);
    EXPECT_EQ(Hit({640, 360}), Names{"C"});

    // Three areas could compete here, but there is room for one, and the count must not exceed
    // that.
    Ref<UIHotArea> one[1];
    EXPECT_EQ(UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), {640, 360}, one), 1);
}

TEST_F(HotAreas, AreClippedByMasksAndFollowTheirControls) {
    Show("UIPanel P\n UIComponent View size=100,100\n  + UIRectMask2D\n  Pad A size=400,400");
    // A reaches 200 to the right but its mask only 50, so the point 100 to the right hits nothing.
    // Once A is moved out of the view, the same point hits it.
    EXPECT_EQ(Hit({640, 360}), Names{"A"});
    EXPECT_EQ(Hit({740, 360}), Names{});
    const auto other = Show("UIPanel Q\n Pad B size=10,10 at=500,0");
    other->AddChild(&Find<Pad>("A"), "");
    EXPECT_EQ(Hit({740, 360}), Names{"A"});
    EXPECT_EQ(Find<Pad>("A").HotArea()->HotAreaGroup(), (ListenerRef<IUIHotAreaGroup>(other.get())));
}

TEST_F(HotAreas, ScrollsAlsoReceiveTheirChildrensTouches) {
    Show("UIPanel P\n Scroll S size=600,600\n  Pad A size=100,100");
    Find<Pad>("A").GetTool<UIHotArea>();
    finger.Tap({640, 360});
    Frames(2);
    // The touch climbs from A to S, but the tap stays with A. Later presses show no focus, as A is
    // already selected.
    EXPECT_EQ(Told(), "A:focus A:down S:down A:tap A:up S:up ");
    finger.Press({640, 360});
    finger.Move({660, 360});
    Frames(2);
    EXPECT_EQ(Told(), "A:down S:down A:drag S:drag A:over ");
    // From here on A has no area around it that responds, so S hears neither the drag nor the
    // lift, although the finger came down while it did.
    Find<Scroll>("S").SetInteractable(false);
    finger.Lift();
    Frames();
    EXPECT_EQ(Told(), "A:drag A:over A:end A:up ");
}

TEST_F(HotAreas, TouchesStayWithTheControlTheyStartedOn) {
    const TestListener scene = [](const Gesture& g) { told += "scene" + std::to_string(int(g.kind)) + " "; };
    Show("UIPanel P\n Pad A size=100,100 at=-100,0\n Pad B size=100,100 at=100,0");
    InputDispatcher::Instance().ToScene.Add(scene);
    finger.Press(Middle("A"));
    Frames();
    finger.Move(Middle("B"));
    Frames();
    // A keeps the drag although the finger is over B, which only learns that a drag has come in.
    EXPECT_EQ(Told(), "A:focus A:down A:drag A:out B:in ");
    // Hiding ends the drag for A, which is the "A:drag" below. Nothing around A can take over, so
    // the swipe and the lift go to the scene.
    Find<Pad>("A").SetActive(false);
    finger.Lift();
    Frames();
    const auto toScene = [](GestureKind kind) { return "scene" + std::to_string(int(kind)) + " "; };
    EXPECT_EQ(Told(), "A:drag B:over B:end " + toScene(GestureKind::Swipe) + toScene(GestureKind::FingerUp));

    finger.Press({10, 10});   // there is no control here
    Frames();
    // A was still selected while hidden; a press where there is no control deselects it.
    EXPECT_EQ(Told(), "A:blur " + toScene(GestureKind::FingerDown));
    InputDispatcher::Instance().DisableMoveGesture = true;
    finger.Move({300, 10});
    Frames();
    EXPECT_EQ(Told(), "");
}

// Like the mouse's second button, which moves the hero.
TEST_F(HotAreas, TheSceneFingerPressesOnlyControlsOfWindows) {
    const TestListener scene = [](const Gesture& g) {
        told += g.kind == GestureKind::FingerDown ? "scene " : "";
    };
    InputDispatcher::Instance().ToScene.Add(scene);
    Show("UIPanel Battle\n Pad Skill size=100,100\n Pad Chat anchor=top size=100,100");
    Clicks mouse{engine.Input()};
    const auto press = [&](int button) {
        mouse.OnFrame(100, 720);
        mouse.Press(button, {640, 360});
        mouse.Lift(button, {640, 360});
        Frames(20);
        return Told();
    };
    // Has no focus in it: where it is expected alone, Skill must have kept the selection from an
    // earlier press.
    const std::string pressed = "Skill:down Skill:tap Skill:up ";
    EXPECT_EQ(press(1), "Skill:focus " + pressed);   // a second thumb
    InputDispatcher::Instance().sceneFinger = 1;
    EXPECT_EQ(press(1), "scene ") << "a field keeps the keyboard";
    // Even with Chat as the last pressed control, the scene finger must not reach Skill below it.
    InputDispatcher::Instance().WasPressed(Find<UIHotArea>("Chat"));   // by Enter, between two clicks
    EXPECT_EQ(press(1), "scene ");
    EXPECT_EQ(press(0), pressed);
    Show("UIPanel Shop\n UIImage Back size=800,600\n  + UIHotArea\n Pad Goods size=100,100");
    // The same button now presses a control, because the shop lies over the battle screen, and the
    // selection moves along.
    EXPECT_EQ(press(1), "Skill:blur Goods:focus Goods:down Goods:tap Goods:up ");
}

TEST_F(HotAreas, RaycastsFindObjectsInTheWorld) {
    SceneObject& eye = SceneObject::Create("Eye");
    eye.SetPosition({0, 0, -10});
    eye.Add<Camera>();
    const auto stand = [](const char* name, float far, int layer) {
        SceneObject& object = SceneObject::Create(name);
        object.SetPosition({0, 0, far});
        object.SetLayer(layer);
        const auto mesh = make<Mesh>();
        // Two opposite corners without triangles: what can be hit is the box between them, from -1
        // to 1 on each axis around the object.
        for (const float corner : {-1.f, 1.f})
            mesh->vertices.push_back({.position = {corner, corner, corner}});
        mesh->Changed();
        object.Add<MeshRenderer>().mesh = mesh;
    };
    // Both stand in line before the camera, 10 and 15 away, so the nearer one wins unless the mask
    // leaves it out.
    stand("near", 0, 3);
    stand("far", 5, 4);
    WorldRaycaster world;
    const auto at = [&](Vector2 point) {
        const SceneObject* const found = world.Raycast(point);
        return found ? found->Name() : "";
    };
    EXPECT_EQ(at({640, 360}), "");
    world.enabled = true;
    EXPECT_EQ(at({640, 360}), "near");
    EXPECT_EQ(at({10, 10}), "");
    // Leaves only layer 4, so the ray passes "near", which is on layer 3.
    world.layerMask = 1u << 4;
    EXPECT_EQ(at({640, 360}), "far");
}

TEST_F(HotAreas, QuickTapsAreDoubleTaps) {
    Show("UIPanel P\n Pad A size=100,100");
    finger.Tap(Middle("A"));
    // A long pause, so that the second tap starts anew; the third follows it after 5 frames and
    // makes the pair.
    Frames(30);
    finger.Tap(Middle("A"));
    Frames(5);
    Told();
    finger.Tap(Middle("A"));
    Frames(2);
    // The second tap of a pair is reported as double and also as a plain tap.
    EXPECT_EQ(Told(), "A:down A:double A:tap A:up ");
}

// Like the menu of a seat, which covers the seat beside it.
TEST_F(HotAreas, ChildrenMoveToTheFrontWithTheirParent) {
    Show("UIPanel P\n UIComponent Left\n  Pad A size=100,100\n UIComponent Right\n  Pad B size=100,100");
    // Starts with Left, which is behind at first, so each step has to change the order. The pads
    // themselves don't move among their siblings, only their parents do.
    for (const char* const name : {"Left", "Right", "Left"}) {
        Find<UIComponent>(name).UiRect().SiblingAsLast();
        EXPECT_EQ(Hit({640, 360})[0], std::string(name) == "Left" ? "A" : "B");
    }
}

// The second click isn't meant for what has appeared since the first.
TEST_F(HotAreas, ADoubleClickDoesOneThing) {
    Show("UIPanel P\n Pad Next size=100,100\n Pad Open size=100,100");
    const auto click = [&](float isSecond) {
        engine.Input().PostAxis("DoubleClick", isSecond);
        finger.Tap({640, 360});
        Frames(2);
        return Told();
    };
    // Only sets the scene: Open is on top, takes the first click and gets the selection.
    click(0);
    EXPECT_EQ(click(1), "Open:down Open:double Open:tap Open:up ");
    Find<Pad>("Open").SetActive(false);
    // Next lies under the mouse now, but the click before went to Open. Nothing is told, not even
    // a change of selection.
    EXPECT_EQ(click(1), "");
    // A third click counts.
    EXPECT_EQ(click(1), "Open:blur Next:focus Next:down Next:double Next:tap Next:up ");
}

TEST_F(HotAreas, HiddenControlsStillGetTheEndOfALongPress) {
    Show("UIPanel P\n Pad A size=100,100");
    finger.Press(Middle("A"));
    // Long enough for the press to become a long one.
    Frames(60);
    Find<Pad>("A").SetActive(false);
    // Drops the press and the end of the drag that hiding has caused, so that only the lift is
    // checked.
    Told();
    finger.Lift();
    Frames();
    EXPECT_EQ(Told(), "A:held ");
}
}   // namespace

/*
 * Checks the order of lifecycle steps with a trace: the overridden steps append the object's name
 * and a letter to one shared string, which the tests compare after an action. Reading the trace
 * also empties it, so an expectation covers what has happened since the last reading. Controls are
 * made without a parent and joined by AddChild; starting and showing wait for RestoreView on the
 * topmost one.
 */
#include "base/log.h"
#include "core/ui/ui_component.h"
#include "engine/engine.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
std::string turns;

template <class Base> struct Turns : Base {
    void Note(char c) { turns += this->Owner().Name() + c + ' '; }

    void OnStart() override {
        Base::OnStart();
        Note('+');
    }

    void OnShow() override { Note('s'); }
    void OnHide() override { Note('h'); }
    void OnEnd() override { Note('-'); }

    void OnDispose() override {
        Note('d');
        Base::OnDispose();
    }
};

struct Control : Turns<UIComponent> {
    // Replaces the 'h' for a control that is deactivated when an ancestor has already hidden it.
    void OnDeactivatedWhileHidden() override { Note('x'); }
};

class Controls : public testing::Test {
protected:
    Control* Make(const char* name) {
        Control& c = RectObject::Create(name).Add<Control>();
        c.Initialize();
        return &c;
    }

    static std::string Taken() { return std::exchange(turns, {}); }
    Engine engine;
};

TEST_F(Controls, LifecycleStepsRunInTreeOrder) {
    Control *a = Make("a"), *b = Make("b"), *c = Make("c");
    a->AddChild(b, "");
    b->AddChild(c, "");
    EXPECT_EQ(Taken(), "");   // they haven't been shown yet
    a->RestoreView();
    // Starting goes down the tree, showing comes back up: a parent is shown after its children.
    EXPECT_EQ(Taken(), "a+ b+ c+ cs bs as ");
    a->SetActive(false);
    EXPECT_EQ(Taken(), "ch bh ah ");
    b->SetActive(false);
    // Both were hidden along with a, so they get no second OnHide.
    EXPECT_EQ(Taken(), "cx bx ");
    a->SetActive(true);
    b->SetActive(true);
    // Activating a shows a alone, as b is still inactive; c and b follow with b's own activation.
    EXPECT_EQ(Taken(), "as cs bs ");
    a->Dispose();
    // Hiding and disposing run from the leaves up, ending from the top down.
    EXPECT_EQ(Taken(), "ch bh ah a- b- c- cd bd ad ");
    EXPECT_TRUE(a->Initialize());
    EXPECT_TRUE(a->Children().empty());
}

TEST_F(Controls, CanHideTheirParentWhileBeingShown) {
    struct Shy : Control {
        void OnShow() override {
            Control::OnShow();
            Parent()->SetActive(false);
        }
    };
    Control *a = Make("a"), *c = Make("c");
    Shy& b = RectObject::Create("b").Add<Shy>();
    a->AddChild(&b, "");
    a->AddChild(c, "");
    a->RestoreView();
    // b hides a before the walk reaches c, which is therefore not even started, and a never gets
    // its own 's'.
    EXPECT_EQ(Taken(), "a+ b+ bs bh ");   // only controls that were shown are hidden
    EXPECT_FALSE(a->Visiable() || b.Visiable() || c->Visiable());
}

TEST_F(Controls, ChildrenAdaptToTheirNewParent) {
    Control *a = Make("a"), *b = Make("b"), *child = Make("child");
    a->rectTransform().SetSizeDelta({200, 200});
    RectObject::Create("slot", &b->Owner()).SetSizeDelta({50, 50});
    child->rectTransform().Fill();
    // There is no object of that name in a, so the child fills a itself.
    a->AddChild(child, "missing");
    EXPECT_EQ(child->rectTransform().Size(), Vector2(200, 200));
    b->AddChild(child, "slot");
    EXPECT_EQ(child->rectTransform().Size(), Vector2(50, 50));
    EXPECT_FALSE(a->HasChild(child));
    EXPECT_EQ(child->Parent(), b);
}

TEST_F(Controls, AControlWithoutItsPartsLeavesTheOthersAlone) {
    struct Counter : Control {
        Weak<Control> more;   // is set by the layout
        void OnInit() override { more->SetName("More"); }
        void OnShow() override { more->SetActive(true); }
    };
    Control *a = Make("a"), *c = Make("c");
    const LogCapture log;
    a->AddChild(&RectObject::Create("b").Add<Counter>(), "");
    a->AddChild(c, "");
    a->RestoreView();
    // The exception in b's OnShow leaves out "bs", but c and a are still shown.
    EXPECT_EQ(Taken(), "a+ b+ c+ cs as ");
    // The first path lacks "/a": OnInit ran before b was attached.
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{"/b: null reference", "/a/b: null reference"}));
}

TEST_F(Controls, ToolsFollowTheirHost) {
    struct Tool : Turns<UIToolComponent> {};
    Control* a = Make("a");
    a->RestoreView();
    // Drops the host's own steps; the tool writes the same name, as it sits on the same object.
    Taken();
    Tool& tool = a->AddTool<Tool>();
    EXPECT_EQ(Taken(), "a+ as ");
    a->RemoveTool(&tool);
    EXPECT_EQ(Taken(), "ah a- ad ");
    EXPECT_TRUE(tool.Destroyed());
}
}   // namespace

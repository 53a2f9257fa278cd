/*
 * Builds small object trees from text with LoadTemplate() and checks the objects, fields,
 * references and errors that result. Two components made for these tests have fields of several
 * types, among them references to a component and to objects. The fixture registers both, since a
 * class must be known before a text can name it. Errors are collected in a vector and, where they
 * are expected, compared as lines of text, so their order counts too.
 */
#include "engine/engine.h"
#include "engine/template.h"
#include <gtest/gtest.h>

namespace {
struct Picture : Component {
    Color color;
    HAS_FIELDS;
};
FIELDS(Picture, FIELD(color))

struct Press : Component {
    std::string sound = "click";
    int interval = 0;
    Weak<Picture> target;
    std::vector<Weak<SceneObject>> also;
    HAS_FIELDS;
};
FIELDS(Press, FIELD(sound), FIELD(interval), FIELD(target), FIELD(also))

class Template : public testing::Test {
protected:
    // The members are constructed before this body runs, so the Engine already exists here. Each
    // test gets a new fixture, so the same classes are registered repeatedly.
    Template() { RegisterComponents<Picture, Press>(); }
    Engine engine;
};

TEST_F(Template, BuildsWhatTheLinesSay) {
    std::vector<TemplateError> errors;
    SceneObject* top = LoadTemplate(R"(# a window
Object Window size=800,600
    Press Close anchor=topright at=-10,-10 size=40,40 target=Icon sound="a \"b\" c" interval=500   # closes it
        Picture Icon anchor=fill margin=5 color=#ff0000
    Node Far position=1,2,3 rotation=0,90,0 active=false
        + Picture color=0,0,0,0.5
)",
                                    "window.layout", nullptr, &errors);
    for (const auto& e : errors) ADD_FAILURE() << e.where << ": " << e.what;
    ASSERT_TRUE(top);
    auto& close = dynamic_cast<RectObject&>(*top->Find("Close"));
    // The window is centered on the origin, so its top right corner is at 400,300. The button is
    // attached there by its own top right corner and moved by -10,-10, which gives 390,290.
    EXPECT_EQ(close.WorldCorners()[2], Vector3(390, 290, 0));
    EXPECT_EQ(close.Get<Press>()->sound, "a \"b\" c");
    EXPECT_EQ(close.Get<Press>()->target.get(), top->Find("Icon")->Get<Picture>());
    // 40 less a margin of 5 on both sides is 30.
    EXPECT_EQ(dynamic_cast<RectObject&>(*top->Find("Icon")).Size(), Vector2(30, 30));
    EXPECT_EQ(top->Find("Far")->Get<Picture>()->color.a, 0.5f);
    EXPECT_FALSE(top->Find("Far")->Active());
}

TEST_F(Template, MistakesAreReportedAndSkipped) {
    std::vector<TemplateError> errors;
    SceneObject* top = LoadTemplate(R"(Object Top
  Button Ok size=1,1
    Picture Below
  Picture Back color=red size=3 colour=#ffffff anchor=middle
  Press Go target=Nobody interval=12
  Press Gone target=Top
  Picture
  Picture Open sound="x
)",
                                    "t", nullptr, &errors);
    std::vector<std::string> lines;
    for (const auto& e : errors) lines.push_back(e.where + " " + e.what);
    EXPECT_EQ(lines,
              (std::vector<std::string>{"t:2 unknown component 'Button'", "t:4 'red' isn't valid for color",
                                        "t:4 '3' isn't valid for size", "t:4 Picture has no setting 'colour'",
                                        "t:4 'middle' isn't valid for anchor", "t:7 'Picture' has no name",
                                        "t:8 a quote is not closed", "t:5 unknown object 'Nobody'",
                                        "t:6 'Top' is not what target takes"}));
    // Back, Go, Gone and Open remain. An invalid setting doesn't cost the object or its other
    // settings, so Go still has its interval.
    EXPECT_EQ(top->ChildCount(), 4u);
    EXPECT_EQ(top->Find("Go")->Get<Press>()->interval, 12);
}

TEST_F(Template, CopiesReferToTheirOwnParts) {
    SceneObject* top = LoadTemplate(
        "Object Top\n Press Go target=Icon at=3,4\n  Picture Icon color=#112233\n", "t", nullptr);
    Press* go = top->Find("Go")->Get<Press>();
    // Icon is below the copied object and top is not, so the first reference must change to the
    // new Icon and the second must stay.
    go->also = {top->Find("Icon"), top};
    SceneObject& copy = Clone(*top->Find("Go"), top);
    EXPECT_EQ(copy.Get<Press>()->target.get(), copy.Find("Icon")->Get<Picture>());
    EXPECT_EQ(copy.Get<Press>()->also[0].get(), copy.Find("Icon"));
    EXPECT_EQ(copy.Get<Press>()->also[1].get(), top);
    EXPECT_EQ(copy.Find("Icon")->Get<Picture>()->color, top->Find("Icon")->Get<Picture>()->color);
    EXPECT_EQ(copy.Position(), Vector3(3, 4, 0));
    EXPECT_NE(copy.Id(), top->Find("Go")->Id());
}

TEST_F(Template, StylesProvideDefaults) {
    SetTemplateStyle(R"($warm=#ff8000
Picture Picture color=#000001 size=7,7
Picture Badge   color=$warm
Press   Press   sound=tick target=Icon size=50,50
    + Picture color=#000003
    Picture Icon color=#000002

    Badge Mark
)",
                     "style");
    std::vector<TemplateError> errors;
    SceneObject* top = LoadTemplate(R"(Object Top
 Picture A
 Badge B size=8,8
 Press C interval=3 Icon.color=$warm Mark.size=9,9
 Press D sound=
  Picture Icon
 Picture E color=$cold
 Press F Nose.color=$warm
)",
                                    "t", nullptr, &errors);
    // The objects took their values while loading, so the checks below must hold although the
    // style is replaced here.
    SetTemplateStyle("", "");
    const auto sizeOf = [&](const char* name) { return dynamic_cast<RectObject&>(*top->Find(name)).Size(); };
    const auto colorOf = [](SceneObject* o) { return PrintValue(o->Get<Picture>()->color); };
    // In #ff8000 green is 0x80 = 128, and in #000001 blue is 1, each out of 255.
    const std::string warm = PrintValue(Color{1, 128 / 255.f, 0, 1}),
                      own = PrintValue(Color{0, 0, 1 / 255.f, 1});
    EXPECT_EQ(colorOf(top->Find("A")), own);
    EXPECT_EQ(sizeOf("A"), Vector2(7, 7));
    EXPECT_EQ(colorOf(top->Find("B")), warm);
    EXPECT_EQ(sizeOf("B"), Vector2(8, 8));
    const Press& c = *top->Find("C")->Get<Press>();
    EXPECT_EQ(c.sound, "tick");
    EXPECT_EQ(c.interval, 3);
    EXPECT_EQ(c.target.get(), top->Find("C")->Find("Icon")->Get<Picture>());
    // The look gives this Icon #000002, but the setting in C's own line wins.
    EXPECT_EQ(colorOf(top->Find("C")->Find("Icon")), warm);
    EXPECT_EQ(sizeOf("Mark"), Vector2(9, 9));
    const Press& d = *top->Find("D")->Get<Press>();   // has parts of its own
    // An empty value counts as given and replaces the look's "tick".
    EXPECT_EQ(d.sound, "");
    EXPECT_EQ(d.Owner().ChildCount(), 1u);
    EXPECT_EQ(colorOf(&d.Owner()), colorOf(&c.Owner()));   // but still gets the look's other components
    // The look's target=Icon is resolved within the object that uses the look, so it finds D's own
    // Icon.
    EXPECT_EQ(d.target.get(), top->Find("D")->Find("Icon")->Get<Picture>());
    std::vector<std::string> lines;
    for (const auto& e : errors) lines.push_back(e.where + " " + e.what);
    EXPECT_EQ(lines, (std::vector<std::string>{"t:7 unknown value '$cold'", "t:8 unknown object 'Nose'"}));
}
}   // namespace

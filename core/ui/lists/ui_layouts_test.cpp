/*
 * Builds small panels from layout descriptions and compares the resulting places and sizes,
 * printed as text, with expected ones. The box measures 300 by 200 unless a layout fits it to its
 * content, and places are element centers counted from its upper left corner. One test runs a
 * table of layouts, the other changes the children of an open panel.
 */
#include "core/ui/lists/layouts_fixture.h"
#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/lists/ui_layout_mono.h"
#include "core/ui/ui_button.h"

namespace {
using namespace GameUI;

TEST_F(Layouts, PlaceTheirElements) {
    // In the first case the centers are 5 + 25 = 30 and 5 + 50 + 10 + 40 = 105, and the box gets 5
    // + 160 + 20 + 7 = 192. Equal shares are (300 - 10) / 2 = 145 wide, with the first center at
    // 72.5, printed as 73.
    const struct {
        const char* layout;
        std::initializer_list<const char*> sizes;
        const char *places, *box, *last;   // the box's size, and that of the last element
    } cases[] = {
        {"UIHorizontalLayout spacing=10 padding=5,7,0,0 horizontalFit=PreferredSize",
         {"50,20", "80,20", "30,20"},
         "30,100 105,100 170,100 ",
         "192,200",
         "30,20"},
        {"UIHorizontalLayout spacing=10 padding=5,7,0,0 direction=Right2Left",
         {"50,20", "80,20", "30,20"},
         "268,100 193,100 128,100 ",
         "300,200",
         "30,20"},
        {"UIHorizontalLayout spacing=10 fillMode=AverageMode",
         {"50,20", "80,20"},
         "73,100 228,100 ",
         "300,200",
         "145,200"},
        {"UIVerticalLayout padding=0,0,5,9 fitAcross verticalFit=MinSize",
         {"50,20", "80,40"},
         "150,15 150,45 ",
         "300,74",
         "300,40"},
        {"UIVerticalLayout padding=0,0,5,9 direction=Bottom2Top",
         {"50,20", "80,40"},
         "150,181 150,151 ",
         "300,200",
         "80,40"},
        {"UICircleLayout fillMode=AverageMode",
         {"1,1", "1,1", "1,1", "1,1"},
         "250,100 150,200 50,100 150,0 ",
         "300,200",
         "100,100"},
        {"UICircleLayout angleSpace=90 startAngle=-90 direction=AntiClock cellSize=9,9",
         {"1,1", "1,1"},
         "150,0 50,100 ",
         "300,200",
         "9,9"},
        {"UICustomLayout elements=\"0,1 10,-10 20,20; 1,0 -10,10 30,30\"",
         {"1,1", "1,1", "1,1"},
         "10,10 290,190 290,190 ",
         "300,200",
         "30,30"},
    };
    for (const auto& c : cases) {
        Open(c.layout, c.sizes);
        SceneObject& box = Object("Box");
        EXPECT_EQ(Places(), c.places) << c.layout;
        EXPECT_EQ(PrintValue(SizeOf("Box")), c.box) << c.layout;
        const auto& last = dynamic_cast<RectObject&>(box.Child(box.ChildCount() - 1));
        EXPECT_EQ(PrintValue(last.Size()), c.last) << c.layout;
        // The next case looks up its box by the same name.
        panel->Owner().Destroy();
    }
}

TEST_F(Layouts, PlaceElementsAddedLater) {
    Open("UIGridLayout cellSize=100,100", {"1,1"});
    auto& box = Find<UILayoutMonoHelper>("Box");
    const Ref<UIComponent> later = UIComponent::CloneUiComponent(&Object("E"));
    box.AddChild(later.get(), "");
    // The helper places its children during an update, so frames must pass before the places are
    // read.
    Frames(2);
    EXPECT_EQ(Places(), "50,50 150,50 ");
    box.Children()[0]->SetActive(false);
    Frames(2);
    // The hidden element keeps its old place while the other moves up into the first cell.
    EXPECT_EQ(Places(), "50,50 50,50 ");
}
}   // namespace

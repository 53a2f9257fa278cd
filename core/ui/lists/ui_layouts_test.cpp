#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/lists/ui_grid_varieties.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_popup.h"
#include "core/ui/lists/ui_ratio_sizes.h"
#include "core/ui/rect_transform_extension.h"
#include "core/ui/test_stage.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Layouts : testing::Test, TestStage {
    void Open(const std::string& layout, std::initializer_list<const char*> sizes) {
        std::string text = "UIPanel P\n UILayoutMonoHelper Box size=300,200\n  + " + layout + "\n";
        for (const char* size : sizes) text += "  UIComponent E size=" + std::string(size) + "\n";
        panel = Show(text);
        Frames(2);
    }

    std::string Places() {   // positions in the box, from its upper left corner, with y pointing down
        std::string places;
        SceneObject& box = Object("Box");
        const Rect area = dynamic_cast<RectObject&>(box).Area();
        for (std::size_t i = 0; i < box.ChildCount(); ++i) {
            const Vector3 place = box.Child(i).Position();
            places += Format("{0:F0},{1:F0} ", place.x - area.x, area.Top() - place.y);
        }
        return places;
    }

    Vector2 SizeOf(const char* name) { return dynamic_cast<RectObject&>(Object(name)).Size(); }
    Ref<UIPanel> panel;
};

TEST_F(Layouts, PlaceTheirElements) {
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
        panel->Owner().Destroy();
    }
}

TEST_F(Layouts, GridsWithLargerCells) {
    Open("UIOffsetGridLayout constraint=FixedColumnCount constraintCount=1 verticalFit=PreferredSize",
         {"1,1", "1,1", "1,1"});
    auto& grid = *Object("Box").Get<UIOffsetGridLayout>();
    grid.SetOffset(1, {0, 125});
    Find<UILayoutMonoHelper>("Box").RefreshLayout();
    EXPECT_EQ(Places(), "50,50 50,213 50,375 ");
    EXPECT_EQ(SizeOf("Box").y, 425);
    grid.SetOffset(5, {1, 1});
    EXPECT_EQ(grid.GetOffset(4), Vector2());
    EXPECT_EQ(grid.GetTotalOffset(5), Vector2(1, 126));
}

TEST_F(Layouts, PlaceElementsAddedLater) {
    Open("UIGridLayout cellSize=100,100", {"1,1"});
    auto& box = Find<UILayoutMonoHelper>("Box");
    const Ref<UIComponent> later = UIComponent::CloneUiComponent(&Object("E"));
    box.AddChild(later.get(), "");
    Frames(2);
    EXPECT_EQ(Places(), "50,50 150,50 ");
    box.Children()[0]->SetActive(false);
    Frames(2);
    EXPECT_EQ(Places(), "50,50 50,50 ");
}

TEST_F(Layouts, CellsThatSlideIn) {
    for (const auto& [direction, first] :
         {std::pair{"RightToLeft", "2465,50 "}, {"LeftToRight", "-2365,50 "}}) {
        Open(std::string("UIDynamicLayout direction=") + direction, {"1,1"});
        auto& helper = Find<UILayoutMonoHelper>("Box");
        helper.RefreshLayout();
        EXPECT_EQ(Places(), "3050,50 ");
        Object("Box").Get<UIDynamicLayout>()->EveryFrame();
        EXPECT_EQ(Places(), first);
        Frames(11);
        EXPECT_EQ(Places(), "50,50 ");
        panel->Owner().Destroy();
    }
}

// A list has rows for them once they are visible.
TEST_F(Layouts, SlidingRowsAreCreatedOnlyInView) {
    Show(R"(
UIPanel P
    UIScroll View size=200,200 content=Rows
        UIList Rows anchor=topbar size=0,100
            + UIDynamicLayout constraint=FixedColumnCount constraintCount=1 cellSize=200,100 verticalFit=PreferredSize
            UIListItem Row)");
    auto& list = Find<UIList>("Rows");
    list.SetCount(9);
    Frames(12);
    EXPECT_NE(list.GetListItemAtIndex(0), nullptr);
    EXPECT_EQ(list.GetListItemAtIndex(8), nullptr);
}

TEST_F(Layouts, KeepProportions) {
    Show(R"(
UIPanel P
    Object Screen size=2340,1080
    Object Back
        + UIAutoRatioSize covers=Screen
    Object Card size=300,100
        + UIEqualRatioSize ratio=100,50)");
    Frames(2);
    EXPECT_EQ(SizeOf("Back"), Vector2(2340, 1316.25f));
    EXPECT_EQ(SizeOf("Card"), Vector2(300, 150));
    auto& card = *Object("Card").Get<UIEqualRatioSize>();
    card.SetFreeValue(UIEqualRatioSize::FreeValue::Height);
    card.SetRatioSize({100, 100});
    EXPECT_EQ(SizeOf("Card"), Vector2(150, 150));
    dynamic_cast<RectObject&>(Object("Screen")).SetSizeDelta({1024, 768});
    Frames(2);
    EXPECT_NEAR(SizeOf("Back").x, 1365.33f, 0.01f);
}

TEST_F(Layouts, ControlsThatPopUp) {
    Show(R"(
UIPanel P
    UIComponent List at=100,0 size=200,200
        + UIRectMask2D
        UIComponent Tip anchor=bottombar size=-20,40 at=0,-50
            + UIPopup
    UIComponent Above anchor=fill)");
    EXPECT_EQ(Object("Tip").Parent(), &Object("P"));
    EXPECT_EQ(Object("Tip").SiblingIndex(), Object("P").ChildCount() - 1);
    EXPECT_EQ(SizeOf("Tip"), Vector2(180, 40));
    const Rect place = RectTransformExtension::GetScreenRect(dynamic_cast<RectObject&>(Object("Tip")),
                                                             UIRoot::Instance().GetCanvas());
    EXPECT_NEAR(place.x, 640 + 100 - 90, 0.1f);
    EXPECT_NEAR(place.y, 360 + 100 + 10, 0.1f);
    EXPECT_NEAR(place.w, 180, 0.1f);
    EXPECT_NEAR(place.h, 40, 0.1f);
    Object("List").Get<UIComponent>()->SetActive(false);   // it still belongs there
    EXPECT_FALSE(Find<UIComponent>("Tip").Visiable());
    UIPopup& popup = *Object("Tip").Get<UIPopup>();
    popup.SetPopup(false);
    popup.OnSetPopup();
    EXPECT_EQ(Object("Tip").Parent(), &Object("List"));
    popup.SetPopup(true);
    popup.OnSetPopup();
    Find<UIComponent>("List").Dispose();
    EXPECT_EQ(Object("P").Find("Tip"), nullptr);
}
}   // namespace

/*
 * Checks layouts, proportional sizes and popups by building small control trees from text and
 * comparing the resulting places and sizes. Cases with animated or delayed effects run some frames
 * first, and the others refresh the layout or call the component directly.
 */
#include "core/ui/lists/layouts_fixture.h"
#include "core/ui/lists/ui_list.h"
#include "core/unused/rect_transform_extension.h"
#include "core/unused/ui_grid_varieties.h"
#include "core/unused/ui_popup.h"
#include "core/unused/ui_ratio_sizes.h"

using namespace GameUI;

namespace {
TEST_F(Layouts, GridsWithLargerCells) {
    Open("UIOffsetGridLayout constraint=FixedColumnCount constraintCount=1 verticalFit=PreferredSize",
         {"1,1", "1,1", "1,1"});
    auto& grid = *Object("Box").Get<UIOffsetGridLayout>();
    grid.SetOffset(1, {0, 125});
    Find<UILayoutMonoHelper>("Box").RefreshLayout();
    // Places are cell centres. The offset makes the second cell 225 high, so its centre is 100 +
    // 112.5, rounded to 213, and the third is at 325 + 50 = 375. The heights add up to 425.
    EXPECT_EQ(Places(), "50,50 50,213 50,375 ");
    EXPECT_EQ(SizeOf("Box").y, 425);
    grid.SetOffset(5, {1, 1});
    EXPECT_EQ(grid.GetOffset(4), Vector2());
    // The total includes the cell's own offset: (0,125) from cell 1 plus (1,1) from cell 5. Cells
    // in between that were never set count as zero.
    EXPECT_EQ(grid.GetTotalOffset(5), Vector2(1, 126));
}

TEST_F(Layouts, CellsThatSlideIn) {
    for (const auto& [direction, first] :
         {std::pair{"RightToLeft", "2465,50 "}, {"LeftToRight", "-2365,50 "}}) {
        Open(std::string("UIDynamicLayout direction=") + direction, {"1,1"});
        auto& helper = Find<UILayoutMonoHelper>("Box");
        helper.RefreshLayout();
        // Both directions wait at the same place, 3000 to the right of the target. The first frame
        // then puts the cell 2415 to the right or left of 50.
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
    // As many frames as the slide above takes. The view is 200 high and a row 100, so row 8, at
    // 800, stays out of view.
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
    // The proportion is 16:9 and the screen must be covered: 2340 * 9 / 16 = 1316.25. The narrower
    // screen below is limited by its height instead: 768 * 16 / 9 = 1365.33.
    EXPECT_EQ(SizeOf("Back"), Vector2(2340, 1316.25f));
    EXPECT_EQ(SizeOf("Card"), Vector2(300, 150));
    auto& card = *Object("Card").Get<UIEqualRatioSize>();
    // From here the height of 150 is kept and the width follows, so a ratio of 1:1 gives 150 by
    // 150, not 300 by 300.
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
    // The popup has left the masked list and is the panel's last child, after Above.
    EXPECT_EQ(Object("Tip").Parent(), &Object("P"));
    EXPECT_EQ(Object("Tip").SiblingIndex(), Object("P").ChildCount() - 1);
    EXPECT_EQ(SizeOf("Tip"), Vector2(180, 40));
    const Rect place = RectTransformExtension::GetScreenRect(dynamic_cast<RectObject&>(Object("Tip")),
                                                             UIRoot::Instance().GetCanvas());
    EXPECT_NEAR(place.x, 640 + 100 - 90, 0.1f);
    // The list's bottom edge is at 360 + 100. The tip's own bottom is 50 lower and its height is
    // 40, so its top is 10 below the list.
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
    // The tip goes with the list it came from, although the panel is its parent at this moment.
    Find<UIComponent>("List").Dispose();
    EXPECT_EQ(Object("P").Find("Tip"), nullptr);
}
}   // namespace

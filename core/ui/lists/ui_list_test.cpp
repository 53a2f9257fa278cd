/*
 * Opens small layouts on a test stage, moves a scripted finger or mouse over them, lets frames
 * pass and compares what lists, grids and scroll rectangles show with numbers worked out by hand.
 * The list tests that call Open() share a panel whose rows display their index and log clicks and
 * selections: Seen() reads the rows on screen, Told() what the rows were told. Gliding and
 * springing back need frames, while changes of count or selection are often checked without a
 * frame in between, so there the immediate effect is part of the test.
 */
#include "core/ui/lists/row_place.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "core/ui/mouse_stage.h"
#include "core/ui/text/ui_text.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// A panel with a list of numbers, five of which are visible.
struct Numbers : UIPanelBusinessBase {
    struct Row : UIListItemBusiness {
        // Counts constructed rows, not displayed ones. A reused row adds nothing, which is how a
        // test notices whether scrolling creates more rows than it should.
        explicit Row(Numbers& p) : panel(p) { ++panel.made; }
        Ctl<UIText> numberText{this, "NumberText"};

        void OnRefresh() override {
            // The text is the index and not an entry, so a row that isn't refreshed after an
            // insertion or removal shows up in Seen() with a wrong number.
            numberText->SetText(std::to_string(Index()));
            if (panel.onRefresh) panel.onRefresh(Index());
        }

        void OnSelected(bool selected) override {
            // Deselection isn't logged: when the selection moves from 2 to 0, the log gets just
            // "+0 ".
            if (selected) panel.log += "+" + std::to_string(Index()) + " ";
        }

        void OnClick() override { panel.log += "!" + std::to_string(Index()) + " "; }
        Numbers& panel;
    };

    Ctl<UIList> list{this, "List", rows<Row>};
    // Empties the log as it returns it, so a check covers only what has happened since the
    // previous call.
    std::string Told() { return std::exchange(log, {}); }

    int made = 0;   // number of rows created
    std::string log;
    std::function<void(int)> onRefresh;
};

struct NumberLists : testing::Test, MouseStage {
    // `rowSettings` is appended to the line of Row. Text that starts with a line break and sixteen
    // spaces becomes a child of the row, next to NumberText, so the indentation matters.
    // verticalFit makes the list as high as its rows, which lets tests calculate its size and
    // position.
    UIList& Open(const std::string& rowSettings = "") {
        panel = make<Numbers>();
        Show(R"(
UIPanel P
    UIScrollRect Scroll size=300,500 content=List
        + UIRectMask2D
        UIList List anchor=topbar size=0,100
            + UIGridLayout constraint=FixedColumnCount constraintCount=1 cellSize=300,100 verticalFit=PreferredSize
            UIListItem Row size=300,100 )" +
                 rowSettings + R"(
                UIText NumberText anchor=fill
)",
             panel);
        return *panel->list;
    }

    std::string Seen() {   // from the top
        // Keyed by the negated height, because a map iterates from small to large and y grows
        // upward: the topmost row comes first. Rows that aren't visible are skipped, since they
        // may still hang below the list.
        std::map<float, std::string> rows;
        for (UIListItem* const item : panel->list->Owner().GetAllBelow<UIListItem>())
            if (item->Visiable())
                rows[-item->Owner().WorldPosition().y] = item->Owner().GetBelow<UIText>()->text();
        std::string seen;
        for (const auto& [place, text] : rows) seen += text + " ";
        return seen;
    }

    Ref<Numbers> panel;
};

TEST_F(NumberLists, HaveRowsOnlyForWhatIsInView) {
    UIList& list = Open();
    list.SetCount(1000);
    Frames(2);
    EXPECT_EQ(Seen(), "0 1 2 3 4 5 ");   // the sixth touches the view's edge
    EXPECT_EQ(list.rectTransform().Size().y, 100'000);
    finger.Press(Middle("Scroll"));
    // The list follows by 330, so the view covers 330 to 830 of it: row 3 (300 to 400) is cut off
    // at the top, row 8 (800 to 900) at the bottom.
    finger.Move(Middle("Scroll") + Vector2(0, 330), 4);
    Frames(5);
    EXPECT_EQ(Seen(), "3 4 5 6 7 8 ");
    for (UIListItem* const row : list.Owner().GetAllBelow<UIListItem>())
        EXPECT_EQ(OpensUpward(*row), row->Index() >= 5) << row->Index();
    finger.Lift();
    Frames(200);
    // After gliding on for 200 frames there are still at most eight rows for 1000 entries, because
    // those that leave the view are used again for those that enter it.
    EXPECT_LE(panel->made, 8);

    list.SetCount(2);   // it springs back
    Frames(200);
    EXPECT_EQ(Seen(), "0 1 ");
    list.Insert(0, 1);
    // -1 is no valid index and so appends: 2 + 1 + 2 = 5 rows, numbered afresh without waiting for
    // a frame.
    list.Insert(-1, 2);
    EXPECT_EQ(Seen(), "0 1 2 3 4 ");
    // Removes just the last row, as nothing follows it. With two more taken from the top, 5 - 1 -
    // 2 = 2 remain.
    list.Remove(-1, -1);
    list.Remove(0, 2);
    EXPECT_EQ(Seen(), "0 1 ");
}

// Like a chat that keeps only its last messages.
TEST_F(NumberLists, GiveRowsTheSizeOfTheirNewEntries) {
    Show(R"(
UIPanel P
    UIList List anchor=topbar size=300,100
        + UIVerticalLayout verticalFit=PreferredSize
        UIListItem Row)");
    auto& list = Find<UIList>("List");
    for (const float height : {40.f, 90.f}) {
        // The count is 2 in both rounds, so SetCount has to ask for the sizes again even if the
        // number of rows stays the same: first 2 * 40 = 80, then 2 * 90 = 180.
        list.GetCellSizeByIndex = [=](int) { return Vector2{300, height}; };
        list.SetCount(2);
        EXPECT_EQ(list.rectTransform().Size().y, 2 * height);
    }
}

// Like a window that is made smaller or larger.
TEST_F(NumberLists, AdjustTheirColumnsToTheirWidth) {
    Show(R"(
UIPanel P
    UIComponent Window size=300,500
        UIList List anchor=fill
            + UIGridLayout cellSize=100,100
            UIListItem Row size=100,100
        UILayoutMonoHelper Cards anchor=fill
            + UIGridLayout cellSize=100,100
            UIComponent One
            UIComponent Two
            UIComponent Three)");
    Find<UIList>("List").SetCount(3);
    for (const int columns : {3, 2, 3}) {
        // At a width of 200 the third item wraps below the first, which leaves two distinct x
        // places; at 300 the third column has to come back.
        Find<UIComponent>("Window").rectTransform().SetSizeDelta({100 * float(columns), 500});
        Frames(2);
        for (const char* const group : {"List", "Cards"}) {
            std::set<long> places;
            for (UIComponent* const item : Object(group).GetAllBelow<UIComponent>())
                if (item->Visiable() && item->Name() != group)
                    places.insert(std::lround(item->Owner().WorldPosition().x));
            EXPECT_EQ(places.size(), std::size_t(columns)) << group;
        }
    }
}

TEST_F(NumberLists, StopWhenTouched) {
    UIList& list = Open();
    list.SetCount(1000);
    Frames(2);
    const auto place = [&] { return list.rectTransform().AnchoredPosition().y; };
    const Vector2 at = Middle("Scroll");
    finger.Drag(at, at + Vector2(0, 200));
    Frames(4);
    const float gliding = place();
    Frames(4);
    EXPECT_GT(place(), gliding + 5);
    // This touch lands while the list glides. It has to halt it, and lifting the finger must
    // neither click nor select the row below; only the next tap, on a list at rest, does.
    finger.Press(at);
    const float stopped = place();
    Frames(3);
    finger.Lift();
    Frames(20);
    EXPECT_EQ(place(), stopped);
    EXPECT_EQ(panel->Told(), "");   // the touch only stopped the list
    finger.Tap(at);
    Frames(3);
    EXPECT_NE(panel->Told(), "");

    // The first of two fingers scrolls the list.
    ScriptedFinger other(1);
    finger.Press(at);
    finger.Move(at + Vector2(0, 100), 3);
    Frames(2);
    other.Press(at - Vector2(0, 200));
    // Just 2 further than before, while the second finger rests 200 lower. A list that followed
    // the other finger, or the middle between both, would jump by far more than the tolerance of
    // 1.
    finger.Move(at + Vector2(0, 102));
    Frames(2);
    EXPECT_NEAR(place(), stopped + 102, 1);
    other.Lift();
    finger.Move(at + Vector2(0, 150), 3);
    Frames(2);
    EXPECT_NEAR(place(), stopped + 150, 1);
    finger.Lift();
}

// The row under the finger leaves the view, and with it the button that the finger touched first.
TEST_F(NumberLists, FollowTheFingerAfterItsRowScrollsOut) {
    UIList& list = Open("\n                UIButton Button anchor=fill soundMask=0 uiEvent=none");
    const auto place = [&] { return list.rectTransform().AnchoredPosition().y; };
    // This is 10 below the upper edge of the view, on row 0. Moving up by 400 takes the finger out
    // of the view, and row 0 is gone after the first 100, yet the list has to follow the whole
    // way.
    const Vector2 top = Middle("Scroll") + Vector2(0, 240);
    const auto drag = [&] {
        finger.Press(top);
        finger.Move(top + Vector2(0, 400), 10);
        return place();
    };
    list.SetCount(1000);
    Frames(2);
    EXPECT_NEAR(drag(), 400, 1);
    finger.Lift();
    const float lifted = place();
    Frames(20);
    EXPECT_GT(place(), lifted + 20) << "it glides on";

    list.SetCount(2);
    Frames(200);
    // Two rows take 200 of the 500 in view, so there is nothing to scroll: the drag only stretches
    // the list, and after the release it returns to 0.
    EXPECT_GT(drag(), 150);
    finger.Lift();
    Frames(200);
    EXPECT_NEAR(place(), 0, 1);
}

TEST_F(NumberLists, SelectByTapAndByNumber) {
    UIList& list = Open();
    list.SetCount(6);
    Frames(2);
    const auto tap = [&](int row, Vector2 move = {}) {
        // The middle of row 0 is 200 above that of the view, and each further row is 100 lower, so
        // row 2 is in the centre. This holds only while the list isn't scrolled.
        const Vector2 at = Middle("Scroll") + Vector2(0, 200 - 100 * float(row));
        if (move == Vector2())
            finger.Tap(at);
        else
            finger.Drag(at, at + move);
        Frames(8);
        return panel->Told();
    };
    // A row hears of the click before its selection. Tapping it again clicks but doesn't select it
    // a second time, and a sideways drag of 50 does neither.
    EXPECT_EQ(tap(2), "!2 +2 ");
    EXPECT_EQ(tap(2), "!2 ");
    EXPECT_EQ(tap(1, {50, 0}), "");
    list.SelectAtIndex(0);
    EXPECT_EQ(panel->Told(), "+0 ");
    list.GetListItemAtIndex(3)->SetSelectable(false);
    list.SelectAtIndex(3);   // only its index is stored
    EXPECT_EQ(panel->Told(), "");
    EXPECT_EQ(list.SelectedIndex(), 3);
    // The rows are 0 to 5, so 9 clears the selection instead of keeping the former 3.
    list.SelectAtIndex(9);
    EXPECT_EQ(list.SelectedIndex(), -1);
    list.GetListItemAtIndex(4)->Key = "four";
    list.SelectByKey("four");
    EXPECT_EQ(panel->Told(), "+4 ");
}

TEST_F(NumberLists, CatchUpWhenTheyAreShown) {
    UIList& list = Open();
    list.SetActive(false);
    list.SetCount(3);
    list.SelectAtIndex(1);
    // A hidden list only remembers its count and selection. The rows are created when it is shown,
    // and row 1 learns then that it is selected.
    EXPECT_EQ(panel->made, 0);
    list.SetActive(true);
    EXPECT_EQ(Seen(), "0 1 2 ");
    EXPECT_EQ(panel->Told(), "+1 ");

    panel->onRefresh = [&](int index) {   // a row that changes its own list
        // Row 0 is refreshed while SetCount(2) is still at work on the cells, so it may only leave
        // a wish: Count() stays 2 until the next update makes it 4.
        if (index == 0) list.SetDelayCount(4);
    };
    list.SetCount(2);
    EXPECT_EQ(list.Count(), 2);
    panel->onRefresh = nullptr;
    Frames(2);
    EXPECT_EQ(Seen(), "0 1 2 3 ");
}

// Where a grid places its elements.
TEST(UIGridLayout, PlacesElements) {
    TestStage stage;
    // Places are the middles of cells, with y negative downwards. Of seven elements in three
    // columns, the last is in the third line, first column: 50,-250. In a width of 320, three
    // cells leave 20: FitSpace gives it to the two gaps, so the last is at 50 + 2 * 110 = 270;
    // BothSizeSpace splits it among three cells and two gaps, 4 each, so it is at 52 + 2 * 108 =
    // 268. With padding 10 and spacing 5, a third cell would end at 320, beyond 300, and wraps.
    const struct {
        const char* settings;
        int elements;
        const char* places;   // places of the first and the last one, and the size of a cell
    } cases[] = {
        {"constraint=FixedColumnCount constraintCount=3", 7, "50,-50 50,-250 100,100"},
        {"constraint=FixedColumnCount constraintCount=3 startCorner=LowerRight", 7,
         "250,-250 250,-50 100,100"},
        {"constraint=FixedRowCount constraintCount=2 startAxis=Vertical", 4, "50,-50 150,-150 100,100"},
        {"size=320,300 constraint=FixedColumnCount constraintCount=3 horizontalCellFit=FitSpace", 3,
         "50,-50 270,-50 100,100"},
        {"size=320,300 constraint=FixedColumnCount constraintCount=3 horizontalCellFit=BothSizeSpace", 3,
         "52,-50 268,-50 104,100"},
        {"size=50,300", 2, "50,-50 50,-150 100,100"},
        {"constraint=FixedColumnCount constraintCount=0", 2, "50,-50 50,-150 100,100"},
        {"size=240,120 childAlignment=MiddleCenter", 2, "70,-60 170,-60 100,100"},
        {"padding=10,0,20,0 spacing=5,5", 3, "60,-70 60,-175 100,100"},
    };
    for (const auto& [settings, elements, places] : cases) {
        std::string layout = "UIPanel P\n UILayoutMonoHelper Box size=300,300\n  + UIGridLayout ";
        // A case may begin with the size of the box, which is split off here. If nothing follows,
        // as in "size=50,300", find returns npos, npos + 1 is 0, and `grid` is the whole string
        // again; the check for "size=" further down then drops it.
        const std::string size = settings,
                          grid = size.starts_with("size=") ? size.substr(size.find(' ') + 1) : size;
        if (size.starts_with("size="))
            layout.replace(layout.find("size=300,300"), 12, size.substr(0, size.find(' ')));
        // The inactive component comes first: if the grid kept a cell for it, E0 would be one
        // place too far.
        layout += (grid.starts_with("size=") ? "" : grid) + "\n  UIComponent Off active=false\n";
        for (int i = 0; i < elements; ++i) layout += "  UIComponent E" + std::to_string(i) + "\n";
        const Ref<UIPanel> panel = stage.Show(layout);
        stage.Frames(2);
        const auto place = [&](int i) {
            return PrintValue(panel->Owner()
                                  .Find("E" + std::to_string(i))
                                  ->Get<UIComponent>()
                                  ->rectTransform()
                                  .AnchoredPosition());
        };
        EXPECT_EQ(place(0) + " " + place(elements - 1) + " " +
                      PrintValue(panel->Owner().Find("E0")->Get<UIComponent>()->rectTransform().Size()),
                  places)
            << settings;
        panel->Owner().Destroy();
    }
}

TEST(UIScrollRect, GivesWayAndSpringsBack) {
    // A pull as long as the view moves the content by only 35.5 %. The same ratio applies to the
    // drag below: 200 in a view of 200 gives about 71.
    EXPECT_NEAR(UIScrollRect::RubberDelta(100, 100), 100 * (1 - 1 / 1.55f), 0.01f);
    TestStage stage;
    stage.Show("UIPanel P\n UIScrollRect S size=200,200 content=C\n  UIComponent C anchor=topbar size=0,500");
    const auto& content = stage.Find<UIComponent>("C").rectTransform();
    const auto y = [&] { return content.AnchoredPosition().y; };
    stage.finger.Press(stage.Middle("S"));
    stage.finger.Move(stage.Middle("S") - Vector2(0, 200), 4);
    stage.Frames(5);
    EXPECT_NEAR(y(), -200 * (1 - 1 / 1.55f), 0.1f);
    stage.finger.Lift();
    stage.Frames(100);
    EXPECT_NEAR(y(), 0, 0.1f);

    auto& scroll = stage.Find<UIScrollRect>("S");
    scroll.SetContentAnchoredPosition({0, 100});
    scroll.Velocity = {0, 100};
    stage.Frames(50);   // one second
    // One second of gliding leaves 13.5 % of the speed. The content can move by 500 - 200 = 300,
    // and the normalized position runs from 1 at the top to 0 at the bottom, so y = 150 would be
    // 0.5.
    EXPECT_NEAR(scroll.Velocity.y, 13.5f, 0.1f);
    EXPECT_NEAR(scroll.NormalizedPosition().y, 1 - y() / 300, 0.001f);
}

// The row below moves under the finger, but the second click isn't meant for it.
TEST_F(NumberLists, ADoubleClickIsForOneRow) {
    UIList& list = Open();
    list.SetCount(4);
    Frames(2);
    const auto click = [&](float isSecond) {
        engine.Input().PostAxis("DoubleClick", isSecond);
        finger.Tap({640, 360});
        Frames(2);
        return panel->Told();
    };
    const std::string first = click(0);
    EXPECT_NE(first, "");
    EXPECT_NE(click(1), "") << "nothing has changed";
    // The remaining rows move up, so the same point now belongs to another row than the first
    // click did. A tap marked as the second click is dropped there, an ordinary one counts.
    list.Remove(0, 1);
    Frames(2);
    EXPECT_EQ(click(1), "");
    EXPECT_NE(click(0), "");
}

TEST_F(NumberLists, MoveWithEachQuickFlick) {
    UIList& list = Open("\n                UIButton Button anchor=fill soundMask=0 uiEvent=none");
    list.SetCount(1000);
    Frames(2);
    const auto place = [&] { return list.rectTransform().AnchoredPosition().y; };
    const Vector2 at = Middle("Scroll") - Vector2(0, 100);
    const auto flick = [&] {
        const float before = place();
        // Six moves from 0 to 200 with little time between them, of which the list has to cover
        // more than 150. The following flick begins soon after, when the list may still be
        // gliding.
        mouse.Press(0, at);
        for (int i = 0; i <= 5; ++i) {
            mouse.Move(0, at + Vector2(0, 40 * float(i)));
            Pass(10);
        }
        mouse.Lift(0, at + Vector2(0, 200));
        for (int i = 0; i < 5; ++i) Pass(10);
        return place() - before;
    };
    for (int i = 0; i < 10; ++i) EXPECT_GT(flick(), 150) << i;
    for (int i = 0; i < 50; ++i) Pass(20);   // it glides on
    Click(at);                               // stops it, or selects a row
    // The press comes right after a click at the same place, and still has to scroll instead of
    // being taken for part of a double click.
    EXPECT_GT(flick(), 150) << "who has clicked there just before";
}
}   // namespace

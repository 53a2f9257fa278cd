/*
 * Runs scroll views, lists and pages on a test stage, with controls built from text and input from
 * a simulated finger and wheel. A test acts, lets some frames pass and then compares places, since
 * most movements only happen in the next updates; springing back and gliding get many frames to
 * come to rest. The fixtures' Open builds the same small layout for their tests, so the expected
 * numbers follow from its sizes: a view of 200 and a content of 500 leave 300 to scroll.
 */
#include "base/test_listener.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// A 200 x 200 view of a 200 x 500 content, with a bar of 100.
struct Scrolls : testing::Test, TestStage {
    UIScroll& Open(const std::string& settings = "") {
        Show(R"(
UIPanel P
    UIScroll View size=200,200 content=Text verticalBar=Bar )" +
             settings + R"(
        UIComponent Text anchor=topbar size=0,500
        UIScrollBar Bar anchor=topright size=10,100)");
        return Find<UIScroll>("View");
    }

    RectObject& Text() { return dynamic_cast<RectObject&>(Object("Text")); }
    float Y() { return Text().AnchoredPosition().y; }
    float Handle() { return dynamic_cast<RectObject&>(Object("Handle")).AnchoredPosition().y; }
};

TEST_F(Scrolls, FollowTheFingerAndSpringBack) {
    UIScroll& view = Open();
    // The view shows 200 of 500, so the handle takes 40 of the bar's 100.
    EXPECT_NEAR(dynamic_cast<RectObject&>(Object("Handle")).Size().y, 40, 0.01f);
    const Vector2 at = Middle("View");
    finger.Press(at);
    finger.Move(at + Vector2(0, 150), 3);
    Frames(5);
    EXPECT_NEAR(Y(), 150, 0.01f);
    // 150 of the 300 hidden units are passed; the handle has moved by half of the 60 that it
    // leaves free.
    EXPECT_NEAR(view.ScrollValue().y, 0.5f, 0.001f);
    EXPECT_NEAR(Handle(), -30, 0.1f);
    // The finger goes down by 450, which would take the content from 150 to -300, but the elastic
    // area ends at 0.3 of the view: 60.
    finger.Move(at - Vector2(0, 300), 3);   // as far as possible
    EXPECT_NEAR(Y(), -60, 0.1f);
    finger.Lift();
    Frames(60);
    EXPECT_NEAR(Y(), 0, 0.1f);

    // After a flick, it glides equally far at any frame rate.
    for (const int frames : {2, 5}) {
        // Moves the finger by 50 within 0.1 seconds, split into 2 or 5 frames. Either way that is
        // 500 units per second, and gliding adds about 150 to the 50.
        const auto post = [&](bool down, int moved) {
            engine.Input().PostFinger(0, down, at + Vector2(0, 50) * (float(moved) / float(frames)));
            engine.Frame(0.1f / float(frames));
        };
        view.SetToValueImmediately({});
        for (int i = 0; i <= frames; ++i) post(true, i);
        post(false, frames);
        for (int i = 0; i < 40 * frames; ++i) engine.Frame(0.1f / float(frames));
        EXPECT_NEAR(Y(), 200, 10) << frames;
        EXPECT_EQ(view.scrollState(), UIScroll::ScrollState::Idle);
    }
    // Held beyond its end, it stays there.
    view.SetToValueImmediately({});
    // Without a finger on it, the content would have sprung back long before the 60 frames are
    // over.
    finger.Press(at);
    finger.Move(at - Vector2(0, 50), 3);
    Frames(60);
    EXPECT_NEAR(Y(), -50, 1);
    finger.Lift();
    Frames(60);
    EXPECT_NEAR(Y(), 0, 0.1f);
    view.SetActive(false);
    view.SetActive(true);
    Frames(2);
    EXPECT_NEAR(Y(), 0, 0.01f);
}

TEST(Wheel, ScrollsTheViewUnderThePointer) {
    for (const std::string kind : {"UIScroll", "UIScrollRect"}) {
        TestStage stage;
        stage.Show("UIPanel P\n " + kind +
                   " S size=200,200 content=C\n  UIComponent C anchor=topbar size=0,500\n   UIButton B "
                   "size=200,500");
        Input& input = Engine::Get().Input();
        std::string places;
        float turned = 0;
        // The axis gets the running total, not the single turn: the calls post -1, 0, -1, -2, -7
        // and -5.
        const auto turn = [&](float notches) {
            input.PostAxis("MouseWheel", turned += notches);
            stage.Frames(20);
            places += std::to_string(
                          std::lround(stage.Find<UIComponent>("C").rectTransform().AnchoredPosition().y)) +
                      " ";
        };
        input.PostHover({});
        turn(-1);   // nothing scrolls there
        input.PostHover(stage.Middle("S"));
        // The first turn goes upward from the start and changes nothing. In UIScroll, the -5 would
        // lead from 200 to 700 but ends at 300, and 2 notches back make 100.
        for (const float notches : {1, -1, -1, -5, 2}) turn(notches);
        EXPECT_EQ(places, "0 0 100 200 300 100 ") << kind;
    }
}

// A row has opened another page, which hides this one.
TEST(Wheel, ScrollsAPageThatATapHadHidden) {
    TestStage stage;
    const Ref<UIPanel> page =
        stage.Show("UIPanel P\n UIScrollRect S size=200,200 vertical content=C\n"
                   "  UIComponent C anchor=topbar size=0,500\n   UIButton Row size=200,500");
    const TestListener onClick = [&] { page->SetActive(false); };
    stage.Find<UIButton>("Row").onClick.Add(onClick);
    stage.Tap("S");
    ASSERT_FALSE(page->Active());
    // No hover is posted after the tap, so the wheel has to find the view again without a new
    // pointer position.
    page->SetActive(true);
    Engine::Get().Input().PostAxis("MouseWheel", -1);
    stage.Frames(2);
    EXPECT_NEAR(stage.Find<UIComponent>("C").rectTransform().AnchoredPosition().y, 100, 1);
}

TEST_F(Scrolls, GoWhereTheyAreTold) {
    int changes = 0, beyond = 0;
    const TestListener onChange = [&] { ++changes; };
    const TestListener onMax = [&] { ++beyond; };
    UIScroll& view = Open();
    view.ValueChangeCallback = onChange;
    view.ValueMaxCallback = onMax;
    view.ScrollToBottom();
    // One frame is enough, since ScrollToValue covers the whole way in a single update.
    Frames();
    EXPECT_NEAR(Y(), 300, 0.01f);
    EXPECT_EQ(changes, 1);
    view.SetToValueImmediately({0, 0.2f});
    EXPECT_NEAR(Y(), 100, 0.01f);
    // The part is only converted in the next update, when the content is already 600 high: the
    // result is 300, not the 250 that the old size would give.
    view.SetToValue({0.5f, 0.5f});   // it can't scroll along x
    Text().SetSizeDelta({0, 600});
    Frames(3);
    EXPECT_NEAR(Y(), 300, 0.01f);
    EXPECT_FALSE(view.isRecordSetToValue());
    // 0.9 of 600 would be 540, but only 400 is hidden, so it stops there, and ValueMaxCallback
    // isn't called.
    view.SetToValue({0, 0.9f});   // there is less than a view left
    Frames(3);
    EXPECT_NEAR(Y(), 400, 0.01f);
    EXPECT_EQ(beyond, 0);
    // The first frame moves the content to 1.1 after checking the old value, which was not beyond
    // the end. The second frame sees 1.1 and makes the one call; only after that does it spring
    // back.
    view.ScrollToValue({0, 1.1f});
    Frames(2);
    EXPECT_EQ(beyond, 1);
    for (const char* type : {"Clamp", "Unlimit"}) {
        ApplySettings(Object("View"), std::string("horizontal movementType=") + type, "test");
        view.SetToValueImmediately({});
        Text().SetSizeDelta({300, 600});
        finger.Drag(Middle("View"), Middle("View") + Vector2(-90, 70), 3);
        Frames();
        EXPECT_GT(Y(), 60) << type;
        EXPECT_LT(Text().AnchoredPosition().x, -80) << type;
        // Puts size and place back, so that the next type starts from the same state.
        Text().SetSizeDelta({0, 600});
        Text().SetAnchoredPosition({});
    }
}

TEST_F(Scrolls, StayAtTheNewestLine) {
    UIScroll& view = Open("keepBottom");
    view.ScrollToBottom();
    Frames(3);
    Text().SetSizeDelta({0, 700});
    Frames(3);
    // The view has followed the growing content to its new end, 700 - 200.
    EXPECT_NEAR(Y(), 500, 0.1f);
    finger.Drag(Middle("View"), Middle("View") - Vector2(0, 100));
    Frames(100);
    const float left = Y();
    EXPECT_LT(left, 450);
    // The drag has cleared IsScrollBottom and left the end, so another 200 units of text must not
    // move the content.
    Text().SetSizeDelta({0, 900});
    Frames(3);
    EXPECT_NEAR(Y(), left, 0.1f);

    view.ScrollToBottom();
    Frames(3);
    engine.Input().PostHover(Middle("View"));
    // From the end at 700, one notch leads to 600. It has to stay there for the other frames,
    // although keepBottom is on.
    engine.Input().PostAxis("MouseWheel", 1);
    Frames(10);
    EXPECT_NEAR(Y(), 600, 0.1f);
}

TEST_F(Scrolls, UpdateTheRowsOfTheirLists) {
    Show(R"(
UIPanel P
    UIScroll View size=200,200 content=Rows
        UIList Rows anchor=topbar size=0,100
            + UIGridLayout constraint=FixedColumnCount constraintCount=1 cellSize=200,100 verticalFit=PreferredSize
            UIListItem Row)");
    auto& list = Find<UIList>("Rows");
    list.SetCount(100);
    Frames(2);
    EXPECT_EQ(list.GetListItemAtIndex(50), nullptr);
    // 100 rows of 100 hide 9800, so the middle is at 4900, where the view shows rows 49 and 50;
    // row 0 is far outside and no longer needs an item.
    Find<UIScroll>("View").ScrollToValue({0, 0.5f});
    Frames(2);
    EXPECT_NE(list.GetListItemAtIndex(50), nullptr);
    EXPECT_EQ(list.GetListItemAtIndex(0), nullptr);
    // The one row left is smaller than the view, while the content is still scrolled by 4900: it
    // has to spring back to 0, and the list has to show row 0 again.
    list.SetCount(1);   // a search has found less
    Frames(100);
    EXPECT_NE(list.GetListItemAtIndex(0), nullptr);
    EXPECT_NEAR(list.rectTransform().AnchoredPosition().y, 0, 1);
}

struct Pages : testing::Test, TestStage {
    UIPage& Open(int width) {
        Show(Format(R"(
UIPanel P
    UIPage Book size=200,100 content=Paper pointParent=Points objPoint=Point
        Object Paper anchor=topleft size={0},100
        UIPoints Points)",
                    width));
        return Find<UIPage>("Book");
    }

    int Points() {
        int shown = 0;
        for (const UIComponent* const point : Object("Points").GetAllBelow<UIComponent>())
            shown += point->Visiable() && (point->Name() == "Point" || point->Name().starts_with("point"));
        return shown;
    }

    // The steps are relative and make one press. Checks as well that the paper rests exactly on a
    // page, each being 200 wide.
    int Swipe(std::initializer_list<float> steps, float up = 0) {   // returns the page where it ends
        Vector2 at = Middle("Book");
        finger.Press(at);
        for (const float x : steps) finger.Move(at += {x, up});
        finger.Lift();
        Frames(100);
        const float page = -dynamic_cast<RectObject&>(Object("Paper")).AnchoredPosition().x / 200;
        EXPECT_NEAR(page, std::round(page), 0.001f);
        return int(std::round(page));
    }
};

TEST_F(Pages, SnapToWholePages) {
    UIPage& book = Open(1000);
    EXPECT_EQ(book.PageCount(), 5);
    // Only 25 of 200, but a quick movement to the left is enough for the next page.
    EXPECT_EQ(Swipe({-20, -5}), 1);
    EXPECT_EQ(Swipe({-20, -5}), 2);
    EXPECT_EQ(Swipe({20, 20}), 1);
    // Ends 110 to the left of page 1, at 1.55 pages, so page 2 is nearest. The next swipe ends at
    // 2.25 and returns to 2.
    EXPECT_EQ(Swipe({-60, -60, 10}), 2);   // back again: goes to the nearest page
    EXPECT_EQ(Swipe({-60, 10}), 2);
    EXPECT_EQ(Swipe({-1, 0}, -20), 2);   // a vertical movement
    book.SetToPageNum(4);
    Frames(3);
    EXPECT_EQ(book.CurrentPage(), 4);
    // There is no page after the last one, so it springs back.
    EXPECT_EQ(Swipe({-40, -40}), 4);
    // Without the flag, the last page stays; with it, the book goes on at the first.
    book.NextPage(false);
    Frames(100);
    EXPECT_EQ(book.CurrentPage(), 4);
    book.NextPage(true);
    Frames(100);
    EXPECT_EQ(book.CurrentPage(), 0);
}

TEST_F(Pages, JumpImmediatelyToAnyPage) {
    UIPage& book = Open(20'000);
    // Covers 100 pages, since the value of a page gets less precise as the paper gets longer.
    for (int page = 0; page < book.PageCount(); ++page) {
        book.SetToPageNum(page);
        Frames(3);
        EXPECT_FALSE(book.isScrolling()) << page;
        EXPECT_EQ(book.CurrentPage(), page);
    }
}

TEST_F(Pages, AreCountedByTheirWidth) {
    // 610 is 3.05 pages and counts as 3, while 640 is 3.2 and counts as 4: a very narrow rest
    // makes no page of its own. A single page shows no points.
    UIPage& book = Open(610);
    EXPECT_EQ(book.PageCount(), 3);
    EXPECT_EQ(Points(), 3);
    for (const auto& [width, pages, points] :
         {std::tuple{640.f, 4, 4}, {400.f, 2, 2}, {210.f, 1, 0}, {0.f, 0, 0}}) {
        dynamic_cast<RectObject&>(Object("Paper")).SetSizeDelta({width, 100});
        Frames(2);
        EXPECT_EQ(book.PageCount(), pages) << width;
        EXPECT_EQ(Points(), points) << width;
    }
    EXPECT_EQ(book.CurrentPage(), 0);
}
}   // namespace

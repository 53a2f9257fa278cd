#include "core/assets/test_assets.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Carousels : testing::Test {
    struct Card : UI3DItemBusiness {
        void OnRefresh(Object*) override { ++refreshed; }
        void OnDispose() override { ++disposed; }
        static inline int refreshed = 0, disposed = 0;
    };

    Carousels() {
        files.Write("layouts/Card.layout",
                    "UI3DItem Card size=160,200 button=Press\n    UIButton Press anchor=fill");
        stage.emplace();
    }

    BaseUI3DView& Open(const char* kind, int count) {
        stage->Show(std::string("UIPanel P\n ") + kind +
                    " Row size=600,200 itemName=Card content=Cards\n"
                    "  UIComponent Cards anchor=fill");
        auto& view = stage->Find<BaseUI3DView>("Row");
        view.CreateUI3DBusinessHandler = [] { return make<Card>(); };
        view.CreateScrollView(count);
        return view;
    }

    std::string Places() {   // positions and sizes of the items
        std::string places;
        SceneObject& cards = stage->Object("Cards");
        for (std::size_t i = 0; i < cards.ChildCount(); ++i)
            places += Format("{0:F0}*{1:F2} ", cards.Child(i).Position().x, cards.Child(i).Scale().x);
        return places;
    }

    TestFiles files;
    std::optional<TestStage> stage;
};

TEST_F(Carousels, ComeToRestWithOneInTheMiddle) {
    BaseUI3DView& view = Open("UI3DScrollView", 5);
    EXPECT_EQ(Places(), "0*1.00 160*0.75 320*0.50 480*0.25 640*0.00 ");
    view.SetCenterItem(2);
    stage->Frames(100);
    const std::string middle = "-320*0.50 -160*0.75 0*1.00 160*0.75 320*0.50 ";
    EXPECT_EQ(Places(), middle);
    const Vector2 at = stage->Middle("Row");
    stage->finger.Drag(at, at + Vector2(60, 0));
    stage->Frames(100);
    EXPECT_EQ(Places(), middle);
    stage->finger.Drag(at, at + Vector2(100, 0));
    stage->Frames(100);
    EXPECT_EQ(view.CenterIndex(), 1);
    stage->finger.Tap(at + Vector2(160, 0));
    stage->Frames(100);
    EXPECT_EQ(Places(), middle);

    stage->finger.Press(at);   // if it is hidden under the finger, it is at rest when it is shown again
    stage->finger.Move(at + Vector2(60, 0), 3);
    view.SetActive(false);
    stage->finger.Lift();
    view.SetActive(true);
    stage->Frames(100);
    EXPECT_EQ(Places(), middle);

    stage->finger.Press(at);   // its end stops just out of view, and follows the finger back
    stage->finger.Move(at + Vector2(600, 0), 10);
    const float end = stage->Object("Cards").Child(0).Position().x;
    EXPECT_LT(end, 400);
    stage->finger.Move(at + Vector2(500, 0), 2);
    EXPECT_EQ(stage->Object("Cards").Child(0).Position().x, end - 100);
    stage->finger.Lift();

    Card::disposed = Card::refreshed = 0;
    view.Refresh();
    EXPECT_EQ(Card::refreshed, 5);
    view.CreateScrollView(0);
    EXPECT_EQ(Card::disposed, 5);
    stage->finger.Drag(at, at + Vector2(60, 0));
    EXPECT_EQ(view.CenterIndex(), -1);
}

TEST_F(Carousels, WrapAround) {
    for (const auto& [count, center, places] : {std::tuple{4, 1, "-160*0.75 0*1.00 160*0.75 -320*0.50 "},
                                                {5, 0, "0*1.00 160*0.75 320*0.50 -320*0.50 -160*0.75 "},
                                                {2, 1, "-160*0.75 0*1.00 "}}) {
        BaseUI3DView& view = Open("UI3DLoopScrollView", count);
        view.SetCenterItem(center);
        stage->Frames(100);
        EXPECT_EQ(Places(), places);
        stage->Object("P").Destroy();
    }
}
}   // namespace

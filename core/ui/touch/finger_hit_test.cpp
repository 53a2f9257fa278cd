/*
 * Shows a stage with small, crowded, nested, scrolled and clipped buttons, and checks which
 * control HitByFinger() picks at points measured from the middle of the screen.
 */
#include "core/ui/test_stage.h"
#include "core/ui/touch/finger_hit.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// A fingertip is 70 units wide: a button of 40 gets 15 more on each side, unless something else is there.
TEST(AFinger, HitsASmallButtonNearby) {
    TestStage stage;
    stage.Show(R"(
        UIPanel Screen
            UIImage Back anchor=fill
                + UIHotArea
            UIButton Small size=40,40
            UIButton Near size=40,40 at=60,0
            UIButton Row size=300,70 at=0,200
                UIButton Inner size=40,40
            UIScrollRect Scroll size=300,200 at=0,-200
                UIButton Scrolled size=40,40
            UIComponent View size=100,100 at=-400,0
                + UIRectMask2D
                UIButton Cut size=40,40 at=0,60)");
    // Small ends at x = 20 and Near begins at 40, so 28 is 8 from one and 12 from the other, and
    // 32 the reverse. Row takes a touch 10 beside Inner, because it is a button itself.
    const struct {
        Vector2 at;
        const char* hit;
    } cases[] = {
        {{0, 0}, "Small"},        {{-34, 0}, "Small"},    {{-37, 0}, "Back"},  {{28, 0}, "Small"},
        {{32, 0}, "Near"},        {{0, 200}, "Inner"},    {{30, 200}, "Row"},  {{170, 200}, "Back"},
        {{30, -200}, "Scrolled"}, {{40, -200}, "Scroll"}, {{-400, 48}, "Cut"}, {{-400, 55}, "Back"},
    };
    for (const auto& [at, hit] : cases) {
        const Ref<UIHotArea> found = HitByFinger(Vector2{640, 360} + at);
        EXPECT_EQ(found ? found->Owner().Name() : "", hit) << at.x << " " << at.y;
    }
    // Left of the screen even Back isn't hit.
    EXPECT_FALSE(HitByFinger({-10, 0}));
}
}   // namespace

/*
 * Checks the offsets of a shake at chosen times, moving the client's clock by hand, and the return
 * to rest.
 */
#include "base/game_time.h"
#include "core/ui/effects/ui_vibrate.h"
#include "core/ui/test_stage.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;

TEST(UIVibrate, ShakesAndComesBack) {
    TestStage stage;
    stage.Show("UIPanel P\n UIVibrate Prize at=10,20 ySpace=0,0;0.1,8;0.3,0 xSpace=0,4;0.5,4");
    auto& prize = stage.Find<UIVibrate>("Prize");
    const auto after = [&](int milliseconds) {
        Clocks::Client().Calibration(Clocks::Client().Now() + milliseconds);
        stage.Frames();
        return prize.UiRect().PositionUi();
    };
    EXPECT_EQ(after(100), Vector2(10, 20));
    prize.PlayVibrate();
    // Halfway to 0.1 s, ySpace gives 4 of its 8, while xSpace stays at 4.
    EXPECT_EQ(after(50), Vector2(14, 24));
    EXPECT_EQ(after(300), Vector2(14, 20));   // only sideways
    EXPECT_TRUE(prize.Vibrating());
    // By now 500 ms have passed, the full length of xSpace.
    EXPECT_EQ(after(150), Vector2(10, 20));
    EXPECT_FALSE(prize.Vibrating());
}
}   // namespace

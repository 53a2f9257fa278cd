/*
 * Checks the gauge in two ways: which pictures a shown panel displays as the battery changes, and
 * how GetRemain() and SetAmount() treat segments.
 */
#include "core/ui/test_stage.h"
#include "platform/device/ui_battery.h"
#include <gtest/gtest.h>

using namespace GameUI;

namespace {
struct BatteryGauge : testing::Test {
    // Which of the pictures are visible.
    std::string Seen(int percent, bool recharge) {
        // The gauge is not called directly: it redraws because it listens to BatteryMgr, so the
        // panel must be shown before this.
        BatteryMgr::Instance().BatteryChange(percent, recharge);
        std::string visible;
        for (const char* const name : {"Green", "Red", "Charging", "Button"})
            if (stage.Find<UIComponent>(name).Visiable()) visible += std::string(name) + " ";
        return visible;
    }

    TestStage stage;
};

TEST_F(BatteryGauge, IsGreenUntilAFifthIsLeft) {
    RegisterComponents<UIBattery>();
    const auto panel = stage.Show(R"(UIPanel Panel
  UIBattery Gauge greenImage=Green redImage=Red rechargeImage=Charging batteryButton=Button
    UIImage Green
    UIImage Red
    UIImage Charging
    UIButton Button)");
    EXPECT_EQ(Seen(21, false), "Green ");
    // Green needs more than a fifth, so exactly 20 is already red. The button is in none of the
    // results because OnInit hides it.
    EXPECT_EQ(Seen(20, false), "Red ");
    EXPECT_EQ(Seen(10, true), "Green Charging ");
}

TEST_F(BatteryGauge, HasSegments) {
    UIBattery& gauge = SceneObject::Create("gauge").Add<UIBattery>();
    // With the default 5 segments, the pairs test both sides of the step at 20 and both ends.
    const std::pair<int, float> cases[] = {{0, 0},  {1, 0.2f}, {19, 0.2f}, {20, 0.4f},
                                           {80, 1}, {99, 1},   {100, 1}};
    for (const auto& [percent, remain] : cases) EXPECT_FLOAT_EQ(gauge.GetRemain(percent), remain) << percent;
    // 3 does not divide 100 and 0 is refused before the division, so only 4 is kept.
    for (const int amount : {3, 0, 4}) gauge.SetAmount(amount);
    EXPECT_EQ(gauge.Amount(), 4);
}
}   // namespace

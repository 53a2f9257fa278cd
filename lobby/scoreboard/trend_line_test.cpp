/*
 * Checks the trend line twice: by itself, for the order and places of its boss reports, and inside
 * its panel, for following the chart when the window grows. Both tests listen to the boss events
 * and let the stage's frames drive the timers.
 */
#include "base/test_listener.h"
#include "core/app/core_util.h"
#include "core/panels/panel_stage.h"
#include "lobby/lobby_module.h"
#include "lobby/records/battle_details.h"
#include "lobby/scoreboard/events.h"
#include "lobby/scoreboard/trend_line.h"
#include <gtest/gtest.h>

namespace {
TEST(TrendLine, ReportsBossKillsAfterDrawingTheirMarks) {
    GameUI::PanelStage stage;
    std::vector<Vector2> small, big;
    const TestListener onSmall = [&](const Vector3& place) { small.push_back(place.XY()); };
    const TestListener onBig = [&](const Vector3& place) { big.push_back(place.XY()); };
    UIEventManager& events = UIEventManager::Instance();
    events.AddEventListener(BattleEvent::WATCH_SituationAnalyticalLine_SmallBossEvent, onSmall);
    events.AddEventListener(BattleEvent::WATCH_SituationAnalyticalLine_BigBossEvent, onBig);
    SituationAnalyticalData trend;
    trend.listData = {{0, 0, 0}, {300'000, 200, 1}, {600'000, -400, -2}};
    trend.MaxTime = 600'000;

    CoreUtil core;
    const auto line = make<SituationAnalyticalLine>();
    line->Init(core, {100, 300}, {900, 180}, 1);
    line->StartDraw(trend);
    // At speed 1 a brush gets all its points in one tick, but each brush needs a tick of its own,
    // so the first tick can't report a boss.
    stage.Frames(1);
    EXPECT_TRUE(small.empty()) << "the line comes first";
    stage.Frames(10);
    // Half of the time has passed, so x is 100 + 900 / 2.
    EXPECT_EQ(small, std::vector{Vector2(550, 460)});   // 20 below the top
    // A downward mark uses the full height: 300 - 180 = 120.
    EXPECT_EQ(big, std::vector{Vector2(1000, 120)});
    line->StopDraw();
}

TEST(TrendLine, StaysOnItsChartWhenTheWindowChangesItsSize) {
    GameUI::PanelStage stage({640, 360}, "en", [] {
        RegisterPanels();
        RegisterScoreboard();
    });
    Vector2 boss;
    const TestListener onBoss = [&](const Vector3& place) { boss = place.XY(); };
    UIEventManager::Instance().AddEventListener(BattleEvent::WATCH_SituationAnalyticalLine_SmallBossEvent,
                                                onBoss);
    AnalysesModel& model = *BaseDetailsDataMgr::Instance().analysesModel;
    model.moneyAnalyticalData.listData = {{0, 0, 0}, {300'000, 200, 1}};
    model.moneyAnalyticalData.MaxTime = 600'000;
    model.analysesType.SetValue(AnalysesType::MONEY_TREND);
    stage.Open("LobbyBattleAnalysPanelNew");
    stage.Frames(20);
    const Vector2 place = boss;
    // Makes sure that a boss was reported at all; two places at 0 would pass the last check too.
    EXPECT_GT(place.x, 0);
    stage.device.SetScreenSize({1280, 720});
    stage.Frames(20);
    // The width doubles from 640 to 1280, and so must the mark's distance from the left edge.
    EXPECT_NEAR(boss.x, place.x * 2, 1);
}
}   // namespace

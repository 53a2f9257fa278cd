/*
 * Fills three charts, draws them once and checks the resulting mesh against a screen 1280 pixels
 * wide.
 */
#include "battle/view/chart_drawer.h"
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

namespace {
TEST(ChartDrawer, ShowsTheNewestValues) {
    GameUI::TestStage stage;
    ChartDrawer& charts = ChartDrawer::Instance();
    for (int i = 0; i < 300; ++i) charts.AddPoint(CHART_HEROMOVE_VELDIFF, float(i));
    charts.AddPoint(CHART_CAMMOVE_VELDIFF, 0);   // a single value draws no line
    charts.AddPoint(CHART_HEROHEAD, 7);
    charts.AddPoint(CHART_HEROHEAD, 7);
    charts.DrawMoveChart();
    stage.Frames(2);
    const auto drawn = stage.DrawnBy("Charts");
    ASSERT_EQ(drawn.size(), 1u);
    const Mesh& lines = *drawn[0].mesh;
    // Of 300 values the newest 256 remain, joined by 255 quads; the two equal values add one more.
    EXPECT_EQ(lines.vertices.size(), (255u + 1) * 4);   // there is room for 256
    // The oldest value left is 300 - 256 = 44.
    EXPECT_NEAR(lines.vertices[0].position.y, 100 + 44, 1);
    const Vertex& last = lines.vertices.back();
    // Third row, so the baseline is 240; the corner lies one pixel below the level line.
    EXPECT_EQ(last.position, Vector3(1280, 240 + 7 - 1, 0));
    EXPECT_EQ(last.color, Color32(0, 0, 255));
    charts.OnDestroyMaterial();
    stage.Frames(2);
    EXPECT_EQ(stage.engine.Root().Find("Charts"), nullptr);
}
}   // namespace

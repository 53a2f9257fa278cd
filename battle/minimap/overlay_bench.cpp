/*
 * Measures how long drawing takes in a crowded battle. It sets up the actors once, then repeats
 * frames in which only the drawing calls are timed.
 */
#include "battle/battle_module.h"
#include "battle/hud/hud_stage.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/minimap/minimap_helper.h"
#include <benchmark/benchmark.h>

namespace {
// Time per frame for the bars and the minimap of 100 actors; should be below 0.6 ms.
void BarsAndMinimapOf100(benchmark::State& state) {
    HudStage stage;
    RegisterBattleMinimap();
    stage.Data<BattleMinimapDataMgr>();
    MinimapDrawer& map = SceneObject::Create("Minimap").Add<MinimapDrawer>();
    MinimapHelper::Area = {0, 507, 213, 213};
    // Ten heroes, twenty towers and seventy soldiers make up the 100; odd and even ids alternate
    // between two teams.
    for (int id = 1; id <= 10; ++id) stage.Hero(id, {float(id % 5), 0, 2}, TeamType(id % 2));
    for (int id = 11; id <= 30; ++id) stage.Add(id, StageTower, {float(id % 8), 0, 4}, TeamType(id % 2));
    for (int id = 31; id <= 100; ++id)
        stage.Soldier(id, {float(id % 10), 0, float(id % 7)}, TeamType(id % 2));
    stage.Frames(4);
    map.Start(SceneType::BattleScene5V5);
    for (auto _ : state) {
        // Updating the actors isn't part of the measured cost, but must come between the HUD's
        // BeginDraw and the rendering.
        state.PauseTiming();
        HUDDrawer::Instance()->BeginDraw();
        stage.PanelStage::Frames(1);   // actors register for drawing
        state.ResumeTiming();
        map.BeginDraw();
        ClusterRenderManager::Instance()->OnRender();
        map.EndDraw();
        HUDDrawer::Instance()->EndDraw();
    }
    // Counts quads, not actors. A value of 0 would show that no bars were drawn and the time means
    // little.
    state.counters["bars"] = double(HUDDrawer::Instance()->HUDMesh->mesh()->vertices.size() / 4);
}

BENCHMARK(BarsAndMinimapOf100)->Unit(benchmark::kMicrosecond);
}   // namespace

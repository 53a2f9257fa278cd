#include "battle/results/results_module.h"
#include "battle/results/battle_end_honour_panel.h"
#include "battle/results/battle_end_panel_new.h"
#include "battle/results/battle_end_reward_detail.h"
#include "battle/results/battle_end_show_effect.h"
#include "battle/results/end_businesses.h"
#include "core/app/universe_classes.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/panel_classes.h"

// In the trees that show the end: victory or defeat.
struct ShowBattleEnd final : BaseNode {
    void Do() override {
        const auto data = Context->blackBoard->Read<BehaviorDataDic>();
        Context->core->UI().Show("BattleEndShowEffect",
                                 {{"WinCamp", data->GetData(BehaviorDataDicDef::BattleWinCamp)}});
    }
};

void RegisterBattleResults() {
    TreeTasks::Add<ShowBattleEnd>();
    UniverseClasses::AddBusiness<BattleEndManager>("BattleEndManager");
    UniverseClasses::AddBusiness<BattleEndBusiness>("BattleEndBusiness");
    UniverseClasses::AddBusiness<BattleResultBusiness>("BattleResultBusiness");
    PanelClasses::Add<BattleEndShowEffect, BattleEndPanelNew, BattleEndRewardDetail, BattleEndHonourPanel,
                      BattleHeroBlured>();
}

#include "battle/results/results_module.h"
#include "battle/results/battle_end_honour_panel.h"
#include "battle/results/battle_end_panel_new.h"
#include "battle/results/battle_end_reward_detail.h"
#include "battle/results/battle_end_show_effect.h"
#include "battle/results/end_businesses.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/panel_classes.h"
#include "lobby/training/training_state.h"
#include "protocol/messages/battle_results.h"

using namespace GameUI;

// A task that shows victory or defeat. A player who leaves a training returns to the lobby immediately.
struct ShowBattleEnd final : BaseNode {
    void Do() override {
        const auto data = Context->blackBoard->Read<BehaviorDataDic>();
        const bool left =
            data->GetData(BehaviorDataDicDef::BattleEndReason) == GameMsg::MsgPvpInsEnd::CODE_USER_EXIT_INS;
        if (left && TrainingStateHelper::IsTrainingScene(Context->core->SceneType()))
            return SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        Context->core->UI().Show("BattleEndShowEffect",
                                 {winningTeam = TeamType(data->GetData(BehaviorDataDicDef::BattleWinCamp))});
    }
};

void RegisterBattleResults() {
    TreeTasks::Add<ShowBattleEnd>();
    UniverseClasses::Add<BattleEndManager, BattleEndBusiness, BattleResultBusiness>();
    PanelClasses::Add<BattleEndShowEffect, BattleEndPanelNew, BattleEndRewardDetail, BattleEndHonourPanel,
                      BattleHeroBlured>();
}

/*
 * Plays the end of a battle with two behavior-tree tasks and registers the classes of the results.
 * Both tasks read the winning side and the reason for the end from the tree's blackboard, so these
 * values must be there before a task runs. ShowBattleEnd leaves for the lobby or opens the effect
 * panel, while ShowLostBase only turns the camera.
 */
#include "battle/actors/character.h"
#include "battle/battle_module.h"
#include "battle/panels/events.h"
#include "battle/results/battle_end_honour_panel.h"
#include "battle/results/battle_end_panel_new.h"
#include "battle/results/battle_end_reward_detail.h"
#include "battle/results/battle_end_show_effect.h"
#include "battle/results/end_businesses.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/events/ui_event_manager.h"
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
        // Both conditions count: leaving another kind of battle still shows the effect, and so
        // does a training that ends for another reason.
        if (left && TrainingStateHelper::IsTrainingScene(Context->core->SceneType()))
            return SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        Context->core->UI().Show("BattleEndShowEffect",
                                 {winningTeam = TeamType(data->GetData(BehaviorDataDicDef::BattleWinCamp))});
    }
};

// Moves the camera to the base of the side that has lost: most players are elsewhere. If that side has given
// up, its base still stands.
struct ShowLostBase final : BaseNode {
    void Do() override {
        const auto data = Context->blackBoard->Read<BehaviorDataDic>();
        if (data->GetData(BehaviorDataDicDef::BattleEndReason) == GameMsg::MsgPvpInsEnd::CODE_CAPITULATE)
            return;
        const BattleDataManager& battle = BattleDataManager::Instance();
        // The blackboard holds the winner as an int, hence the conversion of the player's team. If
        // the two are equal, the lost base is EnemyHome; with any other value it is AllyHome.
        const bool won = data->GetData(BehaviorDataDicDef::BattleWinCamp) == int(battle.PlayerTeam.Value());
        const ActorRef& base = won ? battle.EnemyHome : battle.AllyHome;
        // Without a base there is no place to go, so the camera keeps both its position and its
        // mode.
        if (!base) return;
        Raise(BattleEvent::BATTLE_CAMERA_MOVE_TO_POSITION, base->Position());
        Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::EndMode);
    }
};

void RegisterBattleResults() {
    TreeTasks::Add<ShowBattleEnd, ShowLostBase>();
    UniverseClasses::Add<BattleEndManager, BattleEndBusiness, BattleResultBusiness>();
    PanelClasses::Add<BattleEndShowEffect, BattleEndPanelNew, BattleEndRewardDetail, BattleEndHonourPanel,
                      BattleHeroBlured>();
}

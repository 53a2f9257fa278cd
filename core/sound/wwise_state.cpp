/*
 * Turns the player's whereabouts into the engine state for the music. Battle events set a shared
 * notifier, whose listener here translates the value into a name for the sound controller. Values
 * that other code sets in the notifier take the same path.
 */
#include "core/sound/wwise_state.h"
#include "core/app/scene_universe_mgr.h"
#include "core/settings/events.h"
#include "core/sound/wwise_controller.h"

void WwiseStateBusiness::OnStart() {
    WwiseStateDataMgr::Instance().PlayerState.AddListener(
        whileRunning.bind<&WwiseStateBusiness::OnPlayerState>(this));
    Listen<&WwiseStateBusiness::OnBattleStart>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&WwiseStateBusiness::OnBattleEnd>(LevelEventDefine::BATTLE_INS_END);
}

void WwiseStateBusiness::OnPlayerState(WwisePlayerStateEnum now) {
    // Indexed by the enum's value, so the order must match the enum, and a new value needs a name
    // here.
    static constexpr const char* names[] = {"menu_def", "menu_main", "menu_hero", "zhanchange",
                                            "guiding_zhanchang"};
    WwiseController::Instance().SetState("PlayerState", names[int(now)]);
}

void WwiseStateBusiness::OnBattleStart() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    const SceneType type = scene ? scene->sceneType() : SceneType::Root;
    // A 1v1 match fails the first half and so counts as guided, as does a battle without a focused
    // scene.
    const bool isNormal = (SceneHelper::IsMatch(type) && !SceneHelper::IsBattle1v1(type)) ||
                          type == SceneType::BattleHeroPractice;
    WwiseStateDataMgr::Instance().PlayerState.SetValue(isNormal ? WwisePlayerStateEnum::Battle_START
                                                                : WwisePlayerStateEnum::Battle_Guide_START);
}

void WwiseStateBusiness::OnBattleEnd() {
    WwiseStateDataMgr::Instance().PlayerState.SetValue(WwisePlayerStateEnum::Menu_Main);
}

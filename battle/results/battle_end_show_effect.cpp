/*
 * Plays the victory or defeat animation, offers to continue after six seconds, then chooses where
 * to go. The animation in use and its scale are kept in curBox_ and boxScale_, which OnShow
 * resets, the action's stages change and OnUpdate applies. Continuing first announces the end of
 * the battle, then tries the results, the guest's result scene and the lobby in turn. If none of
 * them fits, a message is shown, and closing it may start the choice again.
 */
#include "battle/results/battle_end_show_effect.h"
#include "battle/records/record_info.h"
#include "battle/view/cluster_render_manager.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "engine/engine.h"
#include "lobby/chat/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/tournaments/events.h"
#include "lobby/training/training_state.h"

using namespace GameUI;

// 4:3 screens are too narrow for the whole picture.
static float ScaleForScreen() {
    const Vector2 screen = Engine::Get().ScreenSize();
    // The exact comparison holds for true 4:3 sizes: 1024 / 768 and 4.f / 3 are the same quotient
    // and round to the same float. A size slightly off, such as 1366 by 1024, keeps scale 1.
    return screen.x / screen.y == 4.f / 3 ? 0.8f : 1;
}

void BattleEndShowEffect::OnShow() {
    background->SetActive(false);
    continueButton->SetActive(false);
    // Reset before the early return for referees: OnUpdate then has no animation to scale.
    curBox_ = nullptr;
    boxScale_ = 0;
    if (UAComponent* const action = boxWin->GetTool<UAComponent>())
        action->OnStageAction.Add(whileShown.bind<&This::OnStageAction>(this));
    // Referees are on neither side, so they get the details instead, without sound, animation or
    // timers.
    if (SummonerMgr::Instance().IsReferee()) return Core()->UI().Show("BattleDetailsPanel_Watch");

    const bool won = GetIntentValue(winningTeam) == BattleDataManager::Instance().PlayerTeam.Value();
    WwiseHelper::PostUISoundEvent(won ? "ui_battle_end_win" : "ui_battle_end_lost");
    boxWin->SetActive(won);
    boxLose->SetActive(!won);
    curBox_ = won ? boxWin.get() : boxLose.get();
    curBox_->Play(won ? 2099 : 2088);
    curBox_->SetNativeSize();
    // The defeat animation is scaled from the start. For a victory the scale stays 0 until its
    // action leaves the Begin stage.
    if (!won) boxScale_ = ScaleForScreen();

    constexpr int continueDelayMs = 6000;
    background->SetActive(true);
    // Assigning starts a new list; the timer for continuing automatically is then added to it, so
    // OnHide finds both.
    timers_ = {Core()->Timer().AddTimer(continueDelayMs, bind<&This::ShowContinue>(this))};
    if (DefineConfigMgr::SupportRecord && RecordInfoManager::Instance().AutoBackLobby)
        timers_.push_back(Core()->Timer().AddTimer(continueDelayMs, bind<&This::OnClickContinue>(this)));
}

void BattleEndShowEffect::OnHide() {
    for (const Ref<ITimer>& timer : std::exchange(timers_, {})) Core()->Timer().RemoveTimer(timer);
}

void BattleEndShowEffect::ShowContinue() {
    continueButton->SetActive(true);
    continueButton->SetInteractable(true);
}

// The victory animation controls the scale itself while it plays.
void BattleEndShowEffect::OnStageAction(UAComponent&, UAComponent::EPlayStage stage) {
    boxScale_ = stage == UAComponent::EPlayStage::Begin || !curBox_ ? 0 : ScaleForScreen();
}

void BattleEndShowEffect::OnUpdate() {
    // Applied again in every update while the scale is above 0, so it wins over a scale set in
    // between.
    if (boxScale_ > 0 && curBox_) curBox_->UiRect().SetScale({boxScale_, boxScale_, boxScale_});
}

void BattleEndShowEffect::OnClickContinue() {
    // Blocks a second press, which would raise the event and change the scene twice.
    continueButton->SetInteractable(false);
    // BattleEndBusiness answers this by deleting the sprite atlases, so it is raised before the
    // next screen is chosen.
    Raise(LevelEventDefine::BATTLE_CLIENT_END);
    if (ClusterRenderManager* const drawer = ClusterRenderManager::Instance()) drawer->SetEnable(false);
    ShowBattleEndInfo();
}

BattleEndShowEffect::Way BattleEndShowEffect::ShowBattleEndInfo() {
    const auto toLobby = [] { SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby); };
    // Has to come first: results that have arrived take precedence over the special cases for
    // guests and trainings.
    if (ShowBattleResults()) return Result;
    const SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
    if (scenes.IsGuest() && Core()->SceneType() == SceneType::NewPlayerMap5V5) {   // the guest's match
        SceneUniverseMgr::Instance().RunWithScene(SceneType::BattleResult);
        return Result;
    }
    if (TrainingStateHelper::IsTrainingScene(Core()->SceneType())) {   // trainings have no results
        toLobby();
        return Lobby;
    }
    // The lobby sends the results again after a reconnect, maybe while this message is shown.
    const auto goOn = [toLobby, panel = Weak<This>(this)](bool) {
        // The message can outlive the panel, hence the weak reference. If the results have come in
        // meanwhile, the choice is made again; if not, or if the panel is gone, the way leads to
        // the lobby.
        if (panel && BattleResultData::Instance().battleEndData.bLobbyEnd)
            panel->ShowBattleEndInfo();
        else
            toLobby();
    };
    Window::Alert("Battle.result_fail", {.okCallback = goOn, .priority = UIEnum::WindowsPriority::Error});
    // Returned as soon as the message is open, without waiting for the player's answer.
    return Failed;
}

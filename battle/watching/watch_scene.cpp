/*
 * Runs the parts of a watched battle that have no panel of their own: sampling team statistics,
 * opening the spectator's panels, steering the camera and collecting new items. The pieces don't
 * call each other; the keyboard and minimap raise camera events, and the keyboard's speed event is
 * what the options panel displays. Repeating work hangs on whileRunning, which ties the timers to
 * the life of their business. Overrides call their base first.
 */
#include "battle/watching/watch_scene.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/items/events.h"
#include "battle/minimap/events.h"
#include "battle/panels/hero/ui_battle_player_bag.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "battle/watching/timeline.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/app/frame_steps.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"
#include "lobby/players/summoner_mgr.h"
#include "net/net_manager.h"

void WatchBattleSceneBusiness::OnStart() {
    BaseBattleSceneBusiness::OnStart();
    constexpr int updateIntervalMs = 1000;
    Core().Timer().AddTimer(updateIntervalMs,
                            whileRunning.bind<&WatchBattleSceneBusiness::UpdateStatisticsData>(this), true);
}

void WatchBattleSceneBusiness::UpdateStatisticsData() {
    // At time 0 the timeline hasn't advanced, and sampling would pile up points at the very start
    // of the trend lines.
    if (Timeline::Instance().Time() != 0) BattleDataManager::Instance().UpdateSituationAnalyticalData(0);
}

void WatchBattleSceneBusiness::OnEnd() {
    BaseBattleSceneBusiness::OnEnd();
    // There may be no player object at this point, hence the check.
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player()) player->SummonerWatchInfo.Clear();
}

void WatchBattleSceneBusiness::OnDispose() {
    BaseBattleSceneBusiness::OnDispose();
    // The connection used for watching outlives OnEnd and is closed only when the scene is
    // disposed of.
    NetManager::Instance().DisposeRemote(RemoteType::WATCH);
}

void WatchBattleUIBusiness::OnBattleEntered() {
    BattleUIBusiness::OnBattleEntered();
    for (const char* const panel :
         {"MinimapPanel", "BattleWatchOptionsPanel", "BattleWatchStatisticsPanel", "BattleWatchMainPanel"})
        BattleUIPanelHelper::BattleUIPanel(panel, true);   // closed automatically when the battle ends
}

void WatchMinimapBusiness::OnStart() {
    Listen<&WatchMinimapBusiness::OnFingerUp>(BattleEvent::Minimap_FingerUp);
    Listen<&WatchMinimapBusiness::OnSetWatchCameraMode>(BattleEvent::WATCH_MINIMAP_SETCAMERAMODE);
}

// A minimap drag may have moved the camera elsewhere; lifting the finger brings back the mode
// chosen last, or FreeMode if none was.
void WatchMinimapBusiness::OnFingerUp() { Raise(BattleEvent::Battle_Set_CameraMode, defaultMode_); }

// Remembers the mode for later finger lifts and also applies it at once.
void WatchMinimapBusiness::OnSetWatchCameraMode(eCameraMode mode) {
    defaultMode_ = mode;
    Raise(BattleEvent::Battle_Set_CameraMode, mode);
}

void BattleObSpecificBusiness::OnStart() {
    // Despite its name, this is passed as a field of view, not a height.
    constexpr float UpHeight = 35;
    if (BattleCamera* const camera = BattleCamera::Instance()) camera->SetFOV(UpHeight);
}

// ---- Keyboard

void BattleWatchKeyboardBusiness::OnUpdate(float) {
    static constexpr float grades[] = {0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 1.0f};
    const Input& input = Engine::Get().Input();
    // Gives 1, -1 or 0; when both keys are held, the first one wins.
    const auto between = [&](const char* more, const char* less) {
        return input.Held(more) ? 1.f : input.Held(less) ? -1.f : 0.f;
    };
    // Negated since "a" counts as more but points to negative x: "d" gives x = 1, and "w" gives y
    // = 1.
    const Vector2 way{-between("a", "d"), between("w", "s")};
    if (way != Vector2()) {
        constexpr float step = 5;
        // Sent before the move, on each update with a key held, so the camera is in the moving
        // mode when the offset arrives.
        Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::MoveCameraMode);
        const float speed =
            SettingMgr::Instance().CurrentSetting().CameraDragMoveSpeed.Value() * grades[curIndex_];
        // Normalizing keeps diagonals from being faster: w with d gives about (0.71, 0.71), not
        // (1, 1).
        BattleCameraHelper::OnMoveCamera(way.Normalized() * step * speed * FrameSteps(), false);
    }
    for (int digit = 0; digit < 10; ++digit)
        if (input.Pressed(std::to_string(digit)))
            Raise(WatchEventDefine::Watch_ChangeViewPlayer, (digit + 9) % 10);   // 0 selects the last one
    const bool slower = input.Pressed("-"), faster = input.Pressed("=");
    if (!slower && !faster) return;
    // Adding or subtracting the comparison stops at both ends of grades. Without it, the unsigned
    // index would wrap below 0. If both keys are pressed, slower wins.
    if (slower)
        curIndex_ -= curIndex_ > 0;
    else
        curIndex_ += curIndex_ + 1 < std::size(grades);
    // Raised even at either end, so the speed text reacts to each press.
    Raise(WatchEventDefine::Watch_CameraMoveSpeed, grades[curIndex_]);
}

// ---- New items

void BattleWatchBagSlotBusiness::OnStart() {
    constexpr int updateIntervalMs = 3000;
    Listen<&BattleWatchBagSlotBusiness::OnNewItem>(BattleEvent::BATTLE_GETNEWITEM_ID);
    Core().Timer().AddTimer(updateIntervalMs,
                            whileRunning.bind<&BattleWatchBagSlotBusiness::RemoveShown>(this), true);
}

void BattleWatchBagSlotBusiness::OnNewItem(int id) {
    // An item id that is already recorded keeps its entry and its progress.
    BattleWatchBagSlotData::Instance().dict.try_emplace(id);
}

void BattleWatchBagSlotBusiness::RemoveShown() {
    BattleWatchBagSlotData::Instance().RemoveBy(BattleWatchBagSlotData::END);
}

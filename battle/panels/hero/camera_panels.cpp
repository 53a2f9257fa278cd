/*
 * Holds two separate camera panels. ChangeViewPanel switches between following the hero and
 * looking at a stored position, by raising camera events and setting ViewPlayer. CameraEffectPanel
 * opens itself when a damage event qualifies, and closes when its flash has run out.
 */
#include "battle/panels/hero/camera_panels.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/events.h"
#include "battle/events/skill_args.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "engine/engine.h"

using namespace GameUI;

void ChangeViewPanel::OnShow() { Listen<&ChangeViewPanel::OnSetPos>(BattleEvent::CHANGE_VIEW_PANEL_SET_POS); }

void ChangeViewPanel::OnHide() {
    // A position is only valid for one showing; the next needs a new event.
    worldPos_ = {};
    ResetView();
    if (const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value())
        ChangeCurrentTarget(*hero, nullptr);
}

void ChangeViewPanel::OnChangeView() {
    if (BattleCameraHelper::IsFreeMode()) return ResetView();
    if (worldPos_ == Vector3()) return GameLogging::Error("The camera has no position to move to");
    Raise(BattleEvent::BATTLE_CAMERA_MOVE_TO_POSITION, worldPos_);
}

void ChangeViewPanel::ResetView() {
    BattleDataManager& battle = BattleDataManager::Instance();
    const ActorRef& hero = battle.ActivePlayer.Value();
    if (!hero) return GameLogging::Error("Can't reset the camera: the player's hero doesn't exist");
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
    battle.ViewPlayer.SetValue(hero);
}

void CameraEffectPanel::OnInit(UIPanel&) {
    // Subscribed from OnInit to OnDeinit, because the event has to arrive while the panel is
    // closed in order to open it.
    ListenTo<&CameraEffectPanel::OnCameraEffect>(listening_, this, LevelEventDefine::ELE_ACTOR_CAMERA_EFFECT);
}

void CameraEffectPanel::OnCameraEffect(const EventArg& sender, const ActorDamageArgs&) {
    const auto* const hero = sender.As<DynamicCharacter>();
    // Doubling the life avoids the rounding of a division, and ll avoids overflow. With a limit of
    // 1000, 499 gives 998 and flashes; 500 doesn't.
    if (!hero || hero->Value(HERO_CURR_HP) * 2ll >= hero->Value(HERO_CURR_HP_LIMIT)) return;
    // Another hit during a flash starts it again from the beginning.
    lastTriggerTime_ = Engine::Get().GameTime();
    if (!Core()->UI().IsShow("CameraEffectPanel")) Core()->UI().Show("CameraEffectPanel");
}

// Starts at 0.5, falls to 0 after 0.199 seconds, and rises to 0.5 again.
static float AlphaCurve(float passed) {
    // The distance from the low point, scaled to 0..1 on either side and then smoothed. At 0.1
    // seconds it is 0.099 / 0.198 = 0.5, which gives an alpha of 0.25.
    const float away = std::clamp(std::abs(passed - 0.199f) / (passed < 0.199f ? 0.198f : 0.201f), 0.f, 1.f);
    return 0.5f * away * away * (3 - 2 * away);
}

void CameraEffectPanel::OnUpdate() {
    const float passed = float(Engine::Get().GameTime() - lastTriggerTime_);
    if (passed > Duration) CloseUI();
    targetImage->SetColor({1, 1, 1, AlphaCurve(passed)});
}

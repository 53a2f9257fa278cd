/*
 * Implements small components for a map's scenery and effects. Two act once when they start, on
 * the fog and on the effects' parent object; the other two count down frame time to shake the
 * camera or to begin pausing particles that are out of view.
 */
#include "battle/unused/map_components.h"
#include "base/fields.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/camera_shake.h"
#include "core/assets/resources_mgr.h"
#include "core/models/actor_model_helper.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"
#include "engine/render/camera.h"

FIELDS(FogMudulator, FIELD(EnableFog), FIELD(FogColor), FIELD(StartDistance), FIELD(EndDistance))
FIELDS(ParticlesStop, FIELD(firstLife))
FIELDS(EffectCameraShake, FIELD(shakeConfig), FIELD(Delay), FIELD(LoopCount), FIELD(LoopInterval))

void MapEffectManager::WhenStarted() {
    // Checked only at the start, so a later change of the setting doesn't remove or restore the
    // effects.
    if (SettingMgr::Instance().CurrentSetting().EffectQuality.Value() == EffectQuality::Low)
        Owner().Destroy();
}

void FogMudulator::WhenStarted() {
    // Replaces all four settings, so a component with EnableFog off also overrides fog set
    // earlier.
    DistanceFog::Present() = {EnableFog, FogColor, StartDistance, EndDistance};
}

void EffectCameraShake::WhenEnabled() {
    // time_ stays at idle without a path, so EveryFrame does nothing.
    if (shakeConfig.empty()) return;
    loopCount_ = LoopCount;
    time_ = Delay;
}

void EffectCameraShake::Play() {
    const ActorModelHelper* const model = Owner().GetAbove<ActorModelHelper>();
    if (const auto config = ResourcesMgr::Instance().GetRes<CameraShake>(shakeConfig); config && model)
        PlayCameraShake(*model, *config);
}

void EffectCameraShake::EveryFrame() {
    // Values from `idle` upwards mean that nothing is scheduled, so Delay and LoopInterval must
    // stay below it. The countdown also waits until there is a battle camera.
    if (!BattleCamera::Instance() || time_ >= idle) return;
    time_ -= Engine::Get().DeltaTime();
    if (time_ > 0) return;
    Play();
    // With Delay 1, LoopInterval 2 and LoopCount 3, it shakes after about 1, 3 and 5 seconds. A
    // LoopCount of 0 or 1 gives one shake.
    time_ = --loopCount_ > 0 ? LoopInterval : idle;
}

void ParticlesStop::WhenStarted() {
    ps_ = Owner().Get<ParticleSystem>();
    if (ps_) return;
    GameLogging::Debug("{0} has no particles to stop", Owner().Name());
    Owner().Destroy();
}

void ParticlesStop::EveryFrame() {
    // The field itself is the countdown, so its configured value is used up.
    if (firstLife > 0) {
        firstLife -= Engine::Get().DeltaTime();
        return;
    }
    if (!ps_ || Engine::Get().FrameNumber() % 3 == 0) return;
    const bool isInView = BattleCameraHelper::IsInViewport(Owner().WorldPosition(), 1);
    ParticleSystem& particles = *ps_;
    if (isInView && !particles.IsPlaying()) particles.Play();
    if (!isInView && particles.IsPlaying()) particles.Clear();
}

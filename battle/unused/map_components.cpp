#include "battle/unused/map_components.h"
#include "base/fields.h"
#include "battle/view/battle_camera.h"
#include "battle/view/camera_shake.h"
#include "core/assets/resources_mgr.h"
#include "core/models/actor_model_helper.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"
#include "engine/render/camera.h"

FIELDS(FogMudulator, FIELD(EnableFog), FIELD(FogColor), FIELD(StartDistance), FIELD(EndDistance))
FIELDS(EffectCameraShake, FIELD(shakeConfig), FIELD(Delay), FIELD(LoopCount), FIELD(LoopInterval))

void MapEffectManager::WhenStarted() {
    if (SettingMgr::Instance().CurrentSetting().EffectQuality.Value() == EffectQuality::Low)
        Owner().Destroy();
}

void FogMudulator::WhenStarted() {
    DistanceFog::Present() = {EnableFog, FogColor, StartDistance, EndDistance};
}

void EffectCameraShake::WhenEnabled() {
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
    if (!BattleCamera::Instance() || time_ >= idle) return;
    time_ -= Engine::Get().DeltaTime();
    if (time_ > 0) return;
    Play();
    time_ = --loopCount_ > 0 ? LoopInterval : idle;
}

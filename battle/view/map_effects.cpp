/*
 * Both components act once, at their start: one destroys its own object at low effect quality, the
 * other overwrites the current haze, even with EnableFog off.
 */
#include "battle/view/map_effects.h"
#include "base/fields.h"
#include "core/settings/setting_mgr.h"
#include "engine/render/camera.h"

FIELDS(FogMudulator, FIELD(EnableFog), FIELD(FogColor), FIELD(StartDistance), FIELD(EndDistance))

void MapEffectManager::WhenStarted() {
    if (SettingMgr::Instance().CurrentSetting().EffectQuality.Value() == EffectQuality::Low)
        Owner().Destroy();
}

void FogMudulator::WhenStarted() {
    DistanceFog::Present() = {EnableFog, FogColor, StartDistance, EndDistance};
}

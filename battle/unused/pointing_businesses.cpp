/*
 * Prepares input when a scene starts. One business selects the layers that the world raycaster may
 * hit and disables it at the end; the other changes two settings and leaves them changed.
 */
#include "battle/unused/pointing_businesses.h"
#include "base/format.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/touch/input_dispatcher.h"
#include "engine/layers.h"

void BattleLayerBusiness::OnStart() {
    WorldRaycaster& world = InputDispatcher::Instance().rayCaster;
    // Starts from an empty mask, so layers from an earlier scene don't remain.
    world = {.enabled = true, .layerMask = 0};
    const auto add = [&](const std::string& name) {
        // A negative result means an unknown layer and must be skipped, as shifting by it is
        // undefined. Layer 9 would add bit 512.
        if (const int layer = LayerByName(name); layer >= 0) world.layerMask |= 1u << layer;
    };
    // Three kinds and three sides give nine names, from Building_0 to Hero_2.
    for (int side = 0; side < 3; ++side)
        for (const char* const kind : {"Building", "Solider", "Hero"}) add(Format("{0}_{1}", kind, side));
    add("Ground");
}

void BattleLayerBusiness::OnEnd() { InputDispatcher::Instance().rayCaster.enabled = false; }

void BattlePCBusiness::OnStart() {
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
}

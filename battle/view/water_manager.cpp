/*
 * Controls the reflections on the water's surfaces and the ripples around actors. Surfaces are
 * held weakly and may vanish during a battle, so the loops check each one before use.
 * ReflectEnable is decided at the start from the settings and the device, and
 * DisableDynamicReflect can later turn it off for the rest of the battle.
 */
#include "battle/view/water_manager.h"
#include "base/fields.h"
#include "battle/effects/fx_actor_director.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/setting_mgr.h"
#include "platform/device/device.h"

namespace {
struct WaterReflectImageList {
    std::vector<std::string> ReflectTextureList;   // one per surface
    HAS_FIELDS;
};
}   // namespace
FIELDS(WaterReflectImageList, FIELD(ReflectTextureList))
FIELDS(WaterManager, FIELD(WaterColor), FIELD(WaterHeight), FIELD(ReflectImagePath_blue),
       FIELD(ReflectImagePath_red))

bool WaterManager::IsHighQuality() {
    return SettingMgr::Instance().CurrentSetting().ViewQuality.Value() > RoleQuality::Normal &&
           Device::Instance().SupportHD();
}

void WaterManager::WhenStarted() {
    ReflectEnable = IsHighQuality();
    // Covers the surfaces added before the start; AddSurface sets the state of later ones itself.
    for (const Weak<MeshRenderer>& surface : WaterList)
        if (surface) surface->Owner().SetActive(ReflectEnable);
}

void WaterManager::AddSurface(MeshRenderer& surface) {
    WaterList.push_back(&surface);
    // At lower quality the surface's whole object is inactive, not just its reflection.
    surface.Owner().SetActive(IsHighQuality());
    if (Material* const material = surface.OwnMaterial())
        material->SetKeyword("DYNAMIC_REFLECT", IsHighQuality());
}

void WaterManager::SetupReflectImage(int camp) {
    if (!IsHighQuality() || WaterList.empty() || ReflectImagePath_blue.empty() ||
        ReflectImagePath_red.empty())
        return;
    const auto images = ResourcesMgr::Instance().GetRes<WaterReflectImageList>(camp ? ReflectImagePath_red
                                                                                    : ReflectImagePath_blue);
    // Surfaces and textures are paired by their position in the lists. With three surfaces and two
    // textures the third surface keeps its material as it is. If the list of images can't be
    // loaded, the loop doesn't run.
    for (std::size_t i = 0; images && i < std::min(WaterList.size(), images->ReflectTextureList.size());
         ++i) {
        Material* const material = WaterList[i] ? WaterList[i]->OwnMaterial() : nullptr;
        if (!material) continue;
        // Uses ReflectEnable instead of the quality, so that reflections which were turned off
        // during the battle stay off.
        material->SetKeyword("DYNAMIC_REFLECT", ReflectEnable);
        material->Set("_StaticReflectTexture",
                      ResourcesMgr::Instance().Share<Texture>(images->ReflectTextureList[i]));
        material->Set("_uvBias", float(1 - camp));
    }
}

void WaterManager::DisableDynamicReflect() {
    if (!std::exchange(ReflectEnable, false)) return;
    for (const Weak<MeshRenderer>& surface : WaterList)
        if (Material* const material = surface ? surface->OwnMaterial() : nullptr)
            material->SetKeyword("DYNAMIC_REFLECT", false);
}

void WaterManager::StartRipple(DynamicCharacter& actor) {
    if (ripples_.contains(actor.InstanceID())) return;   // another form of the rider has brought it along

    constexpr int rippleEffectId = 187;
    FXActorDirector* const effects = FXActorDirector::Current();
    // An effect that couldn't be played isn't recorded, so a later call can try again.
    if (const Ref<FXActor> effect = effects ? effects->PlayCommonEffect(rippleEffectId, &actor) : nullptr)
        ripples_[actor.InstanceID()] = effect;
}

void WaterManager::StopRipple(DynamicCharacter& actor) {
    // Removes the entry even when there is no director, or StartRipple would take the actor for
    // one that already has a ripple.
    const auto ripple = ripples_.extract(actor.InstanceID());
    FXActorDirector* const effects = FXActorDirector::Current();
    if (ripple && effects) effects->Stop(ripple.mapped());
}

void WaterManager::StaticClear() {
    if (WaterManager* const instance = Instance()) {
        instance->WaterList.clear();
        instance->ripples_.clear();
    }
    instance_ = {};
}

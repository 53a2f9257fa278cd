/*
 * Puts an animated alpha value on a single renderer, turns objects toward the main camera, and
 * registers the components and layer names of models. The alpha script looks up its renderer and
 * color property once at the start; after that, a frame only compares the animated value with the
 * last one and writes when it differs. The camera script works out its rotation from world
 * positions every frame and keeps no state except the camera it found.
 */
#include "core/models/animation_scripts.h"
#include "base/fields.h"
#include "core/models/actor_model_helper.h"
#include "core/models/asset_gpu_loader.h"
#include "core/models/bone_controllers.h"
#include "core/models/dummys.h"
#include "core/models/effect_switch_groups.h"
#include "core/models/mesh_values.h"
#include "core/models/shader_mgr.h"
#include "engine/layers.h"
#include "engine/template.h"

// The numbers have to match the enumerators of BILLBOARD_TYPE.
std::span<const EnumText> EnumTexts(Billboard::BILLBOARD_TYPE) {
    static constexpr EnumText texts[] = {{"Vertical", 0}, {"Norm", 1}};
    return texts;
}
FIELDS(AlphaAnimationController, FIELD(NowAlphaValue))
FIELDS(Billboard, FIELD(type))

void AlphaAnimationController::WhenStarted() {
    myRenderer_ = Owner().Get<MeshRenderer>();
    if (const Material* const material = SharedMaterial(myRenderer_)) {
        newColorID_ = TheShader::GetFirstColorID(*material);
        defaultColor_ = material->Get<Color>(newColorID_);
    }
}

void AlphaAnimationController::EveryFrame() {
    // Compares and stores in one step. The stored value starts at 0, so the first write comes with
    // the first value other than 0.
    if (std::exchange(prevCurveValue_, NowAlphaValue) == NowAlphaValue) return;
    if (!myRenderer_ || newColorID_.empty()) return;
    // Red, green and blue stay as they were read from the material at the start.
    defaultColor_.a = NowAlphaValue;
    OwnValues(*myRenderer_).Set(newColorID_, defaultColor_);
}

void Billboard::EveryFrame() {
    if (!mainCam_) mainCam_ = Camera::Main();
    if (!mainCam_) return;
    const Vector3 way = mainCam_->Owner().WorldPosition() - Owner().WorldPosition();
    // Closer than about 0.03 units there is no usable direction, so the object keeps its last
    // rotation.
    if (way.LengthSquared() <= 0.001f) return;
    const Vector3 angles = Quaternion::LookRotation(way).EulerAngles();
    const SceneObject* const parent = Owner().Parent();
    // The rotation set here is relative to the parent, so the parent's is undone first: with a
    // parent turned by 30 degrees about y and 90 wanted, 60 remain. The vertical type keeps only
    // the y angle, which leaves the object upright.
    Owner().SetRotation((parent ? parent->ToWorld().Rotation() : Quaternion()).Inverse() *
                        Quaternion::Euler(type == BILLBOARD_NORM ? angles : Vector3{0, angles.y, 0}));
}

void RegisterModels() {
    RegisterComponents<AssetGPULoader, AlphaAnimationController, Billboard, AnimationSpeed, BoneControl_Link,
                       BoneControl_ChainSimulate, BoneControl_Rotate, Dummys, EffectSwitchGroups,
                       ActorModelHelper, FXActorModelHelper, UIActorModelHelper, UIDepthOrder>();
    // Objects on "Hide" aren't drawn, because there is no such layer. The last nine layers are those of
    // actors, by kind and side.
    static const std::string layers[] = {
        "Default",     "UI",     "Particle", "LightedParticle", "MainHero",   "HUD",
        "PostProcess", "Drive",  "Ground",   "Building_0",      "Building_1", "Building_2",
        "Hero_0",      "Hero_1", "Hero_2",   "Solider_0",       "Solider_1",  "Solider_2"};
    NameLayers(layers);
}

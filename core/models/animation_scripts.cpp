#include "core/models/animation_scripts.h"
#include "base/fields.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "core/engine_object.h"
#include "core/models/actor_model_helper.h"
#include "core/models/asset_gpu_loader.h"
#include "core/models/bone_controllers.h"
#include "core/models/dummys.h"
#include "core/models/effect_switch_groups.h"
#include "core/models/shader_mgr.h"
#include "core/ui/graphics/ui_graphic.h"
#include "engine/engine.h"
#include "engine/layers.h"
#include "engine/template.h"

std::span<const EnumText> EnumTexts(Billboard::BILLBOARD_TYPE) {
    static constexpr EnumText texts[] = {{"Vertical", 0}, {"Norm", 1}};
    return texts;
}
FIELDS(AlphaAnimationController, FIELD(NowAlphaValue))
FIELDS(ColorAnimationController, FIELD(NowColorValue))
FIELDS(UVAnimation, FIELD(xspeed), FIELD(yspeed))
FIELDS(UVAnimationController, FIELD(NowU_Value), FIELD(NowV_Value))
FIELDS(ColorPlusUVAnimation, FIELD(NowU_Value), FIELD(NowV_Value), FIELD(NowColorValue))
FIELDS(UVAnimationAdvance, FIELD(uvDefaultTiling), FIELD(uvDefaultOffset), FIELD(uvOffsetSpeed),
       FIELD(matDefaultColor))
FIELDS(RotateAnimation, FIELD(mySpeeds))
FIELDS(RotateUV, FIELD(mySpeeds))
FIELDS(ParticlesStop, FIELD(firstLife))
FIELDS(Billboard, FIELD(type))

namespace {
// The values that apply to this renderer only.
MaterialValues& Block(MeshRenderer& renderer) {
    if (!renderer.values) renderer.values = make<MaterialValues>();
    return *renderer.values;
}

const Material* Shared(const Weak<MeshRenderer>& renderer) {
    return renderer && !renderer->materials.empty() ? renderer->materials[0].get() : nullptr;
}

Material* OwnMaterial(SceneObject& object) {
    MeshRenderer* const renderer = object.Get<MeshRenderer>();
    return renderer ? renderer->OwnMaterial() : nullptr;
}

float Frac(float x) { return x - std::floor(x); }
float Elapse() { return Engine::Get().DeltaTime(); }
}   // namespace

void AlphaAnimationController::WhenStarted() {
    myRenderer_ = Owner().Get<MeshRenderer>();
    if (const Material* const material = Shared(myRenderer_)) {
        newColorID_ = TheShader::GetFirstColorID(*material);
        defaultColor_ = material->Get<Color>(newColorID_);
    }
}

void AlphaAnimationController::EveryFrame() {
    if (std::exchange(prevCurveValue_, NowAlphaValue) == NowAlphaValue) return;
    if (!myRenderer_ || newColorID_.empty()) return;
    defaultColor_.a = NowAlphaValue;
    Block(*myRenderer_).Set(newColorID_, defaultColor_);
}

void ColorAnimationController::WhenStarted() {
    myRenderer_ = Owner().Get<MeshRenderer>();
    const Material* const material = Shared(myRenderer_);
    if (!material) return;
    newColorID_ = TheShader::GetFirstColorID(*material);
    prevColorValue_ = material->Get<Color>(newColorID_);
}

void ColorAnimationController::EveryFrame() {
    if (std::exchange(prevColorValue_, NowColorValue) == NowColorValue) return;
    if (myRenderer_ && !newColorID_.empty()) Block(*myRenderer_).Set(newColorID_, NowColorValue);
}

void UVAnimation::WhenStarted() {
    renderer_ = Owner().Get<MeshRenderer>();
    const Material* const material = Shared(renderer_);
    const Vector4 current = material ? material->Get<Vector4>(TheShader::MainTex_ST_ID, {1, 1, 0, 0}) : st_;
    st_ = {current.x, current.y, 0, 0};
}

void UVAnimation::EveryFrame() {
    st_.z = Frac(st_.z + Elapse() * xspeed);
    st_.w = Frac(st_.w + Elapse() * yspeed);
    if (renderer_) Block(*renderer_).Set(TheShader::MainTex_ST_ID, st_);
}

static void Move(Material& material, float u, float v) {
    const Vector4 current = material.Get<Vector4>(TheShader::MainTex_ST_ID, {1, 1, 0, 0});
    material.Set(TheShader::MainTex_ST_ID, Vector4{current.x, current.y, u, v});
}

void UVAnimationController::WhenStarted() { myMaterial_ = OwnMaterial(Owner()); }

void UVAnimationController::EveryFrame() {
    if (prevUValue_ == NowU_Value && prevVValue_ == NowV_Value) return;
    prevUValue_ = NowU_Value;
    prevVValue_ = NowV_Value;
    if (myMaterial_) Move(*myMaterial_, NowU_Value, NowV_Value);
}

void ColorPlusUVAnimation::WhenStarted() {
    UVAnimationController::WhenStarted();
    if (myMaterial_) newColorID_ = TheShader::GetFirstColorID(*myMaterial_);
}

void ColorPlusUVAnimation::EveryFrame() {
    UVAnimationController::EveryFrame();
    if (std::exchange(prevColorValue_, NowColorValue) == NowColorValue) return;
    if (myMaterial_ && !newColorID_.empty()) myMaterial_->Set(newColorID_, NowColorValue);
}

void UVAnimationAdvance::WhenStarted() {
    material_ = OwnMaterial(Owner());
    offset_ = uvDefaultOffset;
    if (!material_) return;
    material_->Set(TheShader::TintColorID, matDefaultColor);
    material_->Set(TheShader::MainTex_ST_ID,
                   Vector4{uvDefaultTiling.x, uvDefaultTiling.y, offset_.x, offset_.y});
}

void UVAnimationAdvance::EveryFrame() {
    offset_ = {Frac(offset_.x + Elapse() * uvOffsetSpeed.x), Frac(offset_.y + Elapse() * uvOffsetSpeed.y)};
    if (material_) Move(*material_, offset_.x, offset_.y);
}

void RotateAnimation::EveryFrame() {
    Owner().SetRotation(Owner().Rotation() * Quaternion::Euler(mySpeeds * Elapse()));
}

void RotateUV::WhenStarted() {
    if (const auto* const graphic = Owner().Get<GameUI::UIGraphic>()) mat_ = graphic->material().get();
}

void RotateUV::EveryFrame() {
    if (!mat_) return;
    angle_ = std::fmod(angle_ + Elapse() * mySpeeds, 360.f);
    const float radians = angle_ * 0.01745329f;
    mat_->Set("_RotateParam", Vector4{std::cos(radians), std::sin(radians), 0, 0});
}

void ParticlesStop::WhenStarted() {
    ps_ = Owner().Get<ParticleSystem>();
    if (ps_) return;
    GameLogging::Debug("{0} has no particles to stop", Owner().Name());
    Owner().Destroy();
}

void ParticlesStop::EveryFrame() {
    if (firstLife > 0) {
        firstLife -= Elapse();
        return;
    }
    if (!ps_ || Engine::Get().FrameNumber() % 3 == 0) return;
    const bool isInView = Ports::BattleCameraHelper::IsInViewport(Owner().WorldPosition(), 1);
    ParticleSystem& particles = *ps_;
    if (isInView && !particles.IsPlaying()) particles.Play();
    if (!isInView && particles.IsPlaying()) particles.Clear();
}

void IgnoreRotation::EveryFrameLate() {
    if (const SceneObject* const parent = Owner().Parent())
        Owner().SetRotation(parent->ToWorld().Rotation().Inverse());
}

void Billboard::EveryFrame() {
    if (!mainCam_) mainCam_ = Camera::Main();
    if (!mainCam_) return;
    const Vector3 way = mainCam_->Owner().WorldPosition() - Owner().WorldPosition();
    if (way.LengthSquared() <= 0.001f) return;
    const Vector3 angles = Quaternion::LookRotation(way).EulerAngles();
    const SceneObject* const parent = Owner().Parent();
    Owner().SetRotation((parent ? parent->ToWorld().Rotation() : Quaternion()).Inverse() *
                        Quaternion::Euler(type == BILLBOARD_NORM ? angles : Vector3{0, angles.y, 0}));
}

void RegisterModels() {
    RegisterComponents<AssetGPULoader, AlphaAnimationController, ColorAnimationController, UVAnimation,
                       UVAnimationController, ColorPlusUVAnimation, UVAnimationAdvance, RotateAnimation,
                       RotateUV, ParticlesStop, IgnoreRotation, Billboard, AnimationSpeed, AttachBone,
                       IcedBoneConfig, BoneControl_Link, BoneControl_ChainSimulate, BoneControl_Rotate,
                       BodyRotate, SetTransparentRenderQueue, TransparentSwitch, Dummys, EffectSwitchGroups,
                       ActorModelHelper, FXActorModelHelper, UIActorModelHelper, SceneFXUI, UIDepthOrder,
                       RandomInCircle, Delay>();
    // Objects on "Hide" aren't drawn, because there is no such layer. The last nine layers are those of
    // actors, by kind and side.
    static const std::string layers[] = {
        "Default",     "UI",     "Particle", "LightedParticle", "MainHero",   "HUD",
        "PostProcess", "Drive",  "Ground",   "Building_0",      "Building_1", "Building_2",
        "Hero_0",      "Hero_1", "Hero_2",   "Solider_0",       "Solider_1",  "Solider_2"};
    NameLayers(layers);
}

/*
 * Animates colours, texture offsets and rotation, and sets up transparency, by writing shader
 * values. WhenStarted finds the renderer or material and reads or sets the starting values;
 * EveryFrame then writes changes. ColorAnimationController and UVAnimation write values through
 * the renderer, while the other mesh scripts ask it for its own material. Where nothing was found,
 * the weak pointer stays empty and the drawing is left alone.
 */
#include "core/unused/material_scripts.h"
#include "base/fields.h"
#include "core/models/mesh_values.h"
#include "core/models/shader_mgr.h"
#include "core/ui/graphics/ui_graphic.h"
#include "engine/engine.h"

FIELDS(ColorAnimationController, FIELD(NowColorValue))
FIELDS(UVAnimation, FIELD(xspeed), FIELD(yspeed))
FIELDS(UVAnimationController, FIELD(NowU_Value), FIELD(NowV_Value))
FIELDS(ColorPlusUVAnimation, FIELD(NowU_Value), FIELD(NowV_Value), FIELD(NowColorValue))
FIELDS(UVAnimationAdvance, FIELD(uvDefaultTiling), FIELD(uvDefaultOffset), FIELD(uvOffsetSpeed),
       FIELD(matDefaultColor))
FIELDS(RotateUV, FIELD(mySpeeds))
FIELDS(SetTransparentRenderQueue, FIELD(CustomRenderQueue))
FIELDS(TransparentSwitch, FIELD(Opaque))

namespace {
float Elapse() { return Engine::Get().DeltaTime(); }

Material* OwnMaterial(SceneObject& object) {
    MeshRenderer* const renderer = object.Get<MeshRenderer>();
    return renderer ? renderer->OwnMaterial() : nullptr;
}

// Wraps negative numbers upwards too, so -0.25 becomes 0.75 and a texture can scroll backwards
// without a jump.
float Frac(float x) { return x - std::floor(x); }
}   // namespace

void ColorAnimationController::WhenStarted() {
    myRenderer_ = Owner().Get<MeshRenderer>();
    const Material* const material = SharedMaterial(myRenderer_);
    if (!material) return;
    newColorID_ = TheShader::GetFirstColorID(*material);
    // Starting from the material's colour means the first frame writes nothing if NowColorValue is
    // already the same.
    prevColorValue_ = material->Get<Color>(newColorID_);
}

void ColorAnimationController::EveryFrame() {
    // Stores the new colour and compares the old one in a single step, so an unchanged colour
    // isn't written again.
    if (std::exchange(prevColorValue_, NowColorValue) == NowColorValue) return;
    if (myRenderer_ && !newColorID_.empty()) OwnValues(*myRenderer_).Set(newColorID_, NowColorValue);
}

void UVAnimation::WhenStarted() {
    renderer_ = Owner().Get<MeshRenderer>();
    const Material* const material = SharedMaterial(renderer_);
    const Vector4 current = material ? material->Get<Vector4>(TheShader::MainTex_ST_ID, {1, 1, 0, 0}) : st_;
    // Keeps the tiling but drops the material's offset, so scrolling starts at zero.
    st_ = {current.x, current.y, 0, 0};
}

void UVAnimation::EveryFrame() {
    st_.z = Frac(st_.z + Elapse() * xspeed);
    st_.w = Frac(st_.w + Elapse() * yspeed);
    if (renderer_) OwnValues(*renderer_).Set(TheShader::MainTex_ST_ID, st_);
}

static void Move(Material& material, float u, float v) {
    // The tiling is read anew and written back, because it shares one vector with the offset.
    const Vector4 current = material.Get<Vector4>(TheShader::MainTex_ST_ID, {1, 1, 0, 0});
    material.Set(TheShader::MainTex_ST_ID, Vector4{current.x, current.y, u, v});
}

void UVAnimationController::WhenStarted() { myMaterial_ = OwnMaterial(Owner()); }

void UVAnimationController::EveryFrame() {
    // The previous values start at zero, so the material keeps its own offset until one of the two
    // fields differs from zero.
    if (prevUValue_ == NowU_Value && prevVValue_ == NowV_Value) return;
    prevUValue_ = NowU_Value;
    prevVValue_ = NowV_Value;
    if (myMaterial_) Move(*myMaterial_, NowU_Value, NowV_Value);
}

void ColorPlusUVAnimation::WhenStarted() {
    // Has to come first, as it sets `myMaterial_`.
    UVAnimationController::WhenStarted();
    if (myMaterial_) newColorID_ = TheShader::GetFirstColorID(*myMaterial_);
}

void ColorPlusUVAnimation::EveryFrame() {
    UVAnimationController::EveryFrame();
    // The previous colour isn't read from the material here: while NowColorValue equals a default
    // Color, the material keeps its own.
    if (std::exchange(prevColorValue_, NowColorValue) == NowColorValue) return;
    if (myMaterial_ && !newColorID_.empty()) myMaterial_->Set(newColorID_, NowColorValue);
}

void UVAnimationAdvance::WhenStarted() {
    material_ = OwnMaterial(Owner());
    offset_ = uvDefaultOffset;
    if (!material_) return;
    // Replaces the tint and tiling the material came with; later frames change just the offset.
    material_->Set(TheShader::TintColorID, matDefaultColor);
    material_->Set(TheShader::MainTex_ST_ID,
                   Vector4{uvDefaultTiling.x, uvDefaultTiling.y, offset_.x, offset_.y});
}

void UVAnimationAdvance::EveryFrame() {
    offset_ = {Frac(offset_.x + Elapse() * uvOffsetSpeed.x), Frac(offset_.y + Elapse() * uvOffsetSpeed.y)};
    if (material_) Move(*material_, offset_.x, offset_.y);
}

void RotateUV::WhenStarted() {
    if (const auto* const graphic = Owner().Get<GameUI::UIGraphic>()) mat_ = graphic->material().get();
}

void RotateUV::EveryFrame() {
    if (!mat_) return;
    // Keeps the angle within one turn, with the sign of the speed. At 180 degrees per second, a
    // turn takes two seconds.
    angle_ = std::fmod(angle_ + Elapse() * mySpeeds, 360.f);
    const float radians = ToRadians(angle_);
    // The shader gets the cosine and sine, not the angle: 90 degrees is passed as about (0, 1).
    mat_->Set("_RotateParam", Vector4{std::cos(radians), std::sin(radians), 0, 0});
}

void SetTransparentRenderQueue::WhenStarted() {
    MeshRenderer* const renderer = Owner().Get<MeshRenderer>();
    // Applied once, so later changes of CustomRenderQueue have no effect. A value of 5 gives queue
    // 3005.
    if (Material* const material = renderer ? renderer->OwnMaterial() : nullptr)
        material->queue = 3000 + CustomRenderQueue;
}

void TransparentSwitch::WhenStarted() {
    render_ = Owner().Get<MeshRenderer>();
    // Without a renderer that is enabled at the start, the script turns itself off.
    if (!render_ || !render_->Enabled()) SetEnabled(false);
}

void TransparentSwitch::EveryFrame() {
    if (Opaque || !render_) return;
    if (Material* const material = render_->OwnMaterial()) {
        material->SetShader(ShaderMgr::Find(ShaderDefine::KORVAN_EFFECT_PARTICLES_ALPHA_BLENDED));
        material->blend = Blend::Alpha;
    }
    // The switch happens once: setting Opaque again later doesn't restore the former shader.
    SetEnabled(false);
}

/*
 * Copies a picture into a 512 by 512 target and blurs it there, one pass at a time.
 * GetBlurredTexture() makes the first pass at once and returns blur_. EveryFrame() later runs
 * Pass() from blur_ back into blur_, so a caller sees the texture it already holds change. Passes
 * remain for as long as between_ exists.
 */
#include "core/ui/ui_camera.h"
#include "base/game_logging.h"
#include "engine/engine.h"

namespace GameLogic {
namespace {
Weak<UICamera> latest;
}
UICamera* UICamera::Instance() { return latest ? latest.get() : nullptr; }

void UICamera::WhenCreated() {
    latest = this;
    if (Camera* camera = Owner().Get<Camera>()) camera->AfterDrawing.Add(bind<&UICamera::OnDrawn>(this));
}

void UICamera::OnDrawn() {
    if (line_) line_->OnRenderLine();
}

Ref<Texture> UICamera::GetBlurredTexture(const Ref<Texture>& RawTexture, float timeStep, int iteration,
                                         float blurAmount, float darken) {
    if (!material_) {
        if (!Material::HasShader("Hidden/Blur")) {
            GameLogging::Error("Can't blur the picture: the shader Hidden/Blur is missing");
            return RawTexture;
        }
        material_ = make<Material>("Hidden/Blur");
    }
    // Targets that still exist are used again, so a second call restarts the blur in the texture
    // that the first call returned.
    if (!blur_) blur_ = RenderTarget::GetTemporary(size, size);
    if (!between_) between_ = RenderTarget::GetTemporary(size, size);
    passes_ = 0;
    maxPasses_ = std::clamp(iteration, 1, 10);
    passed_ = spread_ = 0;
    timeStep_ = timeStep;
    material_->Set("_TintColor", Color{darken, darken, darken, 1});
    Pass(RawTexture);
    // The pass above ran with spread_ at 0, so its offsets were zero. The caller's value counts
    // from the second pass on.
    spread_ = blurAmount;
    material_->Set("_TintColor", Color{});
    return blur_;
}

void UICamera::Pass(const Ref<Texture>& from) {
    RenderDevice& device = Renderer::Get().Device();
    material_->Set("_Offsets", Vector4{0, spread_ / size, 0, 0});
    device.Blit(from, between_, material_);
    material_->Set("_Offsets", Vector4{spread_ / size, 0, 0, 0});
    device.Blit(between_, blur_, material_);
    if (++passes_ >= maxPasses_) RenderTarget::ReleaseTemporary(std::exchange(between_, nullptr));
}

void UICamera::EveryFrame() {
    if (!blur_ || !between_) return;
    passed_ += Engine::Get().DeltaTime();
    if (passed_ < timeStep_) return;
    // The excess is dropped, so a frame makes at most one pass: with a step of 0.1, a frame of
    // 0.25 seconds still gives one.
    passed_ = 0;
    Pass(blur_);
}

void UICamera::ReleaseTexture() {
    if (blur_) RenderTarget::ReleaseTemporary(std::exchange(blur_, nullptr));
    if (between_) RenderTarget::ReleaseTemporary(std::exchange(between_, nullptr));
}
}   // namespace GameLogic

/*
 * Draws the depth of the scene as seen from this object into a texture, and hands it with the
 * matching matrix to other shaders through the global material values. Init() prepares the camera
 * and the blur, EveryFrameLate() publishes the projection, and OnDrawn() publishes the texture
 * after the camera has drawn. Quality and the enabled state lead through OnSetQuality() to new
 * render targets. The global _SMTexture is shared, so it is set to white whenever there is no
 * shadow to show.
 */
#include "lobby/heroes/exhibition/dynamic_scene_shadow.h"
#include "core/models/shader_mgr.h"
#include "lobby/heroes/exhibition/exhibition_data.h"

void DynamicSceneShadow::Init(int quality) {
    Camera* const existing = Owner().Get<Camera>();
    renderCam_ = existing ? existing : &Owner().Add<Camera>();
    quality_ = quality;
    Camera& camera = *renderCam_;
    camera.orthographic = true;
    camera.orthographicSize = 2;
    camera.nearPlane = 0;
    camera.farPlane = std::min(100.f, FarClip);
    // Almost white, so places where nothing is drawn count as far away and cast no shadow.
    camera.background = {0.995f, 0.995f, 0.995f, 0.995f};
    camera.depth = -2;   // renders before the cameras that show the shadow
    camera.replacement = make<Material>(ShaderMgr::Find(ShaderDefine::CUSTOM_DEPTH_SHADER));
    camera.replacement->blend = Blend::None;
    camera.replacement->depthTest = camera.replacement->depthWrite = true;
    camera.AfterDrawing.Add(bind<&DynamicSceneShadow::OnDrawn>(this));
    blurMat_ = make<Material>(ShaderMgr::Find(ShaderDefine::CUSTOM_ESM_BLUR_SHADER));
    blurMat_->blend = Blend::None;
    OnSetQuality();
    blurMat_->Set("texelOffset", 1 / float(size_));
}

void DynamicSceneShadow::SetQuality(int quality) {
    // An unchanged value must not rebuild the targets. A changed one reaches renderCam_, so Init()
    // has to come first.
    if (std::exchange(quality_, quality) != quality) OnSetQuality();
}

void DynamicSceneShadow::SetEnableShadow(bool enable) {
    if (std::exchange(enabled_, enable) != enable) OnSetQuality();
}

void DynamicSceneShadow::OnSetQuality() {
    if (enabled_) {
        // High and above get 1024 with blur, Low up to below High 512 without it, and anything
        // lower 256.
        soft_ = quality_ >= ExhibitionRenderQuality::High;
        size_ = soft_ ? 1024 : quality_ >= ExhibitionRenderQuality::Low ? 512 : 256;
    }
    CreateRenderTexture();
}

void DynamicSceneShadow::CreateRenderTexture() {
    depthRT_ = tempRT_ = nullptr;
    // Replaces the old texture in the globals until OnDrawn() has a new one.
    Material::Globals().Set("_SMTexture", Texture::White());   // everything is far away
    if (enabled_) {
        depthRT_ = make<RenderTarget>(size_, size_);
        tempRT_ = make<RenderTarget>(size_, size_);
    }
    renderCam_->target = depthRT_;
    renderCam_->SetEnabled(enabled_);
}

void DynamicSceneShadow::EveryFrameLate() {
    if (!enabled_ || !renderCam_) return;
    Matrix4 toTexture;   // maps -1..1 to 0..1, and leaves the depth unchanged
    toTexture(0, 0) = toTexture(1, 1) = toTexture(0, 3) = toTexture(1, 3) = 0.5f;
    const Vector3 forward = Owner().ToWorld().Rotation() * Vector3(0, 0, 1), place = Owner().WorldPosition();
    Material& globals = Material::Globals();
    // A clip coordinate of -1 becomes -0.5 + 0.5 = 0, and 1 becomes 1, as a texture lookup needs.
    globals.Set("_LightShadowMatrix", toTexture * renderCam_->ToScreen());
    // The plane through the camera: a point's dot product with xyz, plus w, is its distance along
    // the view. From (0, 5, 0) looking down, w is 5, and a point at height 3 gets -3 + 5 = 2.
    globals.Set("_LightShadowParam", Vector4{forward.x, forward.y, forward.z, -Dot(place, forward)});
    globals.Set("_esmScaleFactor", ESMScaleFactor);
    globals.Set("_shadowColor", ShadowColor);
}

void DynamicSceneShadow::OnDrawn() {
    if (!depthRT_) return;
    RenderDevice& device = Renderer::Get().Device();
    if (soft_) {   // blurs along x, then along y
        blurMat_->Set("_Direction", Vector4{1, 0, 0, 0});
        device.Blit(Ref<Texture>(depthRT_), tempRT_, blurMat_);
        blurMat_->Set("_Direction", Vector4{0, 1, 0, 0});
        // The second pass writes back into depthRT_, so the line that publishes it serves both the
        // soft and the hard shadow.
        device.Blit(Ref<Texture>(tempRT_), depthRT_, blurMat_);
    }
    Material::Globals().Set("_SMTexture", Ref<Texture>(depthRT_));
}

// The globals outlive this object, and would otherwise keep showing its last shadow.
void DynamicSceneShadow::WhenDestroyed() { Material::Globals().Set("_SMTexture", Texture::White()); }

/*
 * Turns the small picture of the visible area into a soft fog texture for the scene's shaders, and
 * controls how the battle reaches the screen. RenderTextures fades the fog from one of two
 * textures into the other, and Draw then publishes the newer one. On capable devices the camera
 * draws into a render target, which a quad on the HUD shows; the same quad turns the screen gray.
 * A missing target means that the camera draws directly and the quad is needed only for gray.
 */
#include "battle/view/fow_drawer.h"
#include "battle/view/battle_camera.h"
#include "battle/view/fow_module.h"
#include "battle/view/water_manager.h"
#include "core/models/shader_mgr.h"
#include "core/settings/setting_mgr.h"
#include "platform/device/device.h"

using D = ShaderDefine;
static constexpr int fogSize = FOWModuleDataMgr::size;
static constexpr float blurRadius = 4.f / 2048;

void FOWDrawer::WhenStarted() {
    instance_ = this;
    for (Ref<RenderTarget>& texture : fogTexture_)
        if (!texture) texture = make<RenderTarget>(fogSize, fogSize);
    fogMat_ = make<Material>(ShaderMgr::Find(D::FOG_BLUR));
    fogMat_->Set("sampleParam", Vector4{blurRadius, blurRadius, 0, 0});
    CheckResolution();
}

void FOWDrawer::WhenDestroyed() {
    // Global material values outlive this component, so both are replaced here instead of keeping
    // textures of a finished battle in use.
    Material::Globals().Set("_FogTex", Texture::White());           // nothing is darkened anymore
    Material::Globals().Set("_ReflectTexture", Texture::White());   // frees the last picture of the battle
    if (targetMesh_) targetMesh_->Dispose();
    targetMesh_ = nullptr;
}

void FOWDrawer::InitTerrainInfo(const MapData& terrain) {
    invisibleColor_ = terrain.FogColor;
    // Publishes the new color at once, which also ends an earlier lifting of the fog.
    OpenAllVisible(false);
}

void FOWDrawer::OpenAllVisible(bool open) {
    Material::Globals().Set("_Invisible", open ? Color{1, 1, 1, 1} : invisibleColor_);
}

// ---- Fog

void FOWDrawer::RenderTextures() {
    const Vector2 screen = Engine::Get().ScreenSize();
    if (RT() && Vector2(float(RT()->Width()), float(RT()->Height())) != screen)
        CreateRenderTarget(int(screen.x), int(screen.y));   // the window was resized
    const WaterManager* const water = WaterManager::Instance();
    if (water && water->ReflectEnable && !degraded_) {
        if (!RT()) CheckResolution();
        if (RT()) {   // the water reflects the previous frame
            // The camera now fills the current target. After the index flips, RT() is the other
            // one, which holds the previous frame, so the water never reads the texture that is
            // being drawn.
            ShowScene(RT());
            targetIndex_ = 1 - targetIndex_;
            Material::Globals().Set("_ReflectTexture", Ref<Texture>(RT()));
        }
    }
    FOWModuleDataMgr& fog = FOWModuleDataMgr::Instance();
    fog.Update();
    if (!fog.texture0) return;
    // Also true after the renderer was replaced, as the weak pointer then no longer matches.
    const bool first = renderer_.get() != &Renderer::Get();   // there is no previous texture to fade from
    renderer_ = &Renderer::Get();
    // The third value is the weight of this step: 1 at first, later four times the frame time, so
    // 0.08 for a frame of 0.02 seconds.
    fogMat_->Set("sampleParam",
                 Vector4{blurRadius, blurRadius, first ? 1 : Engine::Get().DeltaTime() * 4, 0});
    // The old picture must be bound before the index flips; otherwise the blit would read the
    // texture that it writes.
    fogMat_->Set("_PrevTex", Ref<Texture>(fogTexture_[fogTextureIndex_]));
    fogTextureIndex_ = 1 - fogTextureIndex_;
    Renderer::Get().Device().Blit(fog.texture0, fogTexture_[fogTextureIndex_], fogMat_);
}

void FOWDrawer::Draw() {
    const FOWModuleDataMgr& fog = FOWModuleDataMgr::Instance();
    if (!fog.texture0) return;
    Material::Globals().Set("_Params", fog.param);
    Material::Globals().Set("_FogTex", Ref<Texture>(fogTexture_[fogTextureIndex_]));
}

// ---- Screen

void FOWDrawer::ShowScene(const Ref<RenderTarget>& target) {
    if (const BattleCamera* const camera = BattleCamera::Instance(); camera && camera->MainCamera())
        camera->MainCamera()->target = target;
    if (targetMesh_) targetMesh_->SetMainTex(Ref<Texture>(target));
}

void FOWDrawer::CheckResolution() {
    const Vector2 screen = Engine::Get().ScreenSize();
    const bool isHighQuality =
        SettingMgr::Instance().CurrentSetting().ViewQuality.Value() > RoleQuality::Normal;
    // A degraded device stays on the second branch, whatever the settings say.
    if (Device::Instance().SupportHD() && isHighQuality && !degraded_)
        CreateRenderTarget(int(screen.x), int(screen.y));
    else
        InitTargetMesh();
}

void FOWDrawer::CreateRenderTarget(int width, int height) {
    const WaterManager* const water = WaterManager::Instance();
    targets_[0] = make<RenderTarget>(width, height);
    // The second target exists only for reflections, which need the previous frame next to the
    // current one.
    targets_[1] = water && water->ReflectEnable ? make<RenderTarget>(width, height) : nullptr;
    targetIndex_ = 0;
    // Comes after the targets, because the quad chooses its shader and its initial state by RT(),
    // and before ShowScene, which gives the quad its texture.
    InitTargetMesh();
    for (const Ref<RenderTarget>& target : targets_)
        if (target) target->smooth = SettingMgr::Instance().RGBABilinear();
    ShowScene(RT());
}

void FOWDrawer::InitTargetMesh() {
    const BattleCamera* const camera = BattleCamera::Instance();
    // Without a HUD camera the quad stays null, so its users check for that; a later call tries
    // again.
    if (targetMesh_ || !camera || !camera->hudCamera) return;
    const auto material =
        make<Material>(ShaderMgr::Find(RT() ? D::KORVAN_FX_GREY_OUT : D::KORVAN_FX_GREY_OUT_SIMPLE));
    SceneObject& hud = camera->hudCamera->Owner();
    targetMesh_ = make<UIBaseMesh>(hud.Parent() ? *hud.Parent() : hud, "RTQuad", material, -1, 4);
    quad_ = targetMesh_->BuildQuad_Direct({}, {{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    targetMesh_->SetEnable(bool(RT()));
}

void FOWDrawer::DisableRenderTexture() {
    // Set even if there is no target now, so that CheckResolution won't create one later.
    degraded_ = true;
    if (!RT()) return;
    // The camera must let go of the target before it is released.
    ShowScene(nullptr);
    targets_[0] = targets_[1] = nullptr;
    Material::Globals().Set("_ReflectTexture", Texture::White());   // frees the last one
    if (!targetMesh_) return;
    targetMesh_->mat()->SetShader(ShaderMgr::Find(D::KORVAN_FX_GREY_OUT_SIMPLE));
    targetMesh_->SetEnable(grey_);
}

void FOWDrawer::SetGrey(bool grey) {
    grey_ = grey;
    if (grey) grayScale_ = 0;
    if (!targetMesh_) return;
    // With a render target the quad must stay on, since it shows the scene itself.
    if (!RT()) targetMesh_->SetEnable(grey);
    if (!grey) targetMesh_->mat()->Set("_GrayScaleAmount", 0.f);
}

void FOWDrawer::ManualUpdate() {
    if (grey_) {
        constexpr float GreySpeed = 1;
        // Rises by 1 per second and stops at 0.9, so the fade takes 0.9 seconds.
        grayScale_ = std::clamp(grayScale_ + Engine::Get().DeltaTime() * GreySpeed, 0.f, 0.9f);
        if (targetMesh_) targetMesh_->mat()->Set("_GrayScaleAmount", grayScale_);
    }
    if (!targetMesh_ || !targetMesh_->Enable()) return;
    const float a = HudSpace::HalfHeight, b = HudSpace::HalfWidth;
    // Covers the whole HUD around its center: half sizes of 8 and 5 give a corner at -8, -5 and a
    // size of 16 by 10.
    targetMesh_->SetVertPos_Direct(quad_, {-b, -a, 2 * b, 2 * a});
    targetMesh_->EndDraw();
}

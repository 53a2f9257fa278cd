/*
 * Controls the cameras of a battle and supplies the light directions used for drawing. WhenStarted
 * publishes the instance, hooks the fog textures in before the camera draws and leaves the cameras
 * disabled until SetEnable is called. Each frame then updates the HUD camera and the global light
 * direction.
 */
#include "battle/view/battle_camera.h"
#include "battle/view/chart_drawer.h"
#include "battle/view/fow_drawer.h"
#include "core/ui/graphics/ui_base_mesh.h"
#include "core/ui/ui_root.h"

FIELDS(BattleCamera, FIELD(audioOffset), FIELD(smoothTime), FIELD(cameraHighOffset), FIELD(cameraLowOffset),
       FIELD(shadowLightDir), FIELD(isBackLight), FIELD(hudCamera))

void BattleCamera::WhenStarted() {
    instance_ = this;
    camera_ = Owner().Get<::Camera>();
    if (camera_) camera_->BeforeDrawing.Add(bind<&BattleCamera::BeforeDrawing>(this));
    DefaultRotation = Owner().Rotation();
    SetEnable(false);
    // Computes lightDir_ without turning anything.
    CameraRotation(false);
    // The UI's camera must keep the colours already drawn, so that the battle stays visible behind
    // the UI.
    if (const Canvas& ui = UIRoot::Instance().GetCanvas(); ui.camera) ui.camera->clearColor = false;
}

void BattleCamera::WhenDestroyed() { ChartDrawer::Instance().OnDestroyMaterial(); }

void BattleCamera::SetEnable(bool enable) {
    for (const Weak<::Camera>& camera : {camera_, hudCamera})
        if (camera) camera->SetEnabled(enable);
}

void BattleCamera::EveryFrame() {
    if (hudCamera) HudSpace::Follow(*hudCamera);
    for (const Light* const light : Light::All()) {
        if (light->kind != Light::Kind::Directional) continue;
        // Points from the scene back towards the light. Only the first directional light counts,
        // and the 0 in w below marks a direction instead of a position.
        const Vector3 source = light->Owner().ToWorld().Rotation() * Vector3{0, 0, -1};
        Material::Globals().Set("_worldSpaceLightPos", Vector4{source.x, source.y, source.z, 0});
        break;
    }
}

void BattleCamera::BeforeDrawing() {
    if (FOWDrawer* const fog = FOWDrawer::Instance()) fog->RenderTextures();
}

void BattleCamera::CameraRotation(bool reversal) {
    const Quaternion round = Quaternion::AngleAxis(180, {0, 1, 0});
    if (reversal) {
        // Turns from the current rotation, so a second call with true turns the camera back.
        DefaultRotation = round * Owner().Rotation();
        Owner().SetRotation(DefaultRotation);
        for (Light* const light : Light::All())
            if (light->kind == Light::Kind::Directional)
                light->Owner().SetRotation(round * light->Owner().Rotation());
        // Half a turn about the y axis negates x and z, so the shadow direction stays in step with
        // the lights.
        shadowLightDir.x = -shadowLightDir.x;
        shadowLightDir.z = -shadowLightDir.z;
    }
    // Scales the direction to a height of 1: (1, 2, -4) becomes (0.5, 1, -2). shadowLightDir.y
    // must not be 0.
    lightDir_ = {shadowLightDir.x / shadowLightDir.y, 1, shadowLightDir.z / shadowLightDir.y};
}

void BattleCamera::SetFOV(float degrees) {
    if (camera_) camera_->fieldOfView = degrees;
}

Vector3 BattleCamera::TransformScreenToWorldDirection(const Vector2& onScreen) const {
    const Vector3 direction = Owner().Rotation() * Vector3{onScreen.x, 0, onScreen.y};
    // Dropping y flattens the direction onto the ground without normalizing it: with a camera
    // tilted down by 60 degrees, an upward (0, 1) on the screen gets length 0.5.
    return {direction.x, 0, direction.z};
}

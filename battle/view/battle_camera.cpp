#include "battle/view/battle_camera.h"
#include "core/ui/ui_root.h"

FIELDS(BattleCamera, FIELD(audioOffset), FIELD(smoothTime), FIELD(cameraHighOffset), FIELD(cameraLowOffset),
       FIELD(shadowLightDir), FIELD(isBackLight))

void BattleCamera::WhenStarted() {
    instance_ = this;
    camera_ = Owner().Get<::Camera>();
    DefaultRotation = Owner().Rotation();
    SetEnable(false);
    CameraRotation(false);
    if (const Canvas& ui = UIRoot::Instance().GetCanvas(); ui.camera) ui.camera.get()->clearColor = false;
}
void BattleCamera::SetEnable(bool enable) {
    if (camera_) camera_.get()->SetEnabled(enable);
}
void BattleCamera::CameraRotation(bool reversal) {
    const Quaternion round = Quaternion::AngleAxis(180, {0, 1, 0});
    if (reversal) {
        DefaultRotation = round * Owner().Rotation();
        Owner().SetRotation(DefaultRotation);
        for (Light* const light : Light::All())
            if (light->kind == Light::Kind::Directional)
                light->Owner().SetRotation(round * light->Owner().Rotation());
        shadowLightDir.x = -shadowLightDir.x;
        shadowLightDir.z = -shadowLightDir.z;
    }
    lightDir_ = {shadowLightDir.x / shadowLightDir.y, 1, shadowLightDir.z / shadowLightDir.y};
}
void BattleCamera::SetFOV(float degrees) {
    if (camera_) camera_.get()->fieldOfView = degrees;
}
Vector3 BattleCamera::TransformScreenToWorldDirection(const Vector2& onScreen) const {
    const Vector3 direction = Owner().Rotation() * Vector3{onScreen.x, 0, onScreen.y};
    return {direction.x, 0, direction.z};
}

/*
 * Adds small behaviors to controls and objects: loading a texture, testing a stencil, feeding a
 * material, fading an image and posting sounds. The scripts share no state and are driven by their
 * start, frame and show or hide steps. Where the image, camera or material they need is absent,
 * they do nothing.
 */
#include "core/unused/control_scripts.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "engine/render/camera.h"

namespace GameUI {
FIELDS(ApplyTexture, FIELD_AS("texturePath", TexturePath))
FIELDS(UIParticleMask, FIELD(stencilID))
FIELDS(UIAlphaAnimationController, FIELD(NowAlphaValue))
FIELDS(UISound, FIELD_AS("show", show_), FIELD_AS("hide", hide_))

void ApplyTexture::OnStart() {
    auto* const image = dynamic_cast<UIRawImage*>(GetUiComponent());
    if (image && !TexturePath.empty()) image->SetTexture(TexturePath);
}

void UIParticleMask::WhenStarted() {
    // Includes the renderers of nested objects. The reference has eight bits, so stencilID must be
    // within 0 to 255.
    for (MeshRenderer* const renderer : Owner().GetAllBelow<MeshRenderer>())
        if (Material* const material = renderer->OwnMaterial())
            material->stencil = {.reference = std::uint8_t(stencilID), .compare = Compare::Equal};
}

void UIParticleScale::EveryFrameLate() {
    const Camera* const camera = Camera::Main();
    Material* const material = renderer_ ? renderer_->OwnMaterial() : nullptr;
    if (!camera || !material) return;
    const SceneObject& eye = camera->Owner();
    // Undoes the camera's position, then its rotation. For an unrotated camera at (0, 0, -10), an
    // object at the origin is at (0, 0, 10).
    const Vector3 viewPosition =
        eye.ToWorld().Rotation().Inverse() * (Owner().WorldPosition() - eye.WorldPosition());
    const Vector3& scale = Owner().Scale();
    material->Set("_Position", Vector4{viewPosition.x, viewPosition.y, viewPosition.z, 0});
    material->Set("_Scale", Vector4{scale.x, scale.y, scale.z, 0});
}

void UIAlphaAnimationController::EveryFrame() {
    // Writes only changes, so a color set elsewhere stays while the clip's value rests. As `last_`
    // starts at 0, an initial value of 0 leaves the image as it is.
    if (NowAlphaValue == last_) return;
    last_ = NowAlphaValue;
    auto* const image = Owner().Get<UIImage>();
    if (!image) return;
    Color color = image->color();
    color.a = last_;
    image->SetColor(color);
}

void UISound::OnShow() {
    for (const std::string& event : show_) WwiseHelper::PostUISoundEvent(event);
}

void UISound::OnHide() {
    for (const std::string& event : hide_) WwiseHelper::PostUISoundEvent(event);
}
}   // namespace GameUI

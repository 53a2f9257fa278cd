/*
 * Three independent parts for effects: one restricts renderers by stencil, one feeds
 * camera-relative position and scale to a material, and one measures how far a stretched rectangle
 * has outgrown its design size.
 */
#include "core/ui/effects/ui_effect_parts.h"
#include "engine/rect_object.h"
#include "engine/render/camera.h"

namespace GameUI {
FIELDS(UIParticleMask, FIELD(stencilID))
FIELDS(UIRectStretchScale, FIELD_AS("scale", scale_), FIELD_AS("defaultSize", defaultSize_))

void UIParticleMask::WhenStarted() {
    // Runs once at the start, so renderers added later, or a later change of stencilID, are not
    // covered.
    for (MeshRenderer* const renderer : Owner().GetAllBelow<MeshRenderer>())
        if (Material* const material = renderer->OwnMaterial())
            material->stencil = {.reference = std::uint8_t(stencilID), .compare = Compare::Equal};
}

void UIParticleScale::EveryFrameLate() {
    const Camera* const camera = Camera::Main();
    Material* const material = renderer_ ? renderer_->OwnMaterial() : nullptr;
    if (!camera || !material) return;
    const SceneObject& eye = camera->Owner();
    // The offset from the camera, turned by the inverse of the camera's rotation, gives the
    // position along the camera's own axes.
    const Vector3 viewPosition =
        eye.ToWorld().Rotation().Inverse() * (Owner().WorldPosition() - eye.WorldPosition());
    const Vector3& scale = Owner().Scale();
    material->Set("_Position", Vector4{viewPosition.x, viewPosition.y, viewPosition.z, 0});
    material->Set("_Scale", Vector4{scale.x, scale.y, scale.z, 0});
}

void UIRectStretchScale::SetDefaultSize() {
    const Rect area = OwnerRect().Area();
    defaultSize_ = {area.w, area.h};
    CalcScaleSize();
}

void UIRectStretchScale::CalcScaleSize() {
    const RectObject& rect = OwnerRect();
    const Vector2 &from = rect.AnchorMin(), &to = rect.AnchorMax();
    scale_ = 1;
    // A full vertical stretch takes precedence over a horizontal one. A design height of 600 and a
    // current height of 750 give 1.25; without a stretched axis or a design size the factor stays
    // 1.
    if (from.y == 0 && to.y == 1 && defaultSize_.y > 0)
        scale_ = rect.Area().h / defaultSize_.y;
    else if (from.x == 0 && to.x == 1 && defaultSize_.x > 0)
        scale_ = rect.Area().w / defaultSize_.x;
}
}   // namespace GameUI

/*
 * Stretches a flat arrow between two points and colors it. Creation stores a private material,
 * which the color and length methods then change. Both SetPosition methods let PlaceBetween() set
 * position and rotation, then derive the scale and "_Length" from the distance it returns; without
 * a material they leave the object as it is.
 */
#include "core/unused/arrow_indicator.h"
#include "base/game_logging.h"

void ArrowIndicator::WhenCreated() {
    renderer_ = Owner().Get<MeshRenderer>();
    if (!renderer_ || renderer_->materials.empty()) return;
    Ref<Material>& material = renderer_->materials[0];
    if (!material) return;
    // `material` refers to the renderer's own slot, so the copy is put there as well. Other
    // objects with the original material keep their color and length.
    material_ = material = material->Copy();
    originColor_ = GetColor();
}

void ArrowIndicator::ToggleRange(bool isDisplay) {
    if (renderer_) renderer_->SetEnabled(isDisplay);
}

Color ArrowIndicator::GetColor() const { return material_ ? material_->Get<Color>("_Color") : Color(); }

void ArrowIndicator::SetColor(const Color& color) {
    if (material_) material_->Set("_Color", color);
}

std::optional<float> ArrowIndicator::PlaceBetween(const Vector3& origin, const Vector3& destination) {
    if (!material_) {
        GameLogging::Error("Can't draw a ground arrow: it has no material");
        return std::nullopt;
    }
    Owner().SetWorldPosition((origin + destination) / 2);
    const Vector3 way = destination - origin;
    // Equal points have no direction: the arrow keeps its last rotation and gets length 0.
    if (way != Vector3()) {
        const SceneObject* const parent = Owner().Parent();
        // Read from the right: the turn by 90 degrees about x brings the arrow's y axis onto z,
        // LookRotation brings z onto the way, and the parent's inverse makes the world rotation a
        // local one.
        Owner().SetRotation((parent ? parent->ToWorld().Rotation().Inverse() : Quaternion()) *
                            Quaternion::LookRotation(way) * Quaternion::AngleAxis(90, {1, 0, 0}));
    }
    return way.Length();
}

void ArrowIndicator::SetPosition(const Vector3& origin, const Vector3& destination, float roleScale,
                                 float scaleZ) {
    const auto length = PlaceBetween(origin, destination);
    if (!length) return;
    // Both divisors must not be zero. For a length of 4, roleScale 2 and scaleZ 1, the scale is
    // (0.5, 2, 0.5) and "_Length" is 4.
    Owner().SetScale(Vector3(scaleZ, *length, 1) / roleScale);
    material_->Set("_Length", *length / scaleZ);
}

void ArrowIndicator::SetPosition_Edge(const Vector3& origin, const Vector3& destination) {
    const auto length = PlaceBetween(origin, destination);
    if (!length) return;
    Owner().SetScale({1, *length, 1});
    material_->Set("_Length", *length);
}

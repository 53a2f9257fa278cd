#pragma once
#include "engine/render/renderer.h"

// The arrow on the ground that shows where a skill goes. It lies along its own y axis, and its material
// repeats the picture by "_Length".
class ArrowIndicator : public Component {
public:
    void ToggleRange(bool isDisplay);
    void SetPosition(const Vector3& origin, const Vector3& destination, float roleScale, float scaleZ);
    void SetPosition_Edge(const Vector3& origin, const Vector3& destination);   // as wide as it is by itself

    Color GetColor() const;
    void SetColor(const Color& color);
    void RollBackColor() { SetColor(originColor_); }

    void WhenCreated() override;

private:
    // Lays it between the two points, pointing to the second. Returns how long it is there; none without a
    // material.
    std::optional<float> Lie(const Vector3& origin, const Vector3& destination);

    Weak<MeshRenderer> renderer_;
    Ref<Material> material_;   // its own
    Color originColor_;
};

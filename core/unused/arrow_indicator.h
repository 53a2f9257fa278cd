#pragma once
#include "engine/render/renderer.h"

// Not used yet: battle/input/skill_indicator.h draws where a skill goes.
// The arrow on the ground that shows the direction of a skill. It points along its own y axis, and its
// material repeats the picture according to "_Length".
class ArrowIndicator : public Component {
public:
    void ToggleRange(bool isDisplay);
    void SetPosition(const Vector3& origin, const Vector3& destination, float roleScale, float scaleZ);
    void SetPosition_Edge(const Vector3& origin, const Vector3& destination);   // keeps its normal width

    Color GetColor() const;
    void SetColor(const Color& color);
    void RollBackColor() { SetColor(originColor_); }

    void WhenCreated() override;

private:
    // Places it between two points, pointing to the second. Returns its length; nullopt without a material.
    std::optional<float> PlaceBetween(const Vector3& origin, const Vector3& destination);

    Weak<MeshRenderer> renderer_;
    Ref<Material> material_;   // its own copy
    Color originColor_;
};

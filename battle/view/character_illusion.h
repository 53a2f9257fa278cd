#pragma once
#include "battle/actors/models/role_model.h"

// An image that a hasted hero leaves behind: it drifts away and fades, and waits to be used again.
class CharacterIllusion : public Component {
public:
    using Pool = std::vector<Ref<CharacterIllusion>>;   // of the idle ones; its controller owns it

    // Takes the shape of the body as it stands just now.
    void Take(const RoleModelBase& body, const Color& color);
    void StartIllusion(float fLifeSpan, float fAlpha, float fAlphaRatio, const Vector3& Velocity,
                       const std::shared_ptr<Pool>& pool);
    void Dispose() { Owner().Destroy(); }
    void EveryFrame() override;

private:
    Ref<MeshRenderer> myRenderer_;
    std::weak_ptr<Pool> pool_;
    float lifeSpan_ = 0, alpha_ = 1, ratio_ = 0;   // seconds; what it loses a second
    Vector3 velocity_;
};

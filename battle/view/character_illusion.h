#pragma once
#include "battle/actors/models/role_model.h"

// An afterimage of a fast hero: it drifts away, fades, and is then reused.
class CharacterIllusion : public Component {
public:
    using Pool = std::vector<Ref<CharacterIllusion>>;   // idle afterimages; owned by their controller

    // Copies the model in its current pose.
    void CopyPose(const RoleModelBase& body, const Color& color);
    void StartIllusion(float fLifeSpan, float fAlpha, float fAlphaRatio, const Vector3& Velocity,
                       const std::shared_ptr<Pool>& pool);
    void Dispose() { Owner().Destroy(); }
    void EveryFrame() override;

private:
    Ref<MeshRenderer> myRenderer_;
    std::weak_ptr<Pool> pool_;
    float lifeSpan_ = 0, alpha_ = 1, ratio_ = 0;   // lifeSpan_ in seconds; ratio_: alpha lost per second
    Vector3 velocity_;
};

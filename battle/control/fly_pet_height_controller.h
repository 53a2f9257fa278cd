#pragma once
#include "battle/actors/character_controller.h"

// Looks for the ground ahead of a flying pet.
class PetRadar {
public:
    void ExplorePosition(const Vector3& position, const Vector3& lastPosition);   // 20 metres, one by one
    Vector3 GetMax() const;
    Vector3 GetMini() const;
    float GetHeight(const Vector3& position, const Vector3& lastPosition);   // how much it climbs now
    std::vector<Vector3> explorePositions;
};

// Lifts a flying pet over what lies ahead while it carries something, and lets it sink behind.
class FlyPetHeightController : public DynamicCharacterController, public IUpdate, public IDataEvent {
    void OnInit() override { SetOptimize(OptimizeType::Child); }
    void OnEnable() override;
    void OnUpdate(float elapse) override;
    void OnDataChange(int dataIndex, int cur, int last) override;
    PetRadar radar_;
    Vector3 lastPosition_;
    PetStatus petStatus_ = PetStatus::None;
};

#pragma once
#include "battle/actors/character_controller.h"

// Measures the height of the ground ahead of a flying pet.
class PetRadar {
public:
    // Samples the next 20 meters, one per meter.
    void ExplorePosition(const Vector3& position, const Vector3& lastPosition);
    Vector3 GetMax() const;
    Vector3 GetMini() const;
    float GetHeight(const Vector3& position, const Vector3& lastPosition);   // how much it must rise now
    std::vector<Vector3> explorePositions;
};

// Not used yet: no kind of actor has it (battle/actors/creators.cpp).
// Raises a flying pet over obstacles while it carries items, and lowers it behind them.
class FlyPetHeightController : public DynamicCharacterController, public IUpdate, public IDataEvent {
    void OnInit() override { SetOptimize(OptimizeType::Child); }
    void OnEnable() override;
    void OnUpdate(float elapse) override;
    void OnDataChange(int dataIndex, int value, int lastValue) override;
    PetRadar radar_;
    Vector3 lastPosition_;
    PetStatus petStatus_ = PetStatus::None;
};

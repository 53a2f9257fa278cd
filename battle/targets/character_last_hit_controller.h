#pragma once
#include "battle/actors/character_controller.h"

// Marks a soldier as a last-hit target when the player's hero can kill it with one attack.
class CharacterLastHitController final : public DynamicCharacterController, public IUpdate {
    void OnInit() override { SetOptimize(OptimizeType::ScreenRival); }
    void OnUpdate(float elapse) override;
};

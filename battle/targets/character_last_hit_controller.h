#pragma once
#include "battle/actors/character_controller.h"

// Offers a soldier to the player's hero when one blow of his would be the end of it.
class CharacterLastHitController final : public DynamicCharacterController, public IUpdate {
    void OnInit() override { SetOptimize(OptimizeType::ScreenRival); }
    void OnUpdate(float elapse) override;
};

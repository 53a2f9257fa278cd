#pragma once
#include "core/app/universe_parts.h"

// For battles controlled by pointing at the world. No scene uses them yet.

// Makes the ground, buildings and units of all teams react to touches.
class BattleLayerBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
};
// Lets the player aim with the mouse; releasing a skill's key casts it.
class BattlePCBusiness final : public BaseSceneBusiness {
    void OnStart() override;
};

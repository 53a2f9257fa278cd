#pragma once
#include "core/app/universe_parts.h"

// Not used yet: no scene lists them. For battles controlled by pointing at the world.

// Makes the ground, buildings and units of all teams react to touches.
class BattleLayerBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
};

// Lets the player aim with the mouse; releasing a skill's key casts it.
class BattlePCBusiness final : public BaseSceneBusiness {
    void OnStart() override;
};

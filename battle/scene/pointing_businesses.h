#pragma once
#include "core/app/universe_parts.h"

// For battles that are played by pointing at the world. No scene is yet.

// Lets fingers meet the ground, buildings and units of all sides.
class BattleLayerBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
};
// Skills go where the player clicks, and at once.
class BattlePCBusiness final : public BaseSceneBusiness {
    void OnStart() override;
};

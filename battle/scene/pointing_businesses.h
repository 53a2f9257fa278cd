#pragma once
#include "core/app/universe_parts.h"

// For battles controlled by pointing at the world. No scene uses them yet.

// Makes the ground, buildings and units of all teams react to touches.
class BattleLayerBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
};
// Casts skills at the position of a click, without aiming.
class BattlePCBusiness final : public BaseSceneBusiness {
    void OnStart() override;
};

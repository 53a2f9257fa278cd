#pragma once
#include "battle/actors/character_controller.h"
#include "battle/events/battle_args.h"

// Makes the kills of the player's hero his mood, by which the music goes.
class HeroStatisticsController final : public DynamicCharacterController {
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;
    void OnActorKill(const ActorKillInfoArgs& args);
};

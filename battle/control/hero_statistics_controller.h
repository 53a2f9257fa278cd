#pragma once
#include "battle/actors/character_controller.h"
#include "battle/events/battle_args.h"

// Turns the kills of the player's hero into a mood, which the music follows.
class HeroStatisticsController final : public DynamicCharacterController {
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;
    void OnActorKill(const ActorKillInfoArgs& args);
};

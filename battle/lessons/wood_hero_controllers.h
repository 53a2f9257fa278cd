#pragma once
#include "base/simple_timer.h"
#include "battle/actors/character_controller.h"
#include "battle/events/skill_args.h"
#include "battle/lessons/battle_training.h"
#include "battle/view/cluster_render_manager.h"

// Makes a wooden hero, used for practice, sway when it is hit.
class HeroBeHitAnimatorController final : public DynamicCharacterController {
    void OnEnable() override;
    void OnActorDamage(const ActorDamageArgs& args);
};

// Adds up the damage that a wooden hero takes, until it hasn't been hit for five seconds.
class HeroHurtStatisticsController final : public DynamicCharacterController,
                                           public IUpdate,
                                           public IRenderUI {
    void OnEnable() override;
    void OnDisabled() override;
    void OnUpdate(float elapse) override;
    void RenderUI() override;
    void OnActorDamage(const ActorDamageArgs& args);
    void OnTime();
    void Show(bool show) const;

    BattleTrainingModel& Model() const { return *BattleTrainingDataMgr::Instance().Get(); }
    std::int64_t startTime_ = 0;   // time of the first hit, in milliseconds
    int timeLong_ = 0;             // seconds between the first and the latest hit
    int total_ = 0, physics_ = 0, real_ = 0, magic_ = 0;
    BattleSimpleTimer timer_;   // runs until the count ends
    bool wasHurt_ = false;
};

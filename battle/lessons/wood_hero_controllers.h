#pragma once
#include "base/simple_timer.h"
#include "battle/actors/character_controller.h"
#include "battle/events/skill_args.h"
#include "battle/lessons/battle_training.h"
#include "battle/view/cluster_render_manager.h"

// A wooden hero, on whom one practises, rocks away from each blow.
class HeroBeHitAnimatorController final : public DynamicCharacterController {
    void OnEnable() override;
    void OnActorDamage(const ActorDamageArgs& args);
};

// Counts what a wooden hero takes: from one blow to the next, until there is none for five seconds.
class HeroHurtStatisticsController final : public DynamicCharacterController,
                                           public IUpdate,
                                           public IRenderUI {
    void OnEnable() override;
    void OnDisabled() override;
    void OnUpdate(float elapse) override;
    void RenderUI() override;
    void OnActorDamage(const ActorDamageArgs& args);
    void OnTime(int);
    void Show(bool show) const;

    BattleTrainingModel& Model() const { return *BattleTrainingDataMgr::Instance().Get(); }
    std::int64_t startTime_ = 0;   // of the first blow, in milliseconds
    int timeLong_ = 0;             // seconds from that to the latest
    int total_ = 0, physics_ = 0, real_ = 0, magic_ = 0;
    BattleSimpleTimer timer_;   // to its end
    bool beHurt_ = false;
};

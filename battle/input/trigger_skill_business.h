#pragma once
#include "battle/events/interface_args.h"
#include "core/app/universe_parts.h"

// Casts a skill whose target the player chooses on the large minimap: the actor closest to that point.
class BattleTriggerSkillBusiness final : public BaseSceneBusiness {
    using This = BattleTriggerSkillBusiness;
    void OnStart() override;
    void OnStartTalentDeliver(const TalentDeliverArgs& args);
    void OnTriggerTalentDeliver(const TalentDeliverArgs& args);
    void OnInvoke(const Vector3& point);
    void OnClear();
    void OnFinish();

    int skillID_ = 0;   // the skill that waits for a point; 0: none
    ActorRef actor_;    // the caster
};

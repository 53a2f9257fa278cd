#pragma once
#include "battle/actors/skills/skill_action_mgr.h"
#include "battle/events/skill_args.h"

// Input of a behavior tree: a stage of a cast, a hit, or a lasting state.
struct SkillBehaviourData : ReactorData, SkillMasterArgs {
    int rootSkill = 0;                   // the skill's first id
    float rotation = 0;                  // only for lasting states
    Ref<SkillActionState> skillAction;   // only for lasting states, otherwise null
    int FirstTarget() const { return targetList.empty() ? 0 : targetList[0].id; }
};

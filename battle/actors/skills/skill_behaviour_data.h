#pragma once
#include "battle/actors/skills/skill_action_mgr.h"
#include "battle/events/skill_args.h"

// What a tree shows: a stage of a cast, a hit, or something that lasts on an actor.
struct SkillBehaviourData : ReactorData, SkillMasterArgs {
    int rootSkill = 0;                   // the first id of that skill
    float rotation = 0;                  // of what lasts
    Ref<SkillActionState> skillAction;   // of what lasts; none for all else
    int FirstTarget() const { return targetList.empty() ? 0 : targetList[0].id; }
};

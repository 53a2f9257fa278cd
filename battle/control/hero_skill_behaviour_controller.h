#pragma once
#include "battle/actors/character_controller.h"
#include "battle/events/skill_args.h"

// Shows an actor's skills: plays the behavior tree for each stage of a cast and each hit, from its skin or
// from the common table. Also notifies victims of hits, and turns soldiers and monsters towards their target.
class HeroSkillBehaviourController : public DynamicCharacterController {
protected:
    void OnInit() override;
    void OnEnable() override;

private:
    void OnSkillMaster(const SkillMasterArgs& cast);
    void OnSkillHit(const SkillDamageArgs& args);
    void OnActorDied();
    void OnActorRevived();
    void OnAttackingTarget(const SkillMasterArgs& args, DynamicCharacter& target);
    void TurnTo(const Vector3& place);
    bool IsShown(int alwaysShown) const;
    int NextRandomNumber(int requested);

    void StartSkill(const SkillMasterArgs& args);
    void StartLifeSkill(int skill, SkillType type);
    void StopSkill(const SkillMasterArgs& args);
    std::string GetMasterBehaviorPath(int skillID) const;
    int randomIndex_ = 0;
};

#pragma once
#include "battle/actors/character_controller.h"
#include "battle/events/skill_args.h"

// Shows what an actor's skills do: each stage of a cast and each hit by the behaviour tree that its skin, or
// the common table, has for it. Whoever was hit is told, and soldiers and monsters turn to whom they attack.
class HeroSkillBehaviourController : public DynamicCharacterController {
protected:
    void OnInit() override;
    void OnEnable() override;

private:
    void OnSkillMaster(SkillMasterArgs& args);
    void OnSkillHit(const SkillDamageArgs& args);
    void OnActorDied();
    void OnActorRevived();
    void OnAttackingTarget(const SkillMasterArgs& args, DynamicCharacter& target);
    void TurnTo(const Vector3& place);
    bool IsShown(int always) const;
    int RefreshSkillRandomNum(int param);

    void StartSkill(const SkillMasterArgs& args);
    void StartLife(int skill, SkillType type);
    void StopSkill(const SkillMasterArgs& args);
    std::string GetMasterBehaviorPath(int skillID) const;
    int m_skillRandomIndex_ = 0;
};

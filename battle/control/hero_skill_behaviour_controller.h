#pragma once
#include "battle/actors/charactor_controller.h"
#include "battle/events/skill_args.h"

// Shows an actor's casts and hits.
// TODO(trees): by behaviour trees; so far it turns who attacks, and tells who was hit.
class HeroSkillBehaviourController : public DynamicCharactorController {
protected:
    void OnInit() override;
    void OnEnable() override;

private:
    void _OnSkillMaster(SkillMasterArgs& args);
    void _OnSkillDamage(const SkillDamageArgs& args);
    void _OnActorAlive();
    void OnAttackingTarget(const SkillMasterArgs& args, DynamicCharactor& target);
    void TurnTo(const Vector3& place);
    bool IsShown(int always) const;
    int RefreshSkillRandomNum(int param);
    int m_skillRandomIndex_ = 0;
};

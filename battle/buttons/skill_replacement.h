#pragma once
#include "base/timer.h"
#include "battle/buttons/skill_button_controller.h"

// Replaces the skill of a button with another one, as requested by behavior trees and enhancements: after a
// countdown, temporarily or permanently, with or without the old skill's cooldown.
class SkillButtonSkillModelController final : public SkillButtonController,
                                              public IUpdate,
                                              public IAliveEvent {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate(float elapse) override;

private:
    using Skill = Ref<HeroSkillModel>;
    void OnSkillButtonEvent(const EventArg& sender, const ActorSkillButtonArgs& args);
    void ChangeByEnhance(int newSkillID);
    void ChangeWithoutReset(const ActorSkillButtonArgs& args);
    void FadeOut(const Skill& next, const ActorSkillButtonArgs& args);
    void ChangeSkill(const Skill& skill, float seconds);
    void OnCastTimeCallBack();
    void OnRollBackSkillModel();
    void OnAliveChange(bool isAlive, bool wasAlive) override;
    void OnReborn(const EventArg& sender, const EventArg&);
    void EndReplacement();   // ends a temporary replacement early
    void CancelTimer(Ref<ITimer>& timer);

    Skill baseSkill_, newSkill_;   // the button's own skill, and its replacement
    int oldSkillSection_ = -1;
    float fadeOutTimer_ = 0, maxFadeOutTime_ = 0, effectTime_ = 0;   // seconds
    bool isFadingOut_ = false;
    Ref<ITimer> timer_, rollbackTimer_;   // run during a temporary replacement
};

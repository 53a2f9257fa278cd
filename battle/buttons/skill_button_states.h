#pragma once
#include "base/state_machine_controller.h"
#include "base/subscriptions.h"
#include "base/update.h"
#include "battle/buttons/skill_button_actor.h"

// Sets a button's SkillButtonState according to its skill and hero. The state determines what is drawn over
// the icon, and whether the button accepts touches.
class TBSkillButtonController final : public TFSMController<SkillButtonActor>,
                                      public IUpdate,
                                      public IAliveEvent,
                                      public IStateEvent,
                                      public IDataEvent {
public:
    void AddStates(std::initializer_list<SkillButtonState> states);

    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate(float elapse) override { TFSMController::OnUpdate(elapse); }

private:
    void OnContext(Ref<HeroSkillModel> skill);
    void OnSkillButtonState();   // determines the current state
    void Change(SkillButtonState state, bool force = false) { ChangeStateTo(int(state), force); }
    void ChangeWhile(bool on, SkillButtonState state);
    void OnActiveSkill(bool active);
    void OnAliveChange(bool isAlive, bool wasAlive) override;
    void OnStateChange(int state, bool isOn, bool wasOn) override;
    void OnDataChange(int type, int value, int last) override;
    void OnActorAbnormal(const ActorAbnormalArgs& args);
    void OnDisableTimeout();

    Subscriptions listening_, contextListening_;   // to the button; to its skill and hero
};

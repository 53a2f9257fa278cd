#pragma once
#include "base/state_machine_controller.h"
#include "base/subscriptions.h"
#include "battle/actors/charactor.h"
#include "battle/events/skill_args.h"

// A state of an actor, or of what moves its body. Any of them may follow any other.
class BaseActorState : public TState<DynamicCharactor> {
public:
    bool CanInterrupt(int) override { return true; }
    bool TryChange() override { return true; }
    bool OnEnter() override { return true; }
    bool OnExit() override { return true; }
};
using CharactorIdleState = BaseActorState;
using CharactorRunState = BaseActorState;
using CharactorBattleState = BaseActorState;
using CharactorDeathState = BaseActorState;

// What an actor is doing, in a word: ActorFSMState. It tells each change by ELE_ACTOR_CHARACTOR_FSM.
class CharactorFSMController : public TFSMController<DynamicCharactor>, public IAliveEvent {
public:
    void Init(DynamicCharactor* actor) override;

private:
    void OnEnable() override;
    void OnDisable() override { listening_.Clear(); }
    void _OnAlive(bool cur, bool last) override;
    void OnChangeFSMRun() { ChangeFSMState(ActorFSMState::Run); }
    void OnChangeFSMIdle() { ChangeFSMState(ActorFSMState::Idle); }
    void OnChangeFSMSkill(const SkillMasterArgs& args);
    void ChangeFSMState(ActorFSMState state);
    Subscriptions listening_;
};

/*
 * Reduces many signals to one of four activities, with ChangeFSMState as the single way in for all
 * handlers. The four state names are aliases of one class, so the states differ only by the number
 * they are registered under.
 */
#pragma once
#include "base/state_machine_controller.h"
#include "base/subscriptions.h"
#include "battle/actors/base_actor_state.h"
#include "battle/events/skill_args.h"

using CharacterIdleState = BaseActorState;
using CharacterRunState = BaseActorState;
using CharacterBattleState = BaseActorState;
using CharacterDeathState = BaseActorState;

// An actor's current activity, as ActorFSMState. Raises ELE_ACTOR_CHARACTER_FSM when it changes.
class CharacterFSMController : public TFSMController<DynamicCharacter>, public IAliveEvent {
public:
    void Init(DynamicCharacter* actor) override;

private:
    void OnEnable() override;
    // Ends what OnEnable subscribed, so enabling again doesn't double the handlers.
    void OnDisable() override { listening_.Clear(); }
    void OnAliveChange(bool isAlive, bool wasAlive) override;
    void OnChangeFSMRun() { ChangeFSMState(ActorFSMState::Run); }
    void OnChangeFSMIdle() { ChangeFSMState(ActorFSMState::Idle); }
    void OnChangeFSMSkill(const SkillMasterArgs& args);
    void ChangeFSMState(ActorFSMState state);
    Subscriptions listening_;
};

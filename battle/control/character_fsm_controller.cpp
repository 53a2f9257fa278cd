/*
 * Drives an actor's activity state from its life, movement and skill events. Init registers the
 * states, OnEnable subscribes, and each handler merely picks a target state. ChangeFSMState then
 * filters repeats, switches, and announces the result on the actor.
 */
#include "battle/control/character_fsm_controller.h"
#include "battle/actors/events.h"
#include "battle/control/events.h"

namespace Event = LevelEventDefine;

void CharacterFSMController::Init(DynamicCharacter* actor) {
    TFSMController::Init(actor);
    // The early return leaves Run as the single state registered for a simulated hero.
    if (actor->Is(EROLE_SIMULATE_HERO)) {
        AddState(int(ActorFSMState::Run), make<CharacterRunState>());
        return;
    }
    AddState(int(ActorFSMState::Idle), make<CharacterIdleState>());
    AddState(int(ActorFSMState::Run), make<CharacterRunState>());
    AddState(int(ActorFSMState::Battle), make<CharacterBattleState>());
    AddState(int(ActorFSMState::Death), make<CharacterDeathState>());
}

void CharacterFSMController::OnEnable() {
    const Ref<DynamicCharacter> actor = Context();
    actor->Alive.AddListener(listening_.listener(this));
    actor->AddEventListener(Event::ELE_ACTOR_MOVE,
                            listening_.bind<&CharacterFSMController::OnChangeFSMRun>(this));
    for (const auto event : {Event::ELE_ACTOR_GOAL, Event::ELE_ACTOR_PAUSE})
        actor->AddEventListener(event, listening_.bind<&CharacterFSMController::OnChangeFSMIdle>(this));
    actor->AddEventListener(Event::ELE_SKILL_MASTER,
                            listening_.bind<&CharacterFSMController::OnChangeFSMSkill>(this));
}

// Revival leads to Idle, whatever the actor was doing before it died.
void CharacterFSMController::OnAliveChange(bool isAlive, bool) {
    ChangeFSMState(isAlive ? ActorFSMState::Idle : ActorFSMState::Death);
}

void CharacterFSMController::OnChangeFSMSkill(const SkillMasterArgs& args) {
    // Just failing and finishing end the activity; any other stage counts as Battle, so a skill
    // passing through several stages stays in Battle until one of those two arrives.
    ChangeFSMState(args.stage == SK_FAIL || args.stage == SK_FINISH ? ActorFSMState::Idle
                                                                    : ActorFSMState::Battle);
}

void CharacterFSMController::ChangeFSMState(ActorFSMState state) {
    // Drops repeats: two ELE_ACTOR_MOVE events in a row switch to Run and raise the event once.
    if (CurrentState() == int(state)) return;
    ChangeStateTo(int(state), true);
    ActorFSMArgs args{state};
    Context()->RaiseEvent(Event::ELE_ACTOR_CHARACTER_FSM, args);
}

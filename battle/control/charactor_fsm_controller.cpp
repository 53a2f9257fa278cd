/*
 * Translates actor events into activity states and reports each switch back through the actor. The
 * states share BaseActorState, which accepts every transition, so the order of events alone
 * decides what follows what. Subscriptions are held in listening_ and last until it is cleared on
 * disabling.
 */
#include "battle/control/charactor_fsm_controller.h"
#include "battle/actors/events.h"
#include "battle/control/events.h"

namespace Id = LevelEventDefine;

void CharactorFSMController::Init(DynamicCharactor* actor) {
    TFSMController::Init(actor);
    // A simulated hero is given Run and nothing else; the return skips the other three.
    if (actor->Is(EROLE_SIMULATE_HERO)) {
        AddState(int(ActorFSMState::Run), make<CharactorRunState>());
        return;
    }
    AddState(int(ActorFSMState::Idle), make<CharactorIdleState>());
    AddState(int(ActorFSMState::Run), make<CharactorRunState>());
    AddState(int(ActorFSMState::Battle), make<CharactorBattleState>());
    AddState(int(ActorFSMState::Death), make<CharactorDeathState>());
}
void CharactorFSMController::OnEnable() {
    const Ref<DynamicCharactor> actor = Context();
    actor->Alive.AddListener(listening_.listener(this));
    actor->AddEventListener(Id::ELE_ACTOR_MOVE,
                            listening_.bind<&CharactorFSMController::OnChangeFSMRun>(this));
    // Reaching the goal and pausing both end a run in the same way, so they share a handler.
    for (const int event : {Id::ELE_ACTOR_GOAL, Id::ELE_ACTOR_PAUSE})
        actor->AddEventListener(event, listening_.bind<&CharactorFSMController::OnChangeFSMIdle>(this));
    actor->AddEventListener(Id::ELE_SKILL_MASTER,
                            listening_.bind<&CharactorFSMController::OnChangeFSMSkill>(this));
}
void CharactorFSMController::OnAliveChange(bool cur, bool) {
    ChangeFSMState(cur ? ActorFSMState::Idle : ActorFSMState::Death);
}
void CharactorFSMController::OnChangeFSMSkill(const SkillMasterArgs& args) {
    // A skill's first stage that is neither SK_FAIL nor SK_FINISH enters Battle, and further such
    // stages change nothing.
    ChangeFSMState(args.stage == SK_FAIL || args.stage == SK_FINISH ? ActorFSMState::Idle
                                                                    : ActorFSMState::Battle);
}
void CharactorFSMController::ChangeFSMState(ActorFSMState state) {
    // Without this test, every repeated move event would re-enter Run and notify the listeners
    // again.
    if (CurrentState() == int(state)) return;
    ChangeStateTo(int(state), true);
    ActorFSMArgs args{state};
    Context()->RaiseEvent(Id::ELE_ACTOR_CHARACTOR_FSM, EventArg::Record(args));
}

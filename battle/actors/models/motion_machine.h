#pragma once
#include "battle/actors/base_actor_state.h"
#include "battle/actors/models/motion.h"
#include "battle/events/skill_args.h"

// Moves a model as its actor does. Which kind a model has says its row, by MotionStateMachineType; all are
// made by MotionMachines::Create.
class IMotionStateMachine : public Object {
public:
    virtual void SetContext(DynamicCharacter* actor) = 0;   // null: it moves for nobody
    virtual void OnEvent(MotionEvent event) = 0;
    virtual void
    OnTrigger(const std::string& name) = 0;   // of skills; what the model doesn't have is left out
    virtual void SetInteger(const std::string&, int) {}
    virtual void SetBool(const std::string&, bool) {}
    virtual void SetFloat(const std::string&, float) {}
    virtual void Update() {}   // each frame
    virtual void OnShow(bool) {}
    virtual void Dispose() {}
};

struct MotionDefine {
    // Clips.
    static constexpr const char *motionAttack = "attack01", *motionAttackB = "attack02", *motionDie = "die",
                                *motionRun = "run", *motionStand = "stand", *motionIdle = "idle";
    static const char* ClipOf(MotionState state);   // null: there is none for it
    // What animators ask for.
    static constexpr const char *motionSK_ATTACK = "SK_ATTACK", *motionDead = "Dead", *motionMove = "Move",
                                *motionAlive = "Alive", *motionSTATE_STUN_ADD = "STATE_STUN_ADD",
                                *motionSTATE_STUN_DEL = "STATE_STUN_DEL",
                                *motionSK_ATTACK_Random = "SK_ATTACK_Random",
                                *motionSTATE_HITBACK_ADD = "STATE_HITBACK_ADD",
                                *motionSTATE_HITBACK_DEL = "STATE_HITBACK_DEL";
    // How long somebody only stands before he does something, in milliseconds.
    static constexpr int StartTime = 5000, RandomMinTime = 10000, RandomMaxTime = 40000;
};

struct MotionMachines {
    // Null: a model of that type isn't moved, or lacks what it takes.
    static Ref<IMotionStateMachine> Create(SceneObject& model, MotionStateMachineType type);
};

// Asks an actor's machine for the next state.
void RaiseMotionState(DynamicCharacter& actor, const ActorMotionStateArgs& args);

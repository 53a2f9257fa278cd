#pragma once
#include "battle/actors/base_actor_state.h"
#include "battle/actors/models/motion.h"
#include "battle/events/skill_args.h"

// Animates a model to match its actor. The model's table row selects the implementation
// (MotionStateMachineType); MotionMachines::Create makes it.
class IMotionStateMachine : public Object {
public:
    virtual void SetContext(DynamicCharacter* actor) = 0;   // null: no actor
    virtual void OnEvent(MotionEvent event) = 0;
    // For skills; triggers that the model doesn't have are ignored.
    virtual void OnTrigger(const std::string& name) = 0;
    virtual void SetInteger(const std::string&, int) {}
    virtual void SetBool(const std::string&, bool) {}
    virtual void SetFloat(const std::string&, float) {}
    virtual void Update() {}   // called every frame
    virtual void OnShow(bool) {}
    virtual void Dispose() {}
};

struct MotionDefine {
    // Clip names.
    static constexpr const char* motionAttack = "attack01";
    static constexpr const char* motionAttackB = "attack02";
    static constexpr const char* motionDie = "die";
    static constexpr const char* motionRun = "run";
    static constexpr const char* motionStand = "stand";
    static constexpr const char* motionIdle = "idle";
    static const char* ClipOf(MotionState state);   // null if the state has no clip
    // Animator parameters.
    static constexpr const char* motionSK_ATTACK = "SK_ATTACK";
    static constexpr const char* motionDead = "Dead";
    static constexpr const char* motionMove = "Move";
    static constexpr const char* motionAlive = "Alive";
    static constexpr const char* motionSTATE_STUN_ADD = "STATE_STUN_ADD";
    static constexpr const char* motionSTATE_STUN_DEL = "STATE_STUN_DEL";
    static constexpr const char* motionSK_ATTACK_Random = "SK_ATTACK_Random";
    static constexpr const char* motionSTATE_HITBACK_ADD = "STATE_HITBACK_ADD";
    static constexpr const char* motionSTATE_HITBACK_DEL = "STATE_HITBACK_DEL";
    // How long an actor stands still before it plays an idle animation, in milliseconds.
    static constexpr int StartTime = 5000, RandomMinTime = 10000, RandomMaxTime = 40000;
};

struct MotionMachines {
    // Null if models of that type aren't animated, or if the model lacks a component that it needs.
    static Ref<IMotionStateMachine> Create(SceneObject& model, MotionStateMachineType type);
};

// Requests an actor's next animation state.
void RaiseMotionState(DynamicCharacter& actor, const ActorMotionStateArgs& args);

/*
 * Builds the motion machine that a model's type asks for. The animator types wrap the model's
 * Animator, while the clip types fill one common machine class from a table of states, which is
 * where soldiers, monsters, towers and puppets differ. The texture type fills the same class with
 * states that need no Animation. Each way returns null if the model lacks the component it needs.
 */
#include "battle/actors/models/animator_motion.h"
#include "battle/actors/models/motion_states.h"
#include "battle/actors/models/texture_motion.h"
#include "platform/device/device.h"

using enum MotionState;
using enum MotionStateMachineType;

namespace {
// The states of models with clips.
struct Entry {
    MotionState state;
    int next = -1;   // state after playing the clip once; 0: none, -1: keeps playing
};

// An entry without a next state never asks for another one itself and lasts until an event changes
// it. An attack returns to stand when its time is up.
constexpr Entry soldier[] = {{MotionStateAttack, int(MotionStateStand)},
                             {MotionStateRun},
                             {MotionStateDead},
                             {MotionStateStand}},
                monster[] = {{MotionStateAttack, int(MotionStateStand)},
                             {MotionStateRun},
                             {MotionStateDead},
                             {MotionStateStand, 0}},
                tower[] = {{MotionStateAttack, int(MotionStateStand)},
                           {MotionStateDead},
                           {MotionStateStand, 0}},
                puppet[] = {{MotionStateRun}, {MotionStateStand}};

Ref<IMotionStateMachine> MakeClipMachine(SceneObject& model, std::span<const Entry> states) {
    Animation* const animation = model.Get<Animation>();
    if (!animation) return nullptr;
    // All states share this object and hold a reference to it, which keeps their clip data alive.
    const auto motion = make<AnimationMotion>(*animation);
    const auto machine = make<AnimationMotionMachineSoldier>(animation);
    for (const Entry& entry : states) {
        // The clip must not be null, because the states turn it into a std::string: a state added
        // to the tables also needs a case in ClipOf.
        const char* const clip = MotionDefine::ClipOf(entry.state);
        // Only a negative next makes a lasting state; 0 still makes a MotionStateOnce.
        machine->AddState(entry.state, entry.next < 0
                                           ? Ref<BaseActorState>(make<BaseMotionState>(motion, clip))
                                           : make<MotionStateOnce>(motion, clip, 0, MotionState(entry.next)));
    }
    return machine;
}

Ref<IMotionStateMachine> MakeTextureMachine(SceneObject& model) {
    TextureAnimConfig* const config = model.Get<TextureAnimConfig>();
    if (!config) return nullptr;
    // With no Animation, a pause event does nothing in this machine and a resume event just
    // returns to stand.
    const auto machine = make<AnimationMotionMachineSoldier>(nullptr);
    machine->AddState(MotionStateAttack,
                      make<TexBaseAnimMotionState_AutoSwitch>(MotionStateAttack, MotionStateStand, *config));
    // Run and stand start over at their end, while death stays at its last frame.
    for (const MotionState state : {MotionStateRun, MotionStateDead, MotionStateStand})
        machine->AddState(state, make<TexBaseAnimMotionState>(state, *config, state != MotionStateDead));
    return machine;
}

template <class Machine> Ref<IMotionStateMachine> MakeAnimatorMachine(SceneObject& model) {
    Animator* const animator = model.Get<Animator>();
    return animator ? Ref<IMotionStateMachine>(make<Machine>(*animator)) : nullptr;
}
}   // namespace

Ref<IMotionStateMachine> MotionMachines::Create(SceneObject& model, MotionStateMachineType type) {
    switch (type) {
    case Motion_Animator: return MakeAnimatorMachine<AnimatorMotionMachine>(model);
    case Motion_Animator_Driver: return MakeAnimatorMachine<AnimatorMotionMachine_Driver>(model);
    case Motion_Animator_Dragon: return MakeAnimatorMachine<AnimatorMotionMachine_Dragon>(model);
    case Motion_Animation_Solider: return MakeClipMachine(model, soldier);
    case Motion_Animation_Monster: return MakeClipMachine(model, monster);
    case Motion_Animation_Tower: return MakeClipMachine(model, tower);
    case Motion_Animation_Puppet: return MakeClipMachine(model, puppet);
    case Motion_Animation_TexBased_Soldier:
        // The fallback plays clips, so on such devices the model needs an Animation as well.
        return Device::Instance().SupportVTF() ? MakeTextureMachine(model) : MakeClipMachine(model, soldier);
    default: return nullptr;
    }
}

/*
 * Turns an actor's events and state changes into triggers, parameters and motion events on its
 * current skin, while OnUpdate advances the model's motion machine. The machine works with the
 * actor as its context, which is set on entering, set again when the engine object changes, and
 * cleared on exit. OnMoveCasting takes a detour: it raises ELE_ACTOR_SKILL_MOTION_INFO on the
 * actor, which comes back through OnSkillMotionInfo to set the parameter.
 */
#include "battle/control/character_motion_controller.h"
#include "base/fields.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/control/events.h"

namespace Event = LevelEventDefine;

template <class T> static std::string_view EnumName(T value) {
    // T() carries no value of interest; its type selects the table. A value missing from the table
    // gives an empty name.
    for (const EnumText& text : EnumTexts(T()))
        if (text.value == value) return text.name;
    return "";
}

void CharacterMotionController::OnEnter() {
    if (const RoleModelBase* const model = Actor().RoleModel(); model && model->MotionMachine())
        model->MotionMachine()->SetContext(&Actor());
}

void CharacterMotionController::OnExit() {
    // The machine belongs to the model, so it must not keep a raw pointer to an actor that has
    // been left.
    if (const RoleModelBase* const model = Actor().RoleModel(); model && model->MotionMachine())
        model->MotionMachine()->SetContext(nullptr);
}

void CharacterMotionController::OnEnable() {
    const CharacterModelData* const data = Actor().ModelData();
    // Leaves before any subscription is made, so none of the handlers below is called by these
    // events for such an actor.
    if (!data || data->MotionStateType == MotionStateMachineType::None) {
        enable_ = false;   // not animated
        return;
    }
    Listen<&CharacterMotionController::OnActorMotion>(Event::ELE_ACTOR_MOTION);
    Listen<&CharacterMotionController::OnSkillMotion>(Event::ELE_ACTOR_SKILL_MOTION);
    Listen<&CharacterMotionController::OnSkillMotionInfo>(Event::ELE_ACTOR_SKILL_MOTION_INFO);
    Listen<&CharacterMotionController::OnMoveCasting>(Event::ELE_ACTOR_MOVE_CASTING_POS);
    // OnStateChange treats hitback and hook as one group and all others as stun, so a state added
    // here plays as a stun unless it gets a branch there.
    for (const EACTORSTATE state : {STATE_STUN, STATE_SUPPRESS, STATE_FLY, STATE_HITBACK, STATE_HOOK})
        Actor().State.AddListener(state, listening_.listener(this));
    Actor().IsMotionPause.AddListener(listening_.listener(this));
    Actor().Alive.AddListener(listening_.listener(this));
    Actor().Moving.AddListener(listening_.listener(this));
}

void CharacterMotionController::OnUpdate(float) {
    if (const RoleModelBase* const model = Actor().RoleModel(); model && model->MotionMachine())
        model->MotionMachine()->Update();
}

void CharacterMotionController::SendMotionEvent(MotionEvent event) const {
    Actor().CurSkin->OnModelMotionEvent(event);
}

// ---- Skills and requests from behavior trees

void CharacterMotionController::OnActorMotion(const ActorMotionArgs& args) {
    // For SetRandom, triggerName holds the name of an integer parameter, not of a trigger.
    if (args.action == ActorMotionArgs::SetRandom)
        Actor().CurSkin->OnModelMotionSetParam_INT(args.triggerName, args.random);
    if (args.action == ActorMotionArgs::Trigger) Actor().CurSkin->OnModelMotionTrigger(args.triggerName);
}

void CharacterMotionController::OnSkillMotion(const ActorSkillAnimationArgs& args) {
    // Set ahead of the trigger, so that the number is already in place when the attack motion
    // starts.
    if (args.skill == SK_ATTACK)
        Actor().CurSkin->OnModelMotionSetParam_INT(MotionDefine::motionSK_ATTACK_Random, args.skill_0_random);
    // A new key inserts an empty string, and the reference lets the name built below stay in the
    // map. Section 1 and index 0 give the skill's name, then _1_0_, then the stage's name; later
    // uses skip the formatting.
    std::string& name = triggerNames_[{args.skill, args.section, args.index, args.stage}];
    if (name.empty())
        name =
            Format("{0}_{1}_{2}_{3}", EnumName(args.skill), args.section, args.index, EnumName(args.stage));
    Actor().CurSkin->OnModelMotionTrigger(name);
}

void CharacterMotionController::OnSkillMotionInfo(const ActorStateAnimatorArgs& args) {
    RoleSkin& skin = *Actor().CurSkin;
    switch (args.action) {
    case ActorStateAnimatorArgs::SetBool:
        return skin.OnModelMotionSetParam_BOOL(args.paramName, args.paramBool);
    case ActorStateAnimatorArgs::SetInteger:
        return skin.OnModelMotionSetParam_INT(args.paramName, args.paramInteger);
    case ActorStateAnimatorArgs::SetFloat:
        return skin.OnModelMotionSetParam_FLOAT(args.paramName, args.paramFloat);
    case ActorStateAnimatorArgs::SetTrigger: return skin.OnModelMotionTrigger(args.paramName);
    }
}

// Casting while walking: 1 forward, 0 backward, 2 and 3 sideways.
void CharacterMotionController::OnMoveCasting(const ActorMoveCastingArgs& args) {
    const RoleModelBase* const model = Actor().RoleModel();
    if (!model) return;
    // The cosine of 45 degrees, which splits the circle into four equal sectors around the facing
    // direction.
    constexpr float side = 0.70710677f;
    const Vector3 face = model->Forward().Normalized();
    const float cosine = Dot(face, (args.nextPos - args.curPos).Normalized());
    const bool right = args.curPos.x < args.nextPos.x;
    // Facing +z, a step to +z has cosine 1 and gives 1, and a step to -z has -1 and gives 0. A
    // step to +x has cosine 0, and as right and face.z > 0 are both true it gives 3; a step to -x
    // gives 2.
    const int direction = cosine > side ? 1 : cosine > -side ? (right == (face.z > 0) ? 3 : 2) : 0;
    ActorStateAnimatorArgs info{
        .action = ActorStateAnimatorArgs::SetInteger, .paramName = "Dir_State", .paramInteger = direction};
    Actor().RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO, info);
}

// ---- States and movement

void CharacterMotionController::OnStateChange(int stateIndex, bool isOn, bool) {
    // The flag starts false and follows OnAliveChange, so a stun that ends after death can't send
    // its motion event over the death motion.
    if (!contextAlive_) return;
    if (stateIndex == STATE_HITBACK || stateIndex == STATE_HOOK)
        SendMotionEvent(isOn ? Motion_HITBACKON : Motion_HITBACKOFF);
    else
        SendMotionEvent(isOn ? Motion_STUNON : Motion_STUNOFF);
}

void CharacterMotionController::OnAliveChange(bool isAlive, bool) {
    contextAlive_ = isAlive;
    SendMotionEvent(isAlive ? Motion_ALIVE : Motion_DEATH);
}

void CharacterMotionController::OnMoveChange(bool isMoving, bool) {
    SendMotionEvent(isMoving ? Motion_MOVE : Motion_MOVEEND);
}

void CharacterMotionController::OnMotionPauseChange(bool isPaused, bool) {
    SendMotionEvent(isPaused ? Motion_PAUSE : Motion_RESUME);
}

void CharacterMotionController::OnEngineObjectChange(SceneObject*) {
    // The new object may bring another model with its own machine, so the context is set before a
    // motion event is sent.
    if (const RoleModelBase* const model = Actor().RoleModel(); model && model->MotionMachine())
        model->MotionMachine()->SetContext(&Actor());
    // Brings the new model to the actor's present condition, as no change event will repeat it.
    // Death is tested first: an actor that is dead but still marked as moving gets Motion_DEATH.
    SendMotionEvent(!Actor().Alive.Value()   ? Motion_DEATH
                    : Actor().Moving.Value() ? Motion_MOVE
                                             : Motion_MOVEEND);
}

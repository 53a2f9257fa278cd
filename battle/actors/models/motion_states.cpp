/*
 * Plays a model's clips as the states of a state machine. Events and triggers change the state
 * directly, while a MotionStateOnce whose time is up goes through its actor: it raises
 * ELE_ACTOR_MOTION_STATE, and the machine, which subscribed in SetContext, changes to the state
 * named there. States subscribe and start timers in OnEnter and undo this in OnExit, so the
 * current state has to be left before its actor is replaced or the machine is disposed.
 */
#include "battle/actors/models/motion_states.h"
#include "base/game_time.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_model.h"

namespace Event = LevelEventDefine;
using enum MotionState;

const char* MotionDefine::ClipOf(MotionState state) {
    switch (state) {
    case MotionStateAttack: return motionAttack;
    case MotionStateAttackB: return motionAttackB;
    case MotionStateRun: return motionRun;
    case MotionStateDead: return motionDie;
    case MotionStateStand: return motionStand;
    case MotionStateIdle: return motionIdle;
    default: return nullptr;
    }
}

void RaiseMotionState(DynamicCharacter& actor, const ActorMotionStateArgs& args) {
    // The event gets a copy, so the caller's arguments stay as they are.
    ActorMotionStateArgs copy = args;
    actor.RaiseEvent(Event::ELE_ACTOR_MOTION_STATE, copy);
}

// ---- Clips

AnimationMotion::AnimationMotion(Animation& animation) : animation_(&animation) {
    // Each info is allocated on its own, so the pointers that GetClipInfo hands to the states stay
    // valid while the vector grows.
    for (const Animation::State& state : animation.States())
        clips_.push_back(
            std::make_unique<MotionClipInfo>(MotionClipInfo{state.name, state.length, state.speed}));
}

bool AnimationMotion::HasClip(const std::string& clip) const {
    return std::ranges::any_of(clips_, [&](const auto& info) { return info->name == clip; });
}

MotionClipInfo* AnimationMotion::GetClipInfo(const std::string& clip) {
    for (const auto& info : clips_)
        if (info->name == clip) return info.get();
    GameLogging::Error("{1} has no animation clip {0}", clip, animation_ ? animation_->Owner().Name() : "");
    return nullptr;
}

void AnimationMotion::Play(const std::string& clip, float time) {
    if (!animation_ || !HasClip(clip)) return;
    animation_->Play(clip);
    if (time > 0) animation_->SetTime(time);
}

void AnimationMotion::CrossFade(const std::string& clip, float seconds) {
    if (animation_ && HasClip(clip)) animation_->CrossFade(clip, seconds);
}

void AnimationMotion::Stop() {
    if (animation_) animation_->Stop();
}

// ---- States

BaseMotionState::BaseMotionState(const Ref<AnimationMotion>& motion, const char* clip)
    : clip_(motion->GetClipInfo(clip)), motion_(motion) {}

bool BaseMotionState::OnEnter() {
    if (clip_) {
        // Kept so that OnScreenVisibleChange can tell how far the clip would have got while the
        // actor was hidden.
        clip_->startTime = Clocks::Client().Now();
        motion_->Play(clip_->name, 0);
    }
    if (const Ref<DynamicCharacter> actor = Context())
        actor->ScreenVisible.AddListener(listening_.listener(this));
    return true;
}

bool BaseMotionState::OnExit() {
    listening_.Clear();
    return true;
}

void BaseMotionState::OnScreenVisibleChange(bool isVisible, bool wasVisible) {
    if (!isVisible || wasVisible || !clip_) return;
    // Pass counts milliseconds and Play takes seconds: 1500 since entering the state becomes 1.5.
    motion_->Play(clip_->name, float(Clocks::Client().Pass(clip_->startTime)) / 1000);
}

// Only asks for the change, which the machine listening to this actor carries out. A state without
// a clip logs an error but still moves on, so the actor doesn't get stuck in it.
void BaseMotionState::RequestState(MotionState next) {
    const Ref<DynamicCharacter> actor = Context();
    if (!actor) return;
    if (!clip_)
        GameLogging::Error("Actor {0} has no clip for its current state; moving on to the next",
                           actor->InstanceID());
    RaiseMotionState(
        *actor,
        {.action = ActorMotionStateArgs::StateExit, .clipName = clip_ ? clip_->name : "", .nextState = next});
}

bool MotionStateOnce::OnEnter() {
    BaseMotionState::OnEnter();
    const Ref<DynamicCharacter> actor = Context();
    // Without an actor or its Core there is no timer, so the state lasts until an event changes
    // it.
    if (!actor || !actor->Core) return true;
    if (RoleModelBase* const model = actor->RoleModel();
        stayTime_ < 1 && clip_ && model && !model->IsInstanced) {
        // A clip of 1.5 seconds at attack speed 2 stays for 1.5 / 2 * 1000 = 750 milliseconds; a
        // speed of 0 or less counts as 1.
        const float speed = model->GetAttackSpeed(clip_->name);
        stayTime_ = int(clip_->length / (speed > 0 ? speed : 1) * 1000);
    }
    finishTimer_ = actor->Core->Timer().AddTimer(stayTime_, bind<&MotionStateOnce::OnMotionFinish>(this));
    return true;
}

bool MotionStateOnce::OnExit() {
    // If the state is left early, as by a death during an attack, a timer still running would
    // later request the next state and replace the death animation.
    if (const Ref<DynamicCharacter> actor = Context(); actor && actor->Core && finishTimer_)
        actor->Core->Timer().RemoveTimer(finishTimer_);
    finishTimer_ = nullptr;
    return BaseMotionState::OnExit();
}

void MotionStateOnce::OnMotionFinish() {
    // The timer has already fired. It is forgotten before the request, because the request can
    // lead to OnExit, which would try to remove it.
    finishTimer_ = nullptr;
    RequestState(nextStateIndex_);
}

// ---- The machine

void AnimationMotionMachineSoldier::SetContext(DynamicCharacter* actor) {
    const Ref<DynamicCharacter> last = states_->Context();
    if (last.get() == actor) return;
    listening_.Clear();
    const Ref<TState<DynamicCharacter>> current = states_->CurrentState();
    // This has to come before the new context is set: MotionStateOnce finds the timer it must
    // cancel through the old actor.
    if (last && current) current->OnExit();
    states_->SetContext(actor);
    if (!actor) return;
    actor->AddEventListener(Event::ELE_ACTOR_MOTION_STATE,
                            listening_.bind<&AnimationMotionMachineSoldier::OnMotionState>(this));
    // A machine already in stand enters it again directly, which restarts the clip and subscribes
    // to the new actor's visibility.
    if (current && current->Index() == int(MotionStateStand))
        current->OnEnter();
    else
        Change(MotionStateStand);
}

void AnimationMotionMachineSoldier::OnMotionState(const ActorMotionStateArgs& args) {
    // Reports of entered states arrive through the same event and are ignored.
    if (args.action == ActorMotionStateArgs::StateExit) Change(args.nextState);
}

void AnimationMotionMachineSoldier::OnEvent(MotionEvent event) {
    switch (event) {
    case Motion_MOVE:
    // There is no state for being pushed back or stunned, so the first shows the run clip and the
    // second the stand clip.
    case Motion_HITBACKON: return Change(MotionStateRun);
    case Motion_MOVEEND:
    case Motion_ALIVE:
    case Motion_STUNON:
    case Motion_HITBACKOFF: return Change(MotionStateStand);
    case Motion_DEATH: return Change(MotionStateDead);
    case Motion_PAUSE:
        if (animation_) animation_->Stop();
        return;
    case Motion_RESUME:
        if (animation_) animation_->Play();
        // The state from before the pause isn't restored: an actor that was running stands until
        // its next move event.
        return Change(MotionStateStand);
    default: return;
    }
}

void AnimationMotionMachineSoldier::OnTrigger(const std::string& name) {
    // The text may be anywhere in the name, so all attack variants share one state, and other
    // skill names change nothing.
    if (name.find(MotionDefine::motionSK_ATTACK) != name.npos) Change(MotionStateAttack);
}

void AnimationMotionMachineSoldier::Dispose() {
    // The subscription goes first, so no event can request a new state while the current one is
    // being shut down.
    listening_.Clear();
    if (const auto current = states_->CurrentState()) current->OnExit();   // cancels its timers
    states_->Dispose();
}

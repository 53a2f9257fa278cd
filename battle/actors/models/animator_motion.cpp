/*
 * Turns motion events into animator parameters and triggers, and tells the behaviours of animation
 * states when a state begins and ends. Triggers wait in a queue; Update, which must be called
 * regularly, sends one per call and then compares the animator's states with those it saw before.
 * SetContext gives the behaviours their actor. The driver and dragon machines let the base class
 * handle an event first and then add their own reactions.
 */
#include "battle/actors/models/animator_motion.h"

using Define = MotionDefine;

AnimatorMotionMachine::AnimatorMotionMachine(Animator& animator) : animator_(&animator) {
    for (ActorStateMachineBehaviour* const behaviour : animator.Owner().GetAll<ActorStateMachineBehaviour>())
        behaviours_.push_back(behaviour);
    for (BoneControl_ChainSimulate* const chain : animator.Owner().GetAllBelow<BoneControl_ChainSimulate>()) {
        // Chains stay off until OnShow(true).
        chain->SetEnabled(false);
        boneCtrl_.push_back(chain);
    }
}

void AnimatorMotionMachine::SetContext(DynamicCharacter* actor) {
    ForEachBehaviour("", [=](ActorStateMachineBehaviour& behaviour) { behaviour.SetContext(actor); });
    // Unless a transition is running, the next Update then reports the current state as entered,
    // without an exit, so the behaviours start afresh with the new actor.
    oldCurState_.clear();
    oldNextState_.clear();
    if (CurrentAnimator() && actor) AnimatorMgr::Instance().SetMapping(*CurrentAnimator(), *actor);
}

void AnimatorMotionMachine::Dispose() {
    ForEachBehaviour("", [](ActorStateMachineBehaviour& behaviour) { behaviour.SetContext(nullptr); });
}

void AnimatorMotionMachine::OnShow(bool show) {
    ForEachChain([=](BoneControl_ChainSimulate& chain) { chain.SetEnabled(show); });
}

void AnimatorMotionMachine::SetInteger(const std::string& name, int value) {
    // Parameters that this animator lacks are ignored, so the same calls work for different
    // animators.
    if (CurrentAnimator() && CurrentAnimator()->HasParameter(name))
        CurrentAnimator()->SetInteger(name, value);
}

void AnimatorMotionMachine::SetBool(const std::string& name, bool value) {
    if (CurrentAnimator() && CurrentAnimator()->HasParameter(name)) CurrentAnimator()->SetBool(name, value);
}

void AnimatorMotionMachine::SetFloat(const std::string& name, float value) {
    if (CurrentAnimator() && CurrentAnimator()->HasParameter(name)) CurrentAnimator()->SetFloat(name, value);
}

// Sets the trigger at once, bypassing the queue. The previous one is reset, or it could still fire
// later if the animator hasn't used it yet.
void AnimatorMotionMachine::ReplaceTrigger(const std::string& name) {
    if (!CurrentAnimator() || !CurrentAnimator()->HasParameter(name)) return;
    if (!lastTrigger_.empty()) CurrentAnimator()->ResetTrigger(lastTrigger_);
    CurrentAnimator()->SetTrigger(name);
    lastTrigger_ = name;
}

// Death and revival discard all pending animations.
void AnimatorMotionMachine::OnTrigger(const std::string& name) {
    if (!CurrentAnimator() || !CurrentAnimator()->HasParameter(name)) return;
    if (name == Define::motionAlive || name == Define::motionDead) {
        for (const std::string& trigger : CurrentAnimator()->Triggers())
            if (trigger != Define::motionSK_ATTACK_Random && trigger != Define::motionMove)
                CurrentAnimator()->ResetTrigger(trigger);
        triggerQueue_.clear();
        lastTrigger_.clear();
    }
    // Goes out with a later Update: stun on and stun off in the same frame are sent in two
    // successive calls, in that order.
    triggerQueue_.push_back(name);
}

void AnimatorMotionMachine::OnEvent(MotionEvent event) {
    static constexpr std::pair<MotionEvent, const char*> triggers[] = {
        {Motion_ALIVE, Define::motionAlive},
        {Motion_DEATH, Define::motionDead},
        {Motion_STUNON, Define::motionSTATE_STUN_ADD},
        {Motion_STUNOFF, Define::motionSTATE_STUN_DEL},
        {Motion_HITBACKON, Define::motionSTATE_HITBACK_ADD},
        {Motion_HITBACKOFF, Define::motionSTATE_HITBACK_DEL}};
    for (const auto& [known, trigger] : triggers)
        if (known == event) return OnTrigger(trigger);
    Animator* const animator = CurrentAnimator();
    if (!animator) return;
    switch (event) {
    case Motion_MOVE: return SetBool(Define::motionMove, true);
    case Motion_MOVEEND: return SetBool(Define::motionMove, false);
    case Motion_PAUSE:
        // A speed of 1.5 is stored here and replaced by 0; Motion_RESUME puts 1.5 back.
        speed_ = std::exchange(animator->speed, 0.f);
        return ForEachChain([](auto& chain) { chain.LerpParam = 0; });
    case Motion_RESUME:
        if (speed_ > 0) animator->speed = speed_;
        return ForEachChain([](auto& chain) { chain.LerpParam = 1; });
    case Motion_VehicleLink: return ForEachChain([](auto& chain) { chain.Link(); });
    case Motion_VehicleDeLink: return ForEachChain([](auto& chain) { chain.DeLink(); });
    default: return;
    }
}

void AnimatorMotionMachine::Pass(const std::string& from, const std::string& to) {
    // The exit comes before the entry. An empty name means no state and is skipped, as SetContext
    // and Dispose use "" to reach the behaviours without naming a state.
    if (!from.empty())
        ForEachBehaviour(from, [](ActorStateMachineBehaviour& behaviour) { behaviour.OnExit(); });
    if (!to.empty()) ForEachBehaviour(to, [](ActorStateMachineBehaviour& behaviour) { behaviour.OnEnter(); });
}

void AnimatorMotionMachine::Update() {
    Animator* const animator = CurrentAnimator();
    if (!animator || !animator->ActiveAndEnabled()) return;
    if (!triggerQueue_.empty()) {
        // An unused trigger could fire at some later moment, so it is reset; death and revival are
        // left set for the animator to take.
        if (!lastTrigger_.empty() && lastTrigger_ != Define::motionDead &&
            lastTrigger_ != Define::motionAlive)
            animator->ResetTrigger(lastTrigger_);
        lastTrigger_ = triggerQueue_.front();
        triggerQueue_.pop_front();
        animator->SetTrigger(lastTrigger_);
    }
    const std::string &next = animator->NextState(), &current = animator->State();
    if (next == oldNextState_ && current == oldCurState_) return;
    // From Idle to Run, `next` becomes Run and the behaviours are told at once. When the
    // transition ends, `next` is empty but oldNextState_ is still Run, so Run isn't entered twice.
    if (oldNextState_.empty() && !next.empty())   // a transition starts
        Pass(current, next);
    else if (oldNextState_.empty() && next.empty() && !current.empty())
        Pass(oldCurState_, current);
    oldCurState_ = current;
    oldNextState_ = next;
}

void AnimatorMotionMachine_Driver::OnEvent(MotionEvent event) {
    AnimatorMotionMachine::OnEvent(event);
    // Below 0 the layer hasn't been found yet, so it is looked up as soon as an event meets an
    // animator.
    if (driverLayer_ < 0 && CurrentAnimator()) driverLayer_ = CurrentAnimator()->LayerIndex("Drive");
    if (event == Motion_UNMOUNT) SetDriving(false);
    if (event == Motion_MOUNT) SetDriving(true);
}

void AnimatorMotionMachine_Driver::SetDriving(bool driving) {
    if (isDriving_ == driving || driverLayer_ == 0 || !CurrentAnimator()) return;
    CurrentAnimator()->SetLayerWeight(driverLayer_, driving ? 1 : 0);
    isDriving_ = driving;
}

void AnimatorMotionMachine_Dragon::OnEvent(MotionEvent event) {
    AnimatorMotionMachine::OnEvent(event);
    if (!CurrentAnimator()) return;
    if (event == Motion_MOVE) CurrentAnimator()->SetFloat("Speed", 1);
    if (event == Motion_MOVEEND) CurrentAnimator()->SetFloat("Speed", 0);
    if (event != Motion_MOUNT && event != Motion_UNMOUNT) return;
    // Both values undo an earlier Motion_PAUSE, which sets them to 0.
    CurrentAnimator()->speed = 1;
    ForEachChain([](auto& chain) { chain.LerpParam = 1; });
}

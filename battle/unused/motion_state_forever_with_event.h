#pragma once
#include "battle/actors/models/motion_states.h"

// Loops its clip, and now and then requests another state, so that the actor doesn't just stand there.
class MotionStateForeverWithEvent : public MotionStateForever {
public:
    MotionStateForeverWithEvent(const Ref<AnimationMotion>& motion, const char* clip, MotionState next)
        : MotionStateForever(motion, clip), nextStateIndex_(next) {}

    bool OnEnter() override;
    bool OnExit() override;

private:
    void OnSetContextCallback(DynamicCharacter& actor) override;
    void OnRemoveContextCallback(DynamicCharacter& actor) override;
    void ResetFSMState() { isFirst_ = true; }
    void SetCasualTimer();
    void OnMotionFinish() { RequestState(nextStateIndex_); }
    MotionState nextStateIndex_;
    bool isFirst_ = true;   // true until the first idle animation since another state
    Ref<ITimer> casualTimer_;
};

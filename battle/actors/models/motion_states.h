#pragma once
#include "battle/actors/models/motion_machine.h"
#include "engine/animation/animation.h"

// What soldiers, monsters, towers and puppets are in; each plays a clip of the model.

struct MotionClipInfo {
    std::string name;
    float length = 0, speed = 1;
    std::int64_t startTime = 0;   // when its state was entered, by the client's clock
};

// Plays a model's clips.
class AnimationMotion : public Object {
public:
    explicit AnimationMotion(Animation& animation);
    void Play(const std::string& clip, float time);   // from that second on
    void CrossFade(const std::string& clip, float seconds);
    void Stop();
    bool HasClip(const std::string& clip) const;
    MotionClipInfo* GetClipInfo(const std::string& clip);   // null, with a line in the log: there is none

private:
    Weak<Animation> m_Animation_;
    std::vector<std::unique_ptr<MotionClipInfo>> clips_;
};

class BaseMotionState : public BaseActorState, public IScreenVisibleEvent {
public:
    BaseMotionState(const Ref<AnimationMotion>& motion, const char* clip);
    bool OnEnter() override;
    bool OnExit() override;

protected:
    void OnScreenVisibleChange(bool cur, bool last) override;   // it goes on where it would be
    void Ask(MotionState next);                                 // to be followed by that one
    MotionClipInfo* m_MotionClipInfo_ = nullptr;                // null: it shows nothing
    Subscriptions listening_;

private:
    Ref<AnimationMotion> m_Motion_;
};
using MotionStateForever = BaseMotionState;

// Plays its clip once, and is followed by another state.
class MotionStateOnce : public BaseMotionState {
public:
    // stayTime: milliseconds; 0: as long as the clip.
    MotionStateOnce(const Ref<AnimationMotion>& motion, const char* clip, int stayTime, MotionState next)
        : BaseMotionState(motion, clip), stayTime_(stayTime), nextStateIndex_(next) {}
    bool OnEnter() override;
    bool OnExit() override;

private:
    void OnMotionFinish(int);
    int stayTime_;
    MotionState nextStateIndex_;
    Ref<ITimer> finishTimer_;
};

// Now and then it asks for something else to be done, as nobody stands still for ever.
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
    void OnMotionFinish(int) { Ask(nextStateIndex_); }
    MotionState nextStateIndex_;
    bool isFirst_ = true;   // since it did something else
    Ref<ITimer> casualTimer_;
};

// One state for each MotionState that the model knows.
class AnimationMotionMachineSoldier : public IMotionStateMachine {
public:
    explicit AnimationMotionMachineSoldier(Animation* animation) : animation_(animation) {}
    void AddState(MotionState index, const Ref<BaseActorState>& state) {
        states_->AddState(int(index), state);
    }
    Ref<TState<DynamicCharacter>> GetState(MotionState index) const { return states_->GetState(int(index)); }
    Ref<TState<DynamicCharacter>> CurrentState() const { return states_->CurrentState(); }

    void SetContext(DynamicCharacter* actor) override;
    void OnEvent(MotionEvent event) override;
    void OnTrigger(const std::string& name) override;
    void Update() override { states_->OnUpdate(); }
    void Dispose() override;

private:
    void Change(MotionState state) { states_->ChangeState(int(state), true); }
    void OnMotionState(const ActorMotionStateArgs& args);
    const Ref<TFStateMachine<DynamicCharacter>> states_ = make<TFStateMachine<DynamicCharacter>>();
    Weak<Animation> animation_;   // none: the model is moved by textures
    Subscriptions listening_;
};

#pragma once
#include "battle/actors/models/motion_machine.h"
#include "engine/animation/animation.h"

// Animation states of soldiers, monsters, towers and dummies; each plays one clip of the model.

struct MotionClipInfo {
    std::string name;
    float length = 0, speed = 1;
    std::int64_t startTime = 0;   // when the state was entered, by the client's clock
};

class AnimationMotion : public Object {
public:
    explicit AnimationMotion(Animation& animation);
    void Play(const std::string& clip, float time);   // starts at `time`, in seconds
    void CrossFade(const std::string& clip, float seconds);
    void Stop();
    bool HasClip(const std::string& clip) const;
    MotionClipInfo* GetClipInfo(const std::string& clip);   // returns null and logs an error if there is none

private:
    Weak<Animation> animation_;
    std::vector<std::unique_ptr<MotionClipInfo>> clips_;
};

class BaseMotionState : public BaseActorState, public IScreenVisibleEvent {
public:
    BaseMotionState(const Ref<AnimationMotion>& motion, const char* clip);
    bool OnEnter() override;
    bool OnExit() override;

protected:
    void OnScreenVisibleChange(bool isVisible, bool wasVisible) override;   // continues where it would be now
    void RequestState(MotionState next);
    MotionClipInfo* clip_ = nullptr;   // null: shows nothing
    Subscriptions listening_;

private:
    Ref<AnimationMotion> motion_;
};

using MotionStateForever = BaseMotionState;

// Plays its clip once, then requests the next state.
class MotionStateOnce : public BaseMotionState {
public:
    // stayTime in milliseconds; 0: the clip's length.
    MotionStateOnce(const Ref<AnimationMotion>& motion, const char* clip, int stayTime, MotionState next)
        : BaseMotionState(motion, clip), stayTime_(stayTime), nextStateIndex_(next) {}

    bool OnEnter() override;
    bool OnExit() override;

private:
    void OnMotionFinish();
    int stayTime_;
    MotionState nextStateIndex_;
    Ref<ITimer> finishTimer_;
};

// Has one state for each MotionState that the model supports.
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
    Weak<Animation> animation_;   // null: animated by textures
    Subscriptions listening_;
};

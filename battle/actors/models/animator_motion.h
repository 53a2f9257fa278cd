#pragma once
#include "battle/actors/models/state_behaviours.h"
#include "core/models/bone_controllers.h"
#include <deque>

// Moves a model that has an animator: what the actor does are flags and triggers there, which lead it from
// state to state. Triggers wait for one another, one each frame.
class AnimatorMotionMachine : public IMotionStateMachine {
public:
    explicit AnimatorMotionMachine(Animator& animator);
    void SetContext(DynamicCharacter* actor) override;
    void OnEvent(MotionEvent event) override;
    void OnTrigger(const std::string& name) override;
    void SetInteger(const std::string& name, int value) override;
    void SetBool(const std::string& name, bool value) override;
    void SetFloat(const std::string& name, float value) override;
    void Update() override;
    void OnShow(bool show) override;
    void Dispose() override;

protected:
    Animator* Held() const { return m_Animator_ ? m_Animator_.get() : nullptr; }
    void SetAtOnce(const std::string& name);   // in place of the trigger before it
    template <class Do> void EachChain(Do use) const {
        for (const Weak<BoneControl_ChainSimulate>& chain : boneCtrl_)
            if (chain) use(*chain.get());
    }

private:
    template <class Do> void Each(const std::string& state, Do use) const {
        for (const Weak<ActorStateMachineBehaviour>& behaviour : behaviours_)
            if (behaviour && (state.empty() || behaviour.get()->FollowsState(state))) use(*behaviour.get());
    }
    void Pass(const std::string& from, const std::string& to);   // tells the behaviours of both states

    Weak<Animator> m_Animator_;
    std::vector<Weak<ActorStateMachineBehaviour>> behaviours_;
    std::vector<Weak<BoneControl_ChainSimulate>> boneCtrl_;
    std::string oldCurState_, oldNextState_;
    float m_Speed_ = 0;   // before a pause
    std::string lastTrigger_;
    std::deque<std::string> triggerQueue_;
};

// Moves who can drive: he sits meanwhile, by a layer of his animator.
class AnimatorMotionMachine_Driver : public AnimatorMotionMachine {
public:
    using AnimatorMotionMachine::AnimatorMotionMachine;
    void OnEvent(MotionEvent event) override;
    void OnTrigger(const std::string& name) override { SetAtOnce(name); }

private:
    void SetDriving(bool driving);
    int driverLayer_ = -1;
    bool isDriving_ = false;
};
// Moves what is ridden: it has a speed in place of a flag.
class AnimatorMotionMachine_Dragon : public AnimatorMotionMachine {
public:
    using AnimatorMotionMachine::AnimatorMotionMachine;
    void OnEvent(MotionEvent event) override;
    void OnTrigger(const std::string& name) override { SetAtOnce(name); }
    void Update() override {}
};

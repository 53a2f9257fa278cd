#pragma once
#include "battle/actors/models/state_behaviours.h"
#include "core/models/bone_controllers.h"
#include <deque>

// Animates a model that has an animator: the actor's actions set flags and triggers, which switch the
// animator's state. Triggers are queued, one per frame.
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
    Animator* CurrentAnimator() const { return animator_ ? animator_.get() : nullptr; }
    void ReplaceTrigger(const std::string& name);

    template <class Do> void ForEachChain(Do use) const {
        for (const Weak<BoneControl_ChainSimulate>& chain : boneCtrl_)
            if (chain) use(*chain);
    }

private:
    template <class Do> void ForEachBehaviour(const std::string& state, Do use) const {
        for (const Weak<ActorStateMachineBehaviour>& behaviour : behaviours_)
            if (behaviour && (state.empty() || behaviour->FollowsState(state))) use(*behaviour);
    }

    void Pass(const std::string& from, const std::string& to);   // notifies the behaviors of both states

    Weak<Animator> animator_;
    std::vector<Weak<ActorStateMachineBehaviour>> behaviours_;
    std::vector<Weak<BoneControl_ChainSimulate>> boneCtrl_;
    std::string oldCurState_, oldNextState_;
    float speed_ = 0;   // speed before a pause
    std::string lastTrigger_;
    std::deque<std::string> triggerQueue_;
};

// Animates an actor that can ride: while riding, a separate animator layer makes it sit.
class AnimatorMotionMachine_Driver : public AnimatorMotionMachine {
public:
    using AnimatorMotionMachine::AnimatorMotionMachine;
    void OnEvent(MotionEvent event) override;
    void OnTrigger(const std::string& name) override { ReplaceTrigger(name); }

private:
    void SetDriving(bool driving);
    int driverLayer_ = -1;
    bool isDriving_ = false;
};

// Animates a mount: it uses a speed instead of a movement flag.
class AnimatorMotionMachine_Dragon : public AnimatorMotionMachine {
public:
    using AnimatorMotionMachine::AnimatorMotionMachine;
    void OnEvent(MotionEvent event) override;
    void OnTrigger(const std::string& name) override { ReplaceTrigger(name); }
    void Update() override {}
};

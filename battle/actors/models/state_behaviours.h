#pragma once
#include "battle/actors/models/animator_mgr.h"
#include "battle/actors/models/motion_machine.h"
#include "core/models/animation_speed.h"

// Components next to an animator that act while it is in the state `name`.
//
//     + MoveSpeed name=run
class ActorStateMachineBehaviour : public Component, public AnimatorStateListener {
public:
    std::string name;
    bool FollowsState(const std::string& state) const override { return state == name; }

    DynamicCharacter* Context() const { return actor_ ? actor_.get() : nullptr; }

    void SetContext(DynamicCharacter* actor) {
        if (DynamicCharacter* const last = Context()) OnRemoveContext(*last);
        actor_ = actor;
        if (actor) OnSetContext(*actor);
    }

    // Called by the actor's motion machine; the animator itself calls OnStateEnter.
    virtual void OnEnter() {}
    virtual void OnExit() {}

protected:
    virtual void OnSetContext(DynamicCharacter&) {}
    virtual void OnRemoveContext(DynamicCharacter&) {}

private:
    Weak<DynamicCharacter> actor_;
};

// Changes the animator's speed. A paused animator (speed 0) stays paused.
class MotionSpeedStateMachineBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    float Scale = 1, BaseSpeed = 1;

    void OnStateUpdate(Animator& animator) override {
        if (animator.speed != 0) animator.speed = BaseSpeed * Scale;
    }

    void OnStateExit(Animator& animator) override {
        if (animator.speed != 0) animator.speed = 1;
    }

protected:
    void OnSetContext(DynamicCharacter&) override { Scale = BaseSpeed = 1; }
};

class AttackSpeed : public MotionSpeedStateMachineBehaviour, public IDataEvent {
public:
    HAS_FIELDS;
    KeyCurve SpeedRate{{0, 0, 0, 0.8f}, {1, 0.8f, 0.8f, 0.8f}, {2.5f, 2, 0.8f, 0}};
    void OnDataChange(int dataIndex, int value, int lastValue) override;

private:
    void OnSetContext(DynamicCharacter& actor) override;
    void OnRemoveContext(DynamicCharacter& actor) override;
};

class MoveSpeed : public MotionSpeedStateMachineBehaviour, public IDataEvent {
public:
    HAS_FIELDS;
    KeyCurve SpeedRate{{0, 0, 0.0021178627f, 0.0021178627f},
                       {440, 1.15f, 0.0023625686f, 0.0015571347f},
                       {1500, 2, 0.00018599047f, 0.00018599047f}};
    void OnDataChange(int dataIndex, int value, int lastValue) override;

private:
    void OnSetContext(DynamicCharacter& actor) override;
    void OnRemoveContext(DynamicCharacter& actor) override;
};

// Plays an idle animation after the actor has stood still for a while.
class CasualStateMachineBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    std::string triggerName = "CASUAL";
    void OnEnter() override { SetCasualTimer(); }
    void OnExit() override { RemoveTimer(); }

protected:
    void OnSetContext(DynamicCharacter& actor) override;
    void OnRemoveContext(DynamicCharacter& actor) override;
    virtual void OnCasualTime(int);

private:
    void ResetFSMState() { isFirst_ = true; }
    void SetCasualTimer();
    void RemoveTimer();
    bool isFirst_ = true;   // true until the first idle animation since another action
    Ref<ITimer> casualTimer_;
};

void RegisterStateBehaviours();

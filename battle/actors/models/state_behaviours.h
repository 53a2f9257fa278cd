#pragma once
#include "battle/actors/models/animator_mgr.h"
#include "battle/actors/models/motion_machine.h"
#include "core/models/animation_speed.h"

// What an actor does while his animator is in a state: components beside the animator, which name the state.
//
//     + MoveSpeed name=run
class ActorStateMachineBehaviour : public Component, public AnimatorStateListener {
public:
    std::string name;
    bool FollowsState(const std::string& state) const override { return state == name; }

    DynamicCharacter* Context() const { return m_context_ ? m_context_.get() : nullptr; }
    void SetContext(DynamicCharacter* actor) {
        if (DynamicCharacter* const last = Context()) OnRemoveContext(*last);
        m_context_ = actor;
        if (actor) OnSetContext(*actor);
    }
    virtual void OnEnter() {}   // by the actor's motion machine; the animator itself calls OnStateEnter
    virtual void OnExit() {}

protected:
    virtual void OnSetContext(DynamicCharacter&) {}
    virtual void OnRemoveContext(DynamicCharacter&) {}

private:
    Weak<DynamicCharacter> m_context_;
};

// A state of the actor is off meanwhile.
class ActionStateMachineBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    int idState = 0;
    void OnStateEnter(Animator&) override;
    void OnStateExit(Animator&) override;
};

// The animator goes faster or slower. One that is paused, at 0, stays so.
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
    void OnDataChange(int dataIndex, int cur, int last) override;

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
    void OnDataChange(int dataIndex, int cur, int last) override;

private:
    void OnSetContext(DynamicCharacter& actor) override;
    void OnRemoveContext(DynamicCharacter& actor) override;
};

// Who stands for a while does something else for once.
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
    bool isFirst_ = true;   // since the actor did something else
    Ref<ITimer> casualTimer_;
};
// Pets have several such things.
class CasualStateMachineBehaviour_Pet : public CasualStateMachineBehaviour {
public:
    HAS_FIELDS;
    std::string triggerName_random = "SK_CASUAL_Random";

private:
    void OnCasualTime(int) override;
};

// Some materials of the body are brighter.
class ChangeActorAlphaForMatName : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    std::string matName;   // a part of their shaders' names
    void OnEnter() override { Change(1); }
    void OnExit() override { Change(0); }

private:
    void Change(float more);
};
// The actor's own events tell of the state.
class RaiseEventStateBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    MotionState motionState = MotionState::MotionStateNull;
    void OnEnter() override { Tell(ActorMotionStateArgs::StateEnter); }
    void OnExit() override { Tell(ActorMotionStateArgs::StateExit); }

private:
    void Tell(ActorMotionStateArgs::ActorMotionStateAction action);
};
// Who rides on the actor sits elsewhere.
class SwitchSeatStateBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    DummyType bone = Dummy_root;
    Vector3 RelativePosition, RelativeRotation;
    void OnStateEnter(Animator& animator) override;
    void OnStateExit(Animator& animator) override;

private:
    SceneObject* Rider() const;   // null: nobody rides, or he sits nowhere
    struct SavedTransform {
        Weak<SceneObject> SeatBone;
        Vector3 relativePos;
        Quaternion relativeRot;
    } savedTrans_;
};

void RegisterStateBehaviours();

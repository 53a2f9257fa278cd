#pragma once
#include "battle/actors/models/state_behaviours.h"

// Switches off a state of the actor while the animator is in this state.
class ActionStateMachineBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    int idState = 0;
    void OnStateEnter(Animator&) override;
    void OnStateExit(Animator&) override;
};

// Pets have several idle animations.
class CasualStateMachineBehaviour_Pet : public CasualStateMachineBehaviour {
public:
    HAS_FIELDS;
    std::string triggerName_random = "SK_CASUAL_Random";

private:
    void OnCasualTime(int) override;
};

// Makes some materials of the model brighter.
class ChangeActorAlphaForMatName : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    std::string matName;   // part of their shaders' names
    void OnEnter() override { Change(1); }
    void OnExit() override { Change(0); }

private:
    void Change(float more);
};

// Raises events on the actor when the state begins and ends.
class RaiseEventStateBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    MotionState motionState = MotionState::MotionStateNull;
    void OnEnter() override { RaiseStateEvent(ActorMotionStateArgs::StateEnter); }
    void OnExit() override { RaiseStateEvent(ActorMotionStateArgs::StateExit); }

private:
    void RaiseStateEvent(ActorMotionStateArgs::ActorMotionStateAction action);
};

// Moves the actor's rider to another seat.
class SwitchSeatStateBehaviour : public ActorStateMachineBehaviour {
public:
    HAS_FIELDS;
    DummyType bone = Dummy_root;
    Vector3 RelativePosition, RelativeRotation;
    void OnStateEnter(Animator& animator) override;
    void OnStateExit(Animator& animator) override;

private:
    SceneObject* Rider() const;   // null if there is no rider, or no seat

    struct SavedTransform {
        Weak<SceneObject> SeatBone;
        Vector3 relativePos;
        Quaternion relativeRot;
    } savedTrans_;
};

#pragma once
#include "battle/actors/character_controller.h"

// Moves an actor to its position on the battle's map. Its model follows only while it is visible, and turns a
// little later than the actor.
class RTSMoveController : public DynamicCharacterController,
                          public IUpdate,
                          public IStateEvent,
                          public IScreenVisibleEvent {
protected:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnEnable() override;
    void OnUpdate(float elapse) override;

private:
    void OnActorTargetChange(const MoveTargetChangeArgs& args);
    void OnActorMove(const RTSMoveArgs& args);
    void OnActorFace(const RTSMoveArgs& args);
    void OnActorGoal(const RTSMoveArgs& args);
    void OnSetFace(const RTSMoveArgs& args);
    void OnStateChange(int stateIndex, bool isOn, bool wasOn) override;
    void OnScreenVisibleChange(bool isVisible, bool wasVisible) override;
    void OverScreenModeOn() { isOverScreenMode_ = true; }
    void OverScreenModeOff() { isOverScreenMode_ = false; }

    void OnBattleOver() {
        ended_ = true;
        SetEnable(false);
    }

    float HeightAt(const RTSMoveArgs& args) const;
    void TurnTo(float face);

    Weak<DynamicCharacter> target_;   // for a shot: the target that it flies to
    bool isSustained_ = false, isMoveCasting_ = false, isJump_ = false;
    bool ended_ = false;              // the battle is over: nothing moves anymore
    bool isOverScreenMode_ = false;   // the camera looks elsewhere to aim a skill
    Quaternion desiredRot_;
};

// Moves heroes, who also bend the grass.
class HeroRTSMoveController : public RTSMoveController {
public:
    float PlayerSpeed = 0;   // smoothed
    Vector3 PlayerDir;       // direction on the ground

protected:
    void OnEnable() override;
    void OnDisabled() override;
    void OnUpdate(float elapse) override;

private:
    Vector3 lastPos_;
};

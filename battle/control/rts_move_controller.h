#pragma once
#include "battle/actors/character_controller.h"

// Puts an actor where the battle's map says that it is. Its body stands there while somebody can see it, and
// turns a little later than the actor itself.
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
    void OnStateChange(int stateIndex, bool cur, bool last) override;
    void OnScreenVisibleChange(bool cur, bool last) override;
    void OverScreenModeOn() { isOverScreenMode_ = true; }
    void OverScreenModeOff() { isOverScreenMode_ = false; }
    void OnBattleOver() {
        ended_ = true;
        SetEnable(false);
    }

    float HeightAt(const RTSMoveArgs& args) const;
    void TurnTo(float face);

    Weak<DynamicCharacter> target_;   // of a shot: to whom it flies
    bool isSustained_ = false, isMoveCasting_ = false, isJump_ = false;
    bool ended_ = false;              // nobody moves any more
    bool isOverScreenMode_ = false;   // the camera looks elsewhere, for a skill's aim
    Quaternion desiredRot_;
};

// Moves heroes, under whom grass bends.
class HeroRTSMoveController : public RTSMoveController {
public:
    float PlayerSpeed = 0;   // smoothed
    Vector3 PlayerDir;       // on the ground

protected:
    void OnEnable() override;
    void OnDisabled() override;
    void OnUpdate(float elapse) override;

private:
    Vector3 lastPos_;
};

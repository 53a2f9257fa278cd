#pragma once
#include "battle/ports.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/video_camera_control.h"
#include "core/app/universe_parts.h"

// Raises the camera over some time, and lets it down again.
class CameraMoveUpHandler {
public:
    void StartMove(BattleCameraModel& model, float height, float seconds, bool back, bool curPos);
    void OnUpdate(BattleCameraModel& model, float elapse);

private:
    float addHigh_ = 0, time_ = 1, passed_ = 0;
    Vector3 targetVec_;
    bool back_ = false, active_ = false;
};

// Moves the camera each frame: after the hero, to where the player looks, or as a skill wants it.
class BattleCameraBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void SetCameraMode(eCameraMode mode);

private:
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnEnd() override { StopMapEffect(); }

    void OnAllUser();
    void MoveToPosition(const Vector3& position);
    void SetDeadMode(bool dead);
    void OnResetBufferPos();
    void OnCameraAction(const CameraActionArgs& wish);
    void OnVideoAction(bool on);
    bool Orbit() const;   // false: the camera stands as ever
    void OnTarget(const ActorRef& current, const ActorRef& last);
    void OnMoveUp(bool up, bool);
    void OnHighCamera(bool high, bool);
    void OnRange() { model_->UpdateViewRangeFactor(); }
    void OnPlayerTeam(TeamType team, TeamType);
    void UpdateBufferedPos(float elapse);
    void SetRealPosition(const Vector3& point);
    void MoveEars() const;   // of the player, to where he looks
    Vector3 ModifyCameraPosition(Vector3 position);
    static Vector3 SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity, float time,
                              float elapse);

    void StopMapEffect();
    void AdjustFXPosition();

    BattleCameraModel* model_ = nullptr;
    Ref<Object> mapEffect_;   // before the camera
    CameraMoveUpHandler moveUp_;
    VideoCameraControl video_;
    TeamType cacheTeam_ = TeamB;   // for whom the view is turned
    Vector3 velocity_;
};

// Shows on the minimap what the camera sees, while that isn't the player's hero.
class BattleCameraMinimapMgr final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float elapse) override;
};

void RegisterBattleView();

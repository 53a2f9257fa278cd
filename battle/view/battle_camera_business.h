#pragma once
#include "battle/effects/fx_actor.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/video_camera_control.h"
#include "core/app/universe_parts.h"

// Raises the camera over some time, and lowers it again.
class CameraMoveUpHandler {
public:
    void StartMove(BattleCameraModel& model, float height, float seconds, bool isReturning, bool curPos);
    void OnUpdate(BattleCameraModel& model, float elapse);

private:
    float addHigh_ = 0, time_ = 1, passed_ = 0;
    Vector3 targetVec_;
    bool isReturning_ = false, active_ = false;
};

// Moves the camera every frame: follows the hero, goes where the player looks, or does what a skill requests.
class BattleCameraBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = BattleCameraBusiness;

public:
    void SetCameraMode(eCameraMode mode);

private:
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnEnd() override { StopMapEffect(); }

    void OnAllUser();
    void OnMoveTo(const Vector3& position);
    void OnDeadMode(bool dead);
    void OnResetBufferPos();
    void OnCameraAction(const CameraActionArgs& request);
    void OnVideoAction(bool on);
    bool Orbit() const;   // returns false if the camera isn't orbiting
    void OnTarget(const ActorRef& current, const ActorRef& last);
    void OnMoveUp(bool up);
    void OnHighCamera(bool high);
    void OnRange() { model_->UpdateViewRangeFactor(); }
    void OnPlayerTeam(TeamType team);
    void UpdateBufferedPos(float elapse);
    void SetRealPosition(const Vector3& point);
    void MoveAudioListener() const;   // moves the audio listener to where the player looks
    Vector3 ModifyCameraPosition(Vector3 position);
    static Vector3 SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity, float time,
                              float elapse);

    void StopMapEffect();
    void AdjustFXPosition();

    BattleCameraModel* model_ = nullptr;
    Ref<FXActor> mapEffect_;   // the map's effect in front of the camera
    CameraMoveUpHandler moveUp_;
    VideoCameraControl video_;
    TeamType cacheTeam_ = TeamB;   // the team that the camera is currently turned for
    Vector3 velocity_;
};

// Shows the camera's view on the minimap while the camera isn't at the player's hero.
class BattleCameraMinimapMgr final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float elapse) override;
};

#pragma once
#include "battle/actors/character.h"
#include "battle/view/camera_shake.h"
#include "battle/world/terrain.h"

enum class eCameraMode { FixedMode, FreeMode, FollowMode, DeadMode, MoveCameraMode, EndMode, FixedPosMode };

// BATTLE_CAMERA_ACTION: a request to the camera.
struct CameraActionArgs {
    enum CameraAction {
        NONE,
        SET_POSITION,
        MOVE,
        MOVE_UP,
        SET_FROZEN,
        OFFSET_HEIGHT,
        OFFSET_DISTANCE,
        OFFSET_DIRECTION
    } action = NONE;
    float Offset = 0;         // a height, or a change of distance
    bool boolParam = false;   // depends on the action: reversed, back, or frozen
    Vector2 vec2Move;
    Vector3 vec3Move;
    float time = 0;        // seconds
    bool curPos = false;   // starts from the end position of the last rise
};

// The position of the camera: an offset from a target point, usually the player's hero.
class BattleCameraModel {
public:
    TSimpleNotifier<ActorRef> TransTarget;
    TSimpleNotifierEnum<eCameraMode> cameraMode{eCameraMode::FixedMode};
    TSimpleNotifier<bool> isMoveUp, bHighCamera, isFrozen;
    Vector3 cameraMoveUpPos;   // offset while the camera is raised
    Vector3 Offset;            // from the settings, or as requested
    Vector3 targetPosition;    // where the camera is moving to
    int mapEffectID = 0;

    void InitTerrainInfo(const MapData& map);
    const Vector3& BufferedPosition() const { return buffered_; }
    void SetBufferedPosition(const Vector3& point);   // clamps the point to the map's limits
    const Vector3& CameraOffset() const { return offset_; }
    void SetCameraOffset(const Vector3& offset);
    void SetCameraMoveUp(bool up);
    void CameraRotation(bool reversal);
    void ResetBufferPos();
    Vector3 PlaceFor(const Vector3& point) const;   // camera position to look at `point`
    void SetTransformPosition(const Vector3& position) const;
    void SetTransformRotation(const Quaternion& rotation) const;

    bool DeathMode() const { return cameraMode.Value() == eCameraMode::DeadMode; }
    bool IsFreeMode() const { return cameraMode.Value() == eCameraMode::FreeMode; }
    void UpdateViewRangeFactor();
    // True also for positions slightly outside the screen.
    bool IsInViewport(const Vector3& position, float factor) const;
    bool IsMoveWithCamera(const DynamicCharacter& hero) const;

private:
    Vector3 buffered_, offset_;
    Vector2 minTarget_{9, -7.5f}, maxTarget_{127, 142};   // limits of the target point, x and z
    Vector4 bound_;   // limits of the camera: minimum x, maximum x, minimum z, maximum z
    Vector2 viewRange_{1, 1};
    int cameraDir_ = 1;   // -1: turned around
};

class BattleCameraDataMgr : public TDataSingleton<BattleCameraDataMgr> {
public:
    std::unique_ptr<BattleCameraModel> battleCameraModel;   // null if there is no battle
    std::vector<Ref<CameraModifier>> listModifier;
    void AddCameraModifier(const Ref<CameraModifier>& modifier) { listModifier.push_back(modifier); }
    void RemoveCameraModifierItem(const Ref<CameraModifier>& modifier) { std::erase(listModifier, modifier); }

    void SetFixedTarget(const ActorRef& target) {   // the actor to follow; null is ignored
        if (target && battleCameraModel) battleCameraModel->TransTarget.SetValue(target);
    }

    ActorRef GetFixedTarget() const {
        return battleCameraModel ? battleCameraModel->TransTarget.Value() : nullptr;
    }

    // Effects that face the camera. They register every frame, and are called after the camera has moved.
    std::vector<Callback<void()>> listFaceCamFX;
    void AddFaceCamFX(const Callback<void()>& turn) { listFaceCamFX.push_back(turn); }

protected:
    void OnLoad() override { battleCameraModel = std::make_unique<BattleCameraModel>(); }

    void OnUnload() override {
        battleCameraModel = nullptr;
        listModifier.clear();
        listFaceCamFX.clear();
    }
};

// Access to the camera from other folders. Without a battle, queries return defaults; requests are events
// that BattleCameraBusiness handles.
struct BattleCameraHelper {
    static bool DeathMode();
    static bool IsFreeMode();
    static ActorRef TransTarget();
    static Vector3 BufferedPosition();
    static bool IsInViewport(const Vector3& position, float factor);
    static bool IsMoveWithCamera(const DynamicCharacter& hero);
    static Vector2 WorldToScreenPoint(const Vector3& point);   // pixels
    static Vector2 WorldToUIScreenPoint(const Vector3& point);
    // The mouse pointer's position on the ground; empty if it points at the sky.
    static std::optional<Vector3> GroundAtPointer();
    static void SetGrey(bool grey);
    static void ResetMode();

    static void SetPosition(const Vector3& position);
    static void OnMoveCamera(const Vector2& move, bool reversal);
    static void OnMoveUpCamera(float height, float seconds, bool isReturning, bool curPos);
    static void SetFrozen(bool frozen);
    static void SetOffsetHeight(float height, bool negate);
    static void AdjustDistance(float change);
    static void AdjustRotation(const Vector2& change);
};

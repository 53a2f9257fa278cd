#pragma once
#include "engine/render/camera.h"

// What the player sees the battle through: a component of its scene, beside the camera. It looks north, and
// is turned round for who comes from there.
class BattleCamera : public Component {
public:
    HAS_FIELDS;
    // Null: no battle is there.
    static BattleCamera* Instance() { return instance_ ? instance_.get() : nullptr; }

    Vector3 audioOffset;       // from the point that is looked at: where the player's ears are
    float smoothTime = 0.2f;   // seconds to a place that was asked for
    Vector3 cameraHighOffset{0, 13, -9}, cameraLowOffset{0, 11, -7.6f};   // until the map tells its own
    Vector3 shadowLightDir{4, -6, 1};
    bool isBackLight = true;
    Quaternion DefaultRotation;   // without shakes
    Weak<::Camera> hudCamera;     // of what stands over heads

    ::Camera* MainCamera() const { return camera_.get(); }
    void SetEnable(bool enable);   // it and the HUD's see nothing while the battle loads
    void CameraRotation(bool reversal);
    Vector3 GetLightDir() const { return lightDir_; }   // where shadows fall, for a height of 1
    void SetFOV(float degrees);
    Vector3 TransformScreenToWorldDirection(const Vector2& onScreen) const;

    void WhenStarted() override;
    void WhenDestroyed() override;
    void EveryFrame() override;

private:
    static inline Weak<BattleCamera> instance_;
    void BeforeDrawing();
    Weak<::Camera> camera_;
    Vector3 lightDir_;
};

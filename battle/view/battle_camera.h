#pragma once
#include "engine/render/camera.h"

// The camera of a battle, a component of its scene. It faces north; for the team that starts in the north it
// is turned around.
class BattleCamera : public Component {
public:
    HAS_FIELDS;
    // Null if there is no battle.
    static BattleCamera* Instance() { return instance_ ? instance_.get() : nullptr; }

    Vector3 audioOffset;       // position of the listener, relative to the point that the camera looks at
    float smoothTime = 0.2f;   // seconds that the camera takes to reach a requested position
    Vector3 cameraHighOffset{0, 13, -9}, cameraLowOffset{0, 11, -7.6f};   // until the map sets its own
    Vector3 shadowLightDir{4, -6, 1};
    bool isBackLight = true;
    Quaternion DefaultRotation;   // without camera shakes
    Weak<::Camera> hudCamera;     // draws the UI above actors' heads

    ::Camera* MainCamera() const { return camera_.get(); }
    void SetEnable(bool enable);   // false while the battle loads: this camera and hudCamera draw nothing
    void CameraRotation(bool reversal);
    Vector3 GetLightDir() const { return lightDir_; }   // direction of shadows, for a height of 1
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

#pragma once
#include "base/fields.h"
#include "base/object.h"
#include "base/vector.h"

// Changes the battle camera's position and rotation every frame until it is finished.
class CameraModifier : public Object {
public:
    virtual void ModifyCamera(Vector3& position, Quaternion& rotation) = 0;
    virtual bool IsFinished() const = 0;
};

// One oscillation of a camera shake: a movement along one of the camera's axes, or a rotation about it in
// degrees.
struct FFOscillator {
    enum EInitialOscillatorOffset : std::int32_t { EOO_OffsetRandom, EOO_OffsetZero };
    float Amplitude = 0, Frequency = 0;   // Frequency in radians per second
    EInitialOscillatorOffset InitialOffset = EOO_OffsetRandom;
    HAS_FIELDS;
    float GetInitialOffset() const;
    float UpdateOffset(float& phase, float elapse) const;
};

struct FROscillator {
    FFOscillator Pitch, Yaw, Roll;
    HAS_FIELDS;
};

struct FVOscillator {
    FFOscillator X, Y, Z;
    HAS_FIELDS;
};

struct CameraShake {
    float OscillationDuration = 0.25f;   // seconds; negative: endless
    float OscillationBlendInTime = 0.1f, OscillationBlendOutTime = 0.2f;
    FROscillator RotOscillation;
    FVOscillator LocOscillation;
    FFOscillator FOVOscillation;   // ignored: the field of view doesn't change
    HAS_FIELDS;
};

class CameraModifier_CameraShake final : public CameraModifier {
public:
    explicit CameraModifier_CameraShake(const CameraShake& config);
    void ModifyCamera(Vector3& position, Quaternion& rotation) override;
    bool IsFinished() const override { return remaining_ <= 0 && !IsLooping(); }
    bool IsLooping() const { return config_.OscillationDuration < 0; }

private:
    const CameraShake config_;
    float remaining_;
    float in_ = 0;   // seconds since the start
    Vector3 locPhase_, rotPhase_;
};

class ActorModelHelper;
// True if the shake concerns the player: the effect is on the player's hero, or caused by it.
bool CanShake(const ActorModelHelper& model);
void PlayCameraShake(const ActorModelHelper& model, const CameraShake& config);

/*
 * Shakes the camera with sine waves for position and rotation, which fade in and out.
 * PlayCameraShake registers a modifier if the shake concerns the local player, and
 * BattleCameraBusiness then calls ModifyCamera once per update until it is finished. Phases belong
 * to the modifier, so shakes with the same settings run independently.
 */
#include "battle/view/camera_shake.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/models/actor_model_helper.h"
#include "engine/engine.h"
#include <random>

FIELDS(FFOscillator, FIELD(Amplitude), FIELD(Frequency), FIELD(InitialOffset))
FIELDS(FROscillator, FIELD(Pitch), FIELD(Yaw), FIELD(Roll))
FIELDS(FVOscillator, FIELD(X), FIELD(Y), FIELD(Z))
FIELDS(CameraShake, FIELD(OscillationDuration), FIELD(OscillationBlendInTime), FIELD(OscillationBlendOutTime),
       FIELD(RotOscillation), FIELD(LocOscillation), FIELD(FOVOscillation))

float FFOscillator::GetInitialOffset() const {
    static std::minstd_rand random(std::random_device{}());
    // A random start within a full turn keeps the axes from swinging in step.
    return InitialOffset == EOO_OffsetZero ? 0 : std::uniform_real_distribution(0.f, 6.2831855f)(random);
}

float FFOscillator::UpdateOffset(float& phase, float elapse) const {
    if (Amplitude == 0) return 0;
    // Frequency is in radians per second: 31.4 makes about 5 swings per second.
    phase += Frequency * elapse;
    return Amplitude * std::sin(phase);
}

CameraModifier_CameraShake::CameraModifier_CameraShake(const CameraShake& config)
    : config_(config),
      remaining_(config.OscillationDuration),
      locPhase_{config.LocOscillation.X.GetInitialOffset(), config.LocOscillation.Y.GetInitialOffset(),
                config.LocOscillation.Z.GetInitialOffset()},
      rotPhase_{config.RotOscillation.Pitch.GetInitialOffset(), config.RotOscillation.Yaw.GetInitialOffset(),
                config.RotOscillation.Roll.GetInitialOffset()} {}

void CameraModifier_CameraShake::ModifyCamera(Vector3& position, Quaternion& rotation) {
    const float elapse = Engine::Get().DeltaTime();
    // A negative time isn't counted down, so it never reaches the 0 that ends the shake.
    if (remaining_ > 0) remaining_ = std::max(remaining_ - elapse, 0.f);
    in_ += elapse;
    if (remaining_ == 0) return;
    // A blend time of 0 gives full strength at once and avoids the division.
    const auto part = [](float time, float whole) { return whole > 0 && time < whole ? time / whole : 1.f; };
    float weight = part(in_, config_.OscillationBlendInTime);
    // The weaker blend wins. With 1 s in total, 0.1 s in and 0.2 s out, the weight is 0.5 after
    // 0.05 s and 0.25 when 0.05 s remain.
    if (!IsLooping()) weight = std::min(weight, part(remaining_, config_.OscillationBlendOutTime));
    if (weight <= 0) return;
    const auto swing = [=](const FFOscillator& oscillator, float& phase) {
        return oscillator.UpdateOffset(phase, elapse) * weight;
    };
    const auto& [X, Y, Z] = config_.LocOscillation;
    const auto& [Pitch, Yaw, Roll] = config_.RotOscillation;
    const float x = swing(X, locPhase_.x), y = swing(Y, locPhase_.y), z = swing(Z, locPhase_.z);
    const float pitch = swing(Pitch, rotPhase_.x), yaw = swing(Yaw, rotPhase_.y),
                roll = swing(Roll, rotPhase_.z);
    // Uses the rotation before this shake changes it, so the shift follows the axes of the
    // incoming view.
    position += rotation * Vector3{x, y, z};
    rotation = rotation * Quaternion::Euler({pitch, yaw, roll});
}

bool CanShake(const ActorModelHelper& model) {
    const ActorRef& player = BattleDataManager::Instance().ActivePlayer.Value();
    if (!player) return false;
    const auto* const body = dynamic_cast<const DynamicCharacter*>(model.Context());
    // Also accepts actors whose parent is the player, and models that the player started, even if
    // their context isn't a character.
    return body == player.get() || (body && body->ParentID == player->InstanceID()) ||
           model.StartID == player->InstanceID();
}

void PlayCameraShake(const ActorModelHelper& model, const CameraShake& config) {
    // Every call adds another modifier, so overlapping shakes add up.
    if (BattleCamera::Instance() && CanShake(model))
        BattleCameraDataMgr::Instance().AddCameraModifier(make<CameraModifier_CameraShake>(config));
}

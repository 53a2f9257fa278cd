/*
 * Small behaviours that turn scene objects, hold them to a rotation or a bone, jitter them or
 * delay their appearance. They act on Owner() or a linked object; the offset index of
 * RandomInCircle is the one state that instances share. Code that depends on the pose of other
 * objects runs in EveryFrameLate, so that it sees where the frame has moved them.
 */
#include "core/unused/object_scripts.h"
#include "base/fields.h"
#include "engine/engine.h"

FIELDS(RotateAnimation, FIELD(mySpeeds))
FIELDS(AttachBone, FIELD(IdentityBone))
FIELDS(IcedBoneConfig::IcedBoneScale, FIELD(boneName), FIELD(boneScale))
FIELDS(IcedBoneConfig, FIELD(IcedBoneScaleList), FIELD(IcedBoneConfigs))
FIELDS(BodyRotate, FIELD(Body), FIELD(eulerAngles))
FIELDS(RandomInCircle, FIELD_AS("relatedRenderer", relatedRenderer_), FIELD_AS("Duration", duration_),
       FIELD_AS("initAlpha", initAlpha_))
FIELDS(Delay, FIELD_AS("delayTime", delayTime_))

namespace {
float Elapse() { return Engine::Get().DeltaTime(); }

Quaternion WorldRotation(const SceneObject& bone) { return bone.ToWorld().Rotation(); }

// World rotation is the parent's times the local one, so the parent's inverse goes on the left.
// Under a parent turned 30 degrees about y, a target of 90 about y gives a local 60.
void SetWorldRotation(SceneObject& bone, const Quaternion& rotation) {
    const SceneObject* const parent = bone.Parent();
    bone.SetRotation((parent ? WorldRotation(*parent) : Quaternion()).Inverse() * rotation);
}
}   // namespace

void RotateAnimation::EveryFrame() {
    Owner().SetRotation(Owner().Rotation() * Quaternion::Euler(mySpeeds * Elapse()));
}

void IgnoreRotation::EveryFrameLate() {
    if (const SceneObject* const parent = Owner().Parent())
        Owner().SetRotation(parent->ToWorld().Rotation().Inverse());
}

void AttachBone::EveryFrameLate() {
    if (!IdentityBone) return;
    const SceneObject* const parent = Owner().Parent();
    const Quaternion parentRotation = parent ? parent->ToWorld().Rotation() : Quaternion();
    Owner().SetWorldPosition(IdentityBone->WorldPosition());
    Owner().SetRotation(parentRotation.Inverse() * IdentityBone->ToWorld().Rotation());
}

void BodyRotate::EveryFrameLate() {
    if (Body) SetWorldRotation(*Body, Quaternion::Euler(eulerAngles));
}

void RandomInCircle::EveryFrame() {
    static constexpr int RandomPos[] = {41, 1, 45, 33, 16, 88, 44, 71, 59, 20, 89, 0,  50, 10, 92,
                                        53, 5, 90, 7,  36, 31, 15, 51, 99, 49, 29, 82, 26, 78, 56};
    const MeshRenderer* renderer = relatedRenderer_.get();
    if (!relatedRenderer_) return;
    if (!renderer->Enabled()) {
        timer_ = 0;
        return Owner().SetPosition({0, 0, 0});
    }
    if (timer_ == 0) {
        // Entries from 0 to 99 become offsets from -1 to 0.98 along x: 41 gives 41 * 0.02 - 1 =
        // -0.18.
        targetPos_ = {float(RandomPos[index]) * 0.02f - 1, 0, 0};
        index = (index + 1) % std::size(RandomPos);
    }
    if (timer_ >= duration_) return Owner().SetPosition(targetPos_);
    // Each step starts from the current position, not from the origin, so the steps compound and
    // most of the way is covered early.
    Owner().SetPosition(Lerp(Owner().Position(), targetPos_, std::min(1.f, timer_ / duration_ + initAlpha_)));
    timer_ += Engine::Get().DeltaTime();
}

void Delay::WhenStarted() {
    Owner().SetActive(false);
    // The engine runs the wait, because this object is inactive until DelayFunc.
    Engine::Get().Routines().Delay<&Delay::DelayFunc>(*this, delayTime_);
}

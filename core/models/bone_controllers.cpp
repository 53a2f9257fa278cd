/*
 * Changes bone rotations on top of the pose that the clips give: other bones are carried along
 * rigidly, a chain trails behind its first bone, or a single bone turns toward a wanted direction.
 * The pose at the start is captured once and serves as the reference. The calculations are done in
 * world space and converted to local rotations on writing. The chain is worked through from its
 * first bone to its tip, because each bone builds on the parent that was just turned.
 */
#include "core/models/bone_controllers.h"
#include "base/fields.h"
#include "engine/engine.h"

FIELDS(BoneControl_Link, FIELD(LinkedBones), FIELD(LinkActive), FIELD(LinkRotation))
FIELDS(BoneControl_ChainSimulate, FIELD(transBone), FIELD(Forward_Axis), FIELD(Up_Axis), FIELD(LerpParam),
       FIELD(springValue), FIELD(springMultiplier), FIELD(delay))
FIELDS(BoneControl_Rotate, FIELD(transBone), FIELD(rotateSpeed), FIELD(rotMode))

namespace {
Quaternion WorldRotation(const SceneObject& bone) { return bone.ToWorld().Rotation(); }

void SetWorldRotation(SceneObject& bone, const Quaternion& rotation) {
    const SceneObject* const parent = bone.Parent();
    // A world rotation is the parent's times the local one, so the parent's inverse goes in front.
    bone.SetRotation((parent ? WorldRotation(*parent) : Quaternion()).Inverse() * rotation);
}

// The shortest rotation from one direction to the other.
Quaternion RotationBetween(const Vector3& from, const Vector3& to) {
    // Both directions must have length 1, or this isn't the cosine that the limits below expect.
    const float cosine = Dot(from, to);
    if (cosine > 0.99999f) return {};
    if (cosine < -0.99999f) {
        // Opposite directions have no single shortest turn, so any axis across them will do. The
        // helper vector changes when "from" lies near x, where the cross product would be almost
        // zero.
        const Vector3 across = Cross(from, std::abs(from.x) < 0.9f ? Vector3{1, 0, 0} : Vector3{0, 1, 0});
        return Quaternion::AngleAxis(180, across.Normalized());
    }
    const Vector3 axis = Cross(from, to);
    // The axis has the length sin(a) and w is 1 + cos(a); normalized, they become sin(a/2) and
    // cos(a/2), as a quaternion needs. For 90 degrees, 1 and 1 become 0.707 each.
    const Quaternion turn{axis.x, axis.y, axis.z, 1 + cosine};
    const float length = std::sqrt(turn.x * turn.x + turn.y * turn.y + turn.z * turn.z + turn.w * turn.w);
    return {turn.x / length, turn.y / length, turn.z / length, turn.w / length};
}

float DegreesBetween(const Quaternion& a, const Quaternion& b) {
    // A quaternion and its negative are the same rotation, hence the absolute value. Rounding
    // could exceed 1, for which acos gives NaN.
    const float cosine = std::min(std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w), 1.f);
    return ToDegrees(2 * std::acos(cosine));
}
}   // namespace

void BoneControllerBase::Init() {
    if (!transBone) transBone = &Owner();
}

void BoneControl_Link::WhenStarted() {
    const Quaternion toOwn = WorldRotation(Owner()).Inverse();
    // A missing bone gets an empty entry too, so that both lists keep the same indexes.
    for (const Weak<SceneObject>& bone : LinkedBones)
        deltas_.push_back(bone ? Delta{toOwn * (bone->WorldPosition() - Owner().WorldPosition()),
                                       toOwn * WorldRotation(*bone)}
                               : Delta());
}

void BoneControl_Link::DoTransform(const Vector3& position, const Quaternion& rotation) {
    if (!LinkActive) return;
    for (std::size_t i = 0; i < deltas_.size() && i < LinkedBones.size(); ++i) {
        if (!LinkedBones[i]) continue;
        SceneObject& bone = *LinkedBones[i];
        if (LinkRotation) SetWorldRotation(bone, rotation * deltas_[i].rotation);
        bone.SetWorldPosition(rotation * deltas_[i].position + position);
    }
}

Vector3 BoneControl_ChainSimulate::AxisVector(Axis axis) {
    return axis == AXIS_X ? Vector3{1, 0, 0} : axis == AXIS_Y ? Vector3{0, 1, 0} : Vector3{0, 0, 1};
}

void BoneControl_ChainSimulate::Init() {
    BoneControllerBase::Init();
    nodes.clear();
    // The first bone gets no link, because EveryFrameLate only turns the bones after it. Both
    // saved local rotations start as the present one, so the first frame begins at rest.
    for (SceneObject* bone = transBone.get(); bone; bone = bone->ChildCount() ? &bone->Child(0) : nullptr)
        nodes.push_back({bone, bone->WorldPosition(), WorldRotation(*bone),
                         nodes.empty() ? nullptr : bone->Get<BoneControl_Link>(), bone->Rotation(),
                         bone->Rotation()});
}

void BoneControl_ChainSimulate::SetLinks(bool active) {
    for (const Node& node : nodes)
        if (node.LinkControl) node.LinkControl->LinkActive = active;
}

float BoneControl_ChainSimulate::GetMultiplier(int index) const {
    const float steps = float(nodes.size()) - 1;
    // With five bones and a springValue of 0.7, this falls from 1 at index 0 to 0.7 at index 4. A
    // single bone would mean a division by zero and gets 1.
    return steps > 0 ? springValue + (1 - springValue) * (steps - float(index)) / steps : 1;
}

float BoneControl_ChainSimulate::GetEuler(float value, float part) {
    // For example, 350 with a part of 0.5 counts as -10, becomes -5 and is returned as 355.
    return std::fmod((value > 180 ? value - 360 : value) * part + 360, 360.f);
}

void BoneControl_ChainSimulate::EveryFrameLate() {
    Ready();
    if (nodes.empty() || !nodes[0].transNode) return;
    nodes[0].Pos = nodes[0].transNode->WorldPosition();
    nodes[0].Rot = WorldRotation(*nodes[0].transNode);
    if (nodes.size() < 2) return;
    // The share of the remaining turn that is made in this frame. At 1/60 s the default values
    // give 0.55; at the tip of a chain of five bones, 0.7 of that is left, about 0.385.
    const float follow = Engine::Get().DeltaTime() * LerpParam * springMultiplier;
    const float slower = (1 - springValue) / float(nodes.size() - 1);
    for (std::size_t j = 1; j < nodes.size(); ++j) {
        Node& node = nodes[j];
        if (!node.transNode) return;
        SceneObject& bone = *node.transNode;
        // Without a clip that moves the bone, it still has last frame's result, and adding the
        // effect again would make it pile up. Any other rotation comes from outside and becomes
        // the new rest pose.
        if (bone.Rotation() == node.written)
            bone.SetRotation(node.rest);   // no clip has moved it
        else
            node.rest = bone.Rotation();
        node.Pos = bone.WorldPosition();
        node.Rot = Slerp(node.Rot, WorldRotation(bone), std::min(1.f, follow * (1 - slower * float(j))));
        if (j + 1 < nodes.size() && nodes[j + 1].transNode) {
            // It turns partly toward the next bone's previous position.
            const Quaternion delta = WorldRotation(bone).Inverse() * node.Rot;
            // Where the next bone would be if this one already had node.Rot: the bone's present
            // rotation cancels out.
            const Vector3 next = bone.ToWorld().Point(delta * nodes[j + 1].transNode->Position());
            // The next node's Pos is still last frame's, as the loop reaches that node later. This
            // lag makes the chain trail behind.
            const Vector3 from = (node.Pos - next).Normalized(),
                          to = (node.Pos - nodes[j + 1].Pos).Normalized();
            if (from != Vector3() && to != Vector3())
                node.Rot = Slerp(node.Rot, RotationBetween(from, to) * node.Rot, delay);
        }
        SetWorldRotation(bone, node.Rot);
        // Read back from the bone, so that next frame's comparison is with exactly what it stores.
        node.written = bone.Rotation();
        if (node.LinkControl) node.LinkControl->DoTransform(bone.WorldPosition(), WorldRotation(bone));
    }
}

void BoneControl_Rotate::Init() {
    BoneControllerBase::Init();
    // The bone's axes may differ from the model's. With this offset, callers can give the
    // direction for the model as a whole.
    cacheRot_ = WorldRotation(Owner()).Inverse() * WorldRotation(*transBone);
}

void BoneControl_Rotate::SetDesiredRot(Quaternion rotation) {
    Ready();
    if (rotMode == ROTATE_VERTICAL) {
        // Flattening the forward direction drops pitch and roll, so only the turn about the
        // vertical axis remains.
        const Vector3 forward = rotation * Vector3{0, 0, 1};
        rotation = Quaternion::LookRotation({forward.x, 0, forward.z});
    }
    newRot_ = rotation * cacheRot_;
    dirty_ = true;
}

// The owner's rotation as the goal means the rest pose, which the bone then approaches at
// rotateSpeed.
void BoneControl_Rotate::SmoothReset() { SetDesiredRot(WorldRotation(Owner())); }

void BoneControl_Rotate::Reset() {
    Ready();
    if (transBone) SetWorldRotation(*transBone, WorldRotation(Owner()) * cacheRot_);
    dirty_ = false;
}

void BoneControl_Rotate::EveryFrameLate() {
    if (!dirty_ || !transBone) return;
    const Quaternion now = WorldRotation(*transBone);
    const float degrees = DegreesBetween(now, newRot_), step = rotateSpeed * Engine::Get().DeltaTime();
    // Ends the turn, and also keeps the division below away from zero.
    if (degrees < 0.05f) {
        dirty_ = false;
        return;
    }
    // At 180 degrees per second and 1/60 s the step is 3 degrees: with 60 left, the bone goes 0.05
    // of the way; with 2 left, the limit of 1 makes it arrive without overshooting.
    SetWorldRotation(*transBone, Slerp(now, newRot_, std::min(step / degrees, 1.f)));
}

/*
 * Hangs a ring prefab on the actor's foot dummy and later finds it there by name, so Show and
 * Close must agree on that name.
 */
#include "battle/actors/range_ring.h"
#include "battle/actors/models/role_model.h"

static SceneObject* Foot(const DynamicCharacter& actor) {
    const RoleModelBase* const model = actor.RoleModel();
    return model && model->Dummys() ? &model->Dummys()->GetDummyTransform(Dummy_foot_0) : nullptr;
}

SceneObject* RangeRing::Show(DynamicCharacter& actor, float range, CoreUtil& core) {
    SceneObject* const foot = Foot(actor);
    if (!foot) return nullptr;
    const auto ring =
        core.Resource().GetRes<SceneObject>("Assets/EditorResources/Prefabs/Debug/ShowRange.prefab");
    if (!ring) return nullptr;
    ring->SetName("showRange");
    ring->SetParent(foot, false);
    ring->SetPosition({});
    const Vector3 scale = foot->ToWorld().Scale();
    // Cancels the foot's own scale: with range 3 and a foot scale of 2, the local scale is 3 and
    // the world scale 6, twice the range.
    ring->SetScale({2 * range / scale.x, 2 * range / scale.y, 2 * range / scale.z});
    return ring.get();
}

void RangeRing::Close(const DynamicCharacter& actor) {
    SceneObject* const foot = Foot(actor);
    if (SceneObject* const shown = foot ? foot->Find("showRange") : nullptr) shown->Destroy();
}

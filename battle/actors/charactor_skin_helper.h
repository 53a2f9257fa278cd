#pragma once
#include "battle/actors/charactor.h"

// Other bodies for an actor: one that he is changed into for a while, or a mount below his own.
struct CharactorSkinHelper {
    static bool ChangeModel(DynamicCharactor& actor, int modelID);   // false: there is no such model
    static bool Polymorph(DynamicCharactor& actor, const Ref<RoleModelBase>& model);
    static void ResetModel(DynamicCharactor& actor);
    static void TriggerResetMotion(DynamicCharactor& actor);
    static void Mount(DynamicCharactor& actor, int modelID, DummyType bone, const Vector3& relativePos,
                      const Quaternion& relativeRot);
    static void UnMount(DynamicCharactor& actor, int modelID);
};

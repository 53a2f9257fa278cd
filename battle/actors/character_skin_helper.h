#pragma once
#include "battle/actors/character.h"

// Other bodies for an actor: one that he is changed into for a while, or a mount below his own.
struct CharacterSkinHelper {
    static bool ChangeModel(DynamicCharacter& actor, int modelID);   // false: there is no such model
    static bool Polymorph(DynamicCharacter& actor, const Ref<RoleModelBase>& model);
    static void ResetModel(DynamicCharacter& actor);
    static void TriggerResetMotion(DynamicCharacter& actor);
    static void Mount(DynamicCharacter& actor, int modelID, DummyType bone, const Vector3& relativePos,
                      const Quaternion& relativeRot);
    static void UnMount(DynamicCharacter& actor, int modelID);
};

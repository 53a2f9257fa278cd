#pragma once
#include "battle/actors/character.h"

// Changes an actor's model: transforms it for a while, or puts a mount below it.
struct CharacterSkinHelper {
    static bool ChangeModel(DynamicCharacter& actor, int modelID);   // false if the model doesn't exist
    static bool Polymorph(DynamicCharacter& actor, const Ref<RoleModelBase>& model);
    static void ResetModel(DynamicCharacter& actor);
    static void TriggerResetMotion(DynamicCharacter& actor);
    static void Mount(DynamicCharacter& actor, int modelID, DummyType bone, const Vector3& relativePos,
                      const Quaternion& relativeRot);
    static void UnMount(DynamicCharacter& actor, int modelID);
};

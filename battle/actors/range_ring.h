#pragma once
#include "battle/actors/character.h"

// Shows a range as a ring on the ground around an actor.
struct RangeRing {
    // Null if the actor has no model.
    static SceneObject* Show(DynamicCharacter& actor, float range, CoreUtil& core);
    static void Close(const DynamicCharacter& actor);
};

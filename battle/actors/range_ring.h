#pragma once
#include "battle/actors/character.h"

// A ring on the ground below an actor, to see how far something reaches.
struct RangeRing {
    static SceneObject* Show(DynamicCharacter& actor, float range, CoreUtil& core);   // null: it has no body
    static void Close(const DynamicCharacter& actor);
};

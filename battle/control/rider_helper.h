#pragma once
#include "battle/actors/character.h"

// Riders are several actors, which take over from one another.
struct DynamicCharacterRiderExtension {
    static void CopyValueTo(DynamicCharacter& actor, DynamicCharacter& other);
    static void CopyItemSkillTypeValue(DynamicCharacter& actor,
                                       const DynamicCharacter& other);   // into the first
    static int GetHeroRelateID(const DynamicCharacter& actor);   // under which role his things are kept
};

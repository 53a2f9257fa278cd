#pragma once
#include "battle/actors/character.h"

// Copies state between the actors of a rider, which replace each other.
struct DynamicCharacterRiderExtension {
    static void CopyValueTo(DynamicCharacter& actor, DynamicCharacter& other);
    // Copies to the first actor.
    static void CopyItemSkillTypeValue(DynamicCharacter& actor, const DynamicCharacter& other);
    // The role id under which the hero's data is stored.
    static int GetHeroRelateID(const DynamicCharacter& actor);
};

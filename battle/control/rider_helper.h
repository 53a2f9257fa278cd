#pragma once
#include "battle/actors/charactor.h"

// Riders are several actors, which take over from one another.
struct DynamicCharactorRiderExtension {
    static void CopyValueTo(DynamicCharactor& actor, DynamicCharactor& other);
    static void CopyItemSkillTypeValue(DynamicCharactor& actor,
                                       const DynamicCharactor& other);   // into the first
    static int GetHeroRelateID(const DynamicCharactor& actor);   // under which role his things are kept
};

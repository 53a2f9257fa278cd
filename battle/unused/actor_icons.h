#pragma once
#include "battle/actors/character_director.h"
#include "core/assets/sprite_atlas.h"

// Adds the battle's icons to an atlas while the battle loads; see SpLinkHelper.
struct ActorIcons {
    static void ParseLinkPlayerSkill(const DynamicCharacter& hero, ISpriteAtlas& atlas);
    static void ParseLinkAllActorHead(const DynamicCharacterDirector& actors, ISpriteAtlas& atlas);
};

#pragma once
#include "battle/actors/character_director.h"
#include "core/assets/sprite_atlas.h"

// The pictures of a battle that go into an atlas while it loads, see SpLinkHelper.
struct ActorIcons {
    static void ParseLinkPlayerSkill(const DynamicCharacter& hero, ISpriteAtlas& atlas);
    static void ParseLinkAllActorHead(const DynamicCharacterDirector& actors, ISpriteAtlas& atlas);
};

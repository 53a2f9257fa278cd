#pragma once
#include "core/assets/sprite_atlas.h"

class SceneObject;

// Lets controls show sprites from an atlas that is created while a battle loads, so that a whole screen can
// be drawn in one call. Call ParseLink before the atlas is applied, and ApplyLink after it.
struct SpLinkHelper {
    // Adds the sprites of all images and buttons in the panel, except those below an object with
    // "IgnoreBatch" in its name.
    static void ParseLink(const SceneObject& panel, ISpriteAtlas& atlas);
    static void ApplyLink(SceneObject& panel, const ISpriteAtlas& atlas);

    // Adds icons by their paths, ignoring empty ones.
    static void ParseLink(const std::vector<std::string>& icons, ISpriteAtlas& atlas);
    // Replaces a sprite that was added as an object with the packed one. Returns false if it isn't packed.
    static bool Link(const ISpriteAtlas& atlas, Ref<Sprite>& sprite);
};

#pragma once
#include "core/assets/sprite_atlas.h"

class SceneObject;

// Lets controls show their sprites from an atlas that was made while a battle loaded, so that a whole screen
// is drawn in one go: ParseLink before the atlas is applied, ApplyLink after it.
struct SpLinkHelper {
    // Adds the sprites of the images and buttons below, but not those below an object with "IgnoreBatch" in
    // its name.
    static void ParseLink(const SceneObject& panel, ISpriteAtlas& atlas);
    static void ApplyLink(SceneObject& panel, const ISpriteAtlas& atlas);

    // Adds icons by their paths; empty ones are left out.
    static void ParseLink(const std::vector<std::string>& icons, ISpriteAtlas& atlas);
    // Puts the packed sprite in place of one that was added as an object. False: it isn't packed.
    static bool Link(const ISpriteAtlas& atlas, Ref<Sprite>& sprite);
};

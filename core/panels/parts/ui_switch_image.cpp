/*
 * Finds a picture by its name in two parallel lists, and names the fields that a layout can set.
 */
#include "core/panels/parts/ui_switch_image.h"

Ref<Sprite> SpriteDictionary::operator[](std::string_view key) const {
    // Stops at the shorter list, so a key without a picture gives null.
    for (std::size_t i = 0; i < std::min(keys.size(), sprites.size()); ++i)
        if (keys[i] == key) return sprites[i];
    return nullptr;
}

namespace GameUI {
FIELDS_ON(UISwitchImage, UIInteractableComponent, FIELD_AS("image", uiimage_),
          FIELD_AS("keys", sprites_.keys), FIELD_AS("sprites", sprites_.sprites))
}   // namespace GameUI

#include "core/panels/parts/ui_switch_image.h"

Ref<Sprite> SpriteDictionary::operator[](std::string_view key) const {
    for (std::size_t i = 0; i < std::min(keys.size(), sprites.size()); ++i)
        if (keys[i] == key) return sprites[i];
    return nullptr;
}

FIELDS(SpriteAndPanel, FIELD(spr), FIELD(panel))
FIELDS(SpriteGroup, FIELD(lstSprite))
FIELDS(TextureGroup, FIELD(lstTextures))

void SpriteGroup::Add(const Ref<Sprite>& sprite, const Ref<SceneObject>& panel) {
    lstSprite.push_back(make<SpriteAndPanel>());
    lstSprite.back()->spr = sprite;
    lstSprite.back()->panel = panel;
}

namespace GameUI {
FIELDS_ON(UISwitchImage, UIInteractableComponent, FIELD_AS("image", uiimage_),
          FIELD_AS("keys", sprites_.keys), FIELD_AS("sprites", sprites_.sprites))
}   // namespace GameUI

/*
 * Registers the fields of the picture groups and lets code append a sprite together with its
 * panel.
 */
#include "core/unused/sprite_groups.h"

FIELDS(SpriteAndPanel, FIELD(spr), FIELD(panel))
FIELDS(SpriteGroup, FIELD(lstSprite))
FIELDS(TextureGroup, FIELD(lstTextures))

void SpriteGroup::Add(const Ref<Sprite>& sprite, const Ref<SceneObject>& panel) {
    lstSprite.push_back(make<SpriteAndPanel>());
    lstSprite.back()->spr = sprite;
    lstSprite.back()->panel = panel;
}

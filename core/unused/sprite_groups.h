#pragma once
#include "engine/component.h"
#include "engine/render/texture.h"
#include "engine/scene_object.h"

// Not used yet: layouts list their pictures in a UISpriteSet (core/assets/ui_asset_set.h).
// Pictures that a template contains, each for one of its objects:
//
//     Node Faces
//         + SpriteGroup lstSprite=Win,Lose
//         Node Win
//             + SpriteAndPanel spr=ui/win panel=WinPanel
class SpriteAndPanel : public Component {
public:
    HAS_FIELDS;
    Ref<Sprite> spr;
    Ref<SceneObject> panel;
};

class SpriteGroup : public Component {
public:
    HAS_FIELDS;
    std::vector<Ref<SpriteAndPanel>> lstSprite;
    void Add(const Ref<Sprite>& sprite, const Ref<SceneObject>& panel);
};

// The same for plain textures: + TextureGroup lstTextures=ui/sky,ui/sea
class TextureGroup : public Component {
public:
    HAS_FIELDS;
    std::vector<Ref<Texture>> lstTextures;
};

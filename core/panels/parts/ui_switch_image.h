#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "engine/component.h"

// Pictures by name, as listed in a layout.
struct SpriteDictionary {
    std::vector<std::string> keys;
    std::vector<Ref<Sprite>> sprites;   // in the order of the keys

    Ref<Sprite> operator[](std::string_view key) const;   // the first with that name; null if there is none
};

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

namespace GameUI {
// Shows one of several pictures, depending on a state:
//
//     UISwitchImage Result image=Icon keys=win,lose sprites=ui/win,ui/lose
//         UIImage Icon
class UISwitchImage : public UIInteractableComponent {
public:
    HAS_FIELDS;
    UIImage* image() const { return uiimage_.get(); }

    void SetImage(std::string_view key) {
        if (uiimage_) image()->SetSprite(sprites_[key]);
    }

private:
    Weak<UIImage> uiimage_;
    SpriteDictionary sprites_;
};
}   // namespace GameUI

#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "engine/component.h"

// Pictures by the names that a layout gives them.
struct SpriteDictionary {
    std::vector<std::string> keys;
    std::vector<Ref<Sprite>> sprites;   // beside their keys

    Ref<Sprite> operator[](std::string_view key) const;   // the first of that name; none when there is none
};

// Pictures that a template keeps, each for one of its objects:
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
// The same for pictures as they are: + TextureGroup lstTextures=ui/sky,ui/sea
class TextureGroup : public Component {
public:
    HAS_FIELDS;
    std::vector<Ref<Texture>> lstTextures;
};

namespace GameUI {
// Shows a state by one of several pictures:
//
//     UISwitchImage Result image=Icon keys=win,lose sprites=ui/win,ui/lose
//         UIImage Icon
class UISwitchImage : public UIInteractableComponent {
public:
    HAS_FIELDS;
    UIImage* image() const { return uiimage_.get(); }
    void SetImage(std::string_view key) {
        if (uiimage_) image()->SetSprite(dicSprite_[key]);
    }

private:
    Weak<UIImage> uiimage_;
    SpriteDictionary dicSprite_;
};
}   // namespace GameUI

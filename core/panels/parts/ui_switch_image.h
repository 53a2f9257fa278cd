#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"

// Pictures by the names that a layout gives them.
struct SpriteDictionary {
    std::vector<std::string> keys;
    std::vector<Ref<Sprite>> sprites;   // beside their keys

    Ref<Sprite> operator[](std::string_view key) const;   // the first of that name; none when there is none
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

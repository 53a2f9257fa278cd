#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"

// Pictures by name, as listed in a layout.
struct SpriteDictionary {
    std::vector<std::string> keys;
    std::vector<Ref<Sprite>> sprites;   // in the order of the keys

    Ref<Sprite> operator[](std::string_view key) const;   // the first with that name; null if there is none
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

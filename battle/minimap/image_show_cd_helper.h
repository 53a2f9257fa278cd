#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_button.h"

namespace GameUI {
// Argument of BATTLE_IMAGEEX_FILLAMOUNT: starts a cooldown on all images of that kind.
struct ImageExArgs {
    enum class ImageEvent : int { None, TalkCD };
    float timer = 0;   // seconds
    ImageEvent eventType = ImageEvent::None;
};

std::span<const EnumText> EnumTexts(ImageExArgs::ImageEvent);

// Shows on an image how much of a cooldown is left, and hides a button until it ends.
class ImageShowCDHelper : public UIComponent {
public:
    HAS_FIELDS;
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    void OnEvent(const ImageExArgs& args);
    void ShowButton(bool show);

    Weak<UIImage> cdImg_;   // with a fill mesh
    Weak<UIButton> button_;
    bool disableAfterSelected_ = true;   // hide the button during the cooldown
    // The kind of cooldown that it shows.
    ImageExArgs::ImageEvent eventName_ = ImageExArgs::ImageEvent::None;
    float timer_ = -1, cdTime_ = 1;
    bool isOnCD_ = false;
};
}   // namespace GameUI

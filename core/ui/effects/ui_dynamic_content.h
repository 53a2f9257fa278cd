#pragma once
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIImage;
class UIText;

// Counts up to a number, as a text, a growing bar or both: for the earnings of a battle.
class UIDynamicContent : public UIInteractableComponent {
public:
    HAS_FIELDS;
    enum class UIDynamicContentType : int { NONE, TEXT_NUM, IMAGE_BAR, ALL };

    // An empty prefix or postfix keeps the previous one.
    // `max`: the value of a full bar.
    void SetParam(int from, int to, const std::string& prefix, const std::string& postfix, float max);
    void OnUpdate(float elapse) override;

private:
    void OnPlay_TEXT_NUM();
    void OnPlay_IMAGE_BAR();

    UIDynamicContentType type_ = UIDynamicContentType::NONE;
    Weak<UIText> text_;
    Weak<UIImage> image_;   // with a fill mesh
    float playTime_ = 30;   // duration in frames
    std::string prefix_, postfix_, startSoundEvent_, endSoundEvent_;
    int to_ = 0;
    float max_ = 0, speed_ = 0, current_ = 0;
    bool startPlay_ = false;
};

std::span<const EnumText> EnumTexts(UIDynamicContent::UIDynamicContentType);
}   // namespace GameUI

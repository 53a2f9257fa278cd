#pragma once
#include "battle/buttons/button_kinds.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"

namespace GameUI {
// Draws the state of a skill button, using the images below "IgnoreCast" in its template. Missing images are
// skipped.
class SkillButtonModelBehavior final : public UIToolComponent {
public:
    HAS_FIELDS;
    void OnInit(UIComponent& host) override;
    void Clear();

    void OnNormal();
    void OnPassive();   // for passive skills
    void OnAbsorb();    // for skills that trigger by themselves once filled
    void OnSetLevelRing(int levels, bool isPassive);
    void OnImageShow(bool active, ESkillButtonImageType type);
    void OnFillAmount(float amount, ESkillButtonImageType type);   // 0 hides the image
    void OnDigit(float digit, ESkillButtonDigitType type);
    void OnSetIcon(const std::string& path);
    void SetActive(bool active);   // shows or hides the icon
    void SetIconSizeDelta(float side);
    void SetMaskSizeDelta(float side);
    void SetSkillTypeText(std::string_view text);
    void OnUITransformers(TransformersEnum layout);
    void PlayUIEffectForBehaviourNode(int effectID, bool play);

    UIImage* GetImage(ESkillButtonImageType type) const;   // null if there is none
    UISpriteText* GetMyTextImage(ESkillButtonDigitType type) const;

private:
    template <class T> T* Find(std::string_view name) const;
    void Style(float alpha, float overlays, bool passive);

    UIComponent* layer_ = nullptr;   // IgnoreCast
    Weak<UIImage> images_[Img_SkillTypeText + 1];
    Weak<UISpriteText> digits_, tierLevel_;
    int shownCD_ = 0;   // tenths of a second
    Weak<UIText> skillTypeText_;
    Weak<UIImage> skillTypeBg_;
    Weak<UITransformers> uiTransformers_;
};
}   // namespace GameUI

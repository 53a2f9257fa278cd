/*
 * Controls the images, digits and captions of a skill button's scene object. OnInit looks up the
 * controls by name under the "IgnoreCast" layer and stores them by image or digit type; the other
 * methods reach them through GetImage, GetMyTextImage or Find. A control that does not exist is
 * skipped, so layouts may leave some out. Style sets the overall look, while the overlays are
 * shown, filled and hidden one by one.
 */
#include "battle/buttons/skill_button_view.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;
using Digit = ESkillButtonDigitType;

FIELDS(SkillButtonModelBehavior, FIELD_AS("skillTypeText", skillTypeText_),
       FIELD_AS("SkillTypeBg", skillTypeBg_), FIELD_AS("uiTransformers", uiTransformers_))

static constexpr const char* imageNames[] = {
    nullptr,           "Skill_dark",   "Skill_time2", "Skill_silence", "Skill_disable",
    "Skill_silence",   nullptr,        "Skill_time",  "Level",         "PassiveLevelFive",
    "Skill_Continued", "Skill_Effect", "tierImage",   "Icon",          nullptr};

// Gives null if the layer or the named object is missing. layer_ must be set first, which is why
// OnInit finds it before all else.
template <class T> T* SkillButtonModelBehavior::Find(std::string_view name) const {
    SceneObject* const found = layer_ ? layer_->Owner().Find(name) : nullptr;
    return found ? found->Get<T>() : nullptr;
}

static void Show(UIComponent* control, bool show) {
    if (control) control->SetActive(show);
}

void SkillButtonModelBehavior::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    SceneObject* const layer = host.Owner().Find("IgnoreCast");
    layer_ = layer ? layer->Get<UIComponent>() : nullptr;
    // The index in imageNames is the image type, so the names must stay in the order of the enum.
    // "Skill_silence" is listed twice: two types share that image, and hiding one hides the other.
    for (std::size_t i = 0; i < std::size(imageNames); ++i)
        if (imageNames[i]) images_[i] = Find<UIImage>(imageNames[i]);
    images_[Img_SkillTypeText] = skillTypeBg_;
    digits_ = Find<UISpriteText>("MyDigitPrefab");
    tierLevel_ = Find<UISpriteText>("tierLevel");
    for (const char* const source : {"LevelFive", "LevelThree", "PassiveLevelFive", "PassiveLevelThree"})
        Show(Find<UIImage>(source), false);   // only used as sources for the sprites of Level
    Clear();
}

// Img_Dark and the skill icon are not reset here; they keep their visibility until another call
// changes it.
void SkillButtonModelBehavior::Clear() {
    for (const auto type : {Img_Mask, Img_Disable, Img_Silence, Img_CastRing, Img_EffectRing, Img_CDRing,
                            Img_LevelRing, Img_TierRing})
        OnImageShow(false, type);
    for (const char* const name : {"PassiveBox", "PassiveText"}) Show(Find<UIImage>(name), false);
    Show(Find<UIImage>("Icon1"), true);
    for (const Digit type : {Digit::CD, Digit::Trie}) OnDigit(0, type);
    SetSkillTypeText("");
}

UIImage* SkillButtonModelBehavior::GetImage(ESkillButtonImageType type) const {
    // The cast turns a negative type into a very large number, so one comparison covers both ends
    // of the array.
    return std::size_t(type) < std::size(images_) ? images_[type].get() : nullptr;
}

UISpriteText* SkillButtonModelBehavior::GetMyTextImage(Digit type) const {
    // Every type other than None and CD shares the tierLevel text.
    return type == Digit::None ? nullptr : type == Digit::CD ? digits_.get() : tierLevel_.get();
}

void SkillButtonModelBehavior::Style(float alpha, float overlays, bool passive) {
    // The alpha applies to the whole layer, so icon and overlays fade together. The scale affects
    // only the three overlays listed below.
    if (auto* const group = layer_ ? layer_->Owner().Get<CanvasGroup>() : nullptr) group->alpha = alpha;
    for (const auto type : {Img_Dark, Img_Mask, Img_CDRing})
        if (UIImage* const image = GetImage(type)) image->Owner().SetScale({overlays, overlays, overlays});
    Show(Find<UIImage>("PassiveBox"), passive);
    Show(Find<UIImage>("Icon1"), !passive);
}

void SkillButtonModelBehavior::OnPassive() { Style(0.3f, 0.65f, true); }
void SkillButtonModelBehavior::OnAbsorb() { Style(0.5f, 0.65f, true); }

void SkillButtonModelBehavior::OnNormal() {
    // RefreshHeroSkillModel calls this after OnSetLevelRing, so for a normal skill this size
    // replaces the one copied from the source image.
    if (UIImage* const ring = GetImage(Img_LevelRing)) ring->rectTransform().SetSizeDelta({100, 99});
    Style(1, 0.8f, false);
}

void SkillButtonModelBehavior::OnSetLevelRing(int levels, bool isPassive) {
    // Only 3 levels have a separate ring; any other number uses the one for five. A passive skill
    // with 3 levels takes "PassiveLevelThree".
    const std::string name =
        std::string(isPassive ? "PassiveLevel" : "Level") + (levels == 3 ? "Three" : "Five");
    const UIImage* const source = Find<UIImage>(name);
    UIImage* const ring = GetImage(Img_LevelRing);
    if (!source || !ring) return;
    ring->SetSprite(source->sprite());
    ring->rectTransform().SetSizeDelta(source->rectTransform().SizeDelta());
}

void SkillButtonModelBehavior::OnImageShow(bool active, ESkillButtonImageType type) {
    Show(GetImage(type), active);
}

void SkillButtonModelBehavior::OnFillAmount(float amount, ESkillButtonImageType type) {
    UIImage* const image = GetImage(type);
    if (!image) return;
    // An amount of 0 hides the image and any larger one shows it, so callers need no separate
    // OnImageShow.
    image->SetActive(amount > 0);
    image->SetFillAmount(amount);
}

void SkillButtonModelBehavior::OnDigit(float digit, Digit type) {
    UISpriteText* const text = GetMyTextImage(type);
    if (!text) return;
    // An item count of 1 is not written, but other digits appear as soon as they are above 0.
    const bool shown = digit > (type == Digit::Item ? 1 : 0);
    text->SetActive(shown);
    if (!shown) return;
    if (type != Digit::CD) return text->SetText(std::to_string(int(digit)));
    // Called every frame.
    const int tenths = digit < 1 ? int(std::lround(digit * 10)) : int(digit) * 10;
    // Text is built only when the visible number changes. 7.8 and 7.2 both give 70 and show "7";
    // below one second tenths count, so 0.44 gives 4 and shows "0.4". Hiding the digits leaves
    // shownCD_ alone, which is right because the text object keeps its text too.
    if (std::exchange(shownCD_, tenths) == tenths) return;
    text->SetText(digit < 1 ? Format("{0:F1}", digit) : std::to_string(int(digit)));
}

void SkillButtonModelBehavior::OnSetIcon(const std::string& path) {
    UIImage* const icon = GetImage(Img_SkillIcon);
    if (!icon) return;
    icon->SetSprite(path);
    // Also brings back an icon that SetActive(false) has hidden.
    icon->SetActive(true);
}

void SkillButtonModelBehavior::SetActive(bool active) { OnImageShow(active, Img_SkillIcon); }

void SkillButtonModelBehavior::SetIconSizeDelta(float side) {
    if (UIImage* const icon = GetImage(Img_SkillIcon)) icon->rectTransform().SetSizeDelta({side, side});
}

void SkillButtonModelBehavior::SetMaskSizeDelta(float side) {
    if (UIImage* const mask = GetImage(Img_Mask)) mask->rectTransform().SetSizeDelta({side, side});
}

void SkillButtonModelBehavior::SetSkillTypeText(std::string_view text) {
    if (UIText* const caption = skillTypeText_.get()) caption->SetText(std::string(text));
}

void SkillButtonModelBehavior::OnUITransformers(TransformersEnum layout) {
    if (UITransformers* const layouts = uiTransformers_.get()) layouts->OnTransformation(layout);
}

void SkillButtonModelBehavior::PlayUIEffectForBehaviourNode(int effectID, bool play) {
    // Searches the whole button and not just layer_, so the effect image may be outside the layer
    // that Style fades.
    SceneObject* const found = GetUiComponent() ? GetUiComponent()->Owner().Find("UIfxImage") : nullptr;
    auto* const image = found ? found->Get<UIFxImage>() : nullptr;
    if (!image) return;
    if (!play) return image->Stop();
    image->Play(effectID);
    image->SetNativeSize();
}

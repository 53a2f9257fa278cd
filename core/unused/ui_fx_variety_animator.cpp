/*
 * Turns the argument of an effect event into a change of an animator, a material or scene objects.
 * Each SetParameter first checks the argument's type, except in UIFxVarietyAnimator_Const, which
 * ignores it and uses its own fields. Both animator classes end in AnimatorSetVariety, which
 * converts the text value to the parameter's type. The two countdowns share RemainingPart, and the
 * material effects share OwnMaterial.
 */
#include "core/unused/ui_fx_variety_animator.h"
#include "base/game_logging.h"
#include <charconv>

namespace GameUI {
std::span<const EnumText> EnumTexts(AnimatorSetType) {
    // The numbers must match the order of AnimatorSetType. The array is static because the
    // returned span still points to it after the call.
    static constexpr EnumText texts[] = {
        {"SetTrigger", 0}, {"SetBool", 1}, {"SetInteger", 2}, {"SetFloat", 3}};
    return texts;
}

FIELDS_ON(UIFxVarietyAnimator, UIFxVarietyBase, FIELD_AS("animator", animator_))
FIELDS_ON(UIFxVarietyAnimator_Const, UIFxVarietyAnimator, FIELD_AS("type", parameter_.m_type),
          FIELD_AS("name", parameter_.m_name), FIELD_AS("value", parameter_.m_value))
FIELDS_ON(UIFxVarietySetMaterialValue, UIFxVarietyBase, FIELD_AS("render", render_),
          FIELD_AS("fieldName", fieldName_))
FIELDS_ON(UIFxVarietySetChristmasLamp, UIFxVarietyBase, FIELD_AS("lamps", lamps_))
FIELDS_ON(UIFxVarietySpringFestivalFuse, UIFxVarietyBase, FIELD_AS("render", render_),
          FIELD_AS("fieldName", fieldName_), FIELD_AS("offsetStart", offsetStart_),
          FIELD_AS("offsetEnd", offsetEnd_), FIELD_AS("fire", fire_), FIELD_AS("startPos", startPos_),
          FIELD_AS("endPos", endPos_))

namespace {
// Accepts a text only if all of it is a number in T's range: "12" works, but "12a", " 12", "+12"
// and an empty text are logged and give no value.
template <class T> std::optional<T> Parse(const std::string& text) {
    T value{};
    const char* const end = text.data() + text.size();
    if (const auto [at, error] = std::from_chars(text.data(), end, value); error == std::errc() && at == end)
        return value;
    GameLogging::Error("Invalid value '{0}' for an effect's animator: not a number", text);
    return std::nullopt;
}

// The part of a festival's time that is left.
float RemainingPart(float progress) { return (progress - 0.12f) / 0.76f; }

// The renderer's own copy of its material.
Material* OwnMaterial(const Weak<MeshRenderer>& renderer) {
    if (!renderer || renderer->materials.empty() || !renderer->materials[0]) return nullptr;
    // This has to be a reference: the copy then replaces the shared material in the renderer
    // itself, and other owners keep the old one unchanged.
    Ref<Material>& material = renderer->materials[0];
    if (material->Owners() > 1) material = material->Copy();
    return material.get();
}
}   // namespace

void UIFxVarietyAnimator::SetParameter(const EventArg& argument) {
    if (const auto* const parameter = argument.As<UIFxVarietyAnimatorParameter>())
        return AnimatorSetVariety(animator_.get(), *parameter);
    const std::string* const text = argument.As<std::string>();
    GameLogging::Error("Invalid parameter '{0}' for an animated effect", text ? *text : "");
}

void UIFxVarietyAnimator::AnimatorSetVariety(Animator* animator,
                                             const UIFxVarietyAnimatorParameter& parameter) {
    const auto& [type, name, value] = parameter;
    if (!animator || animator->Destroyed())
        return GameLogging::Error("Can't set an effect's animator: it has none");
    if (name.empty() || value.empty())
        return GameLogging::Error("Can't set an effect's animator: no name or value");
    switch (type) {
    case AnimatorSetType::SetTrigger: return animator->SetTrigger(name);
    case AnimatorSetType::SetBool: {
        // Setting bit 0x20 turns ASCII capitals into small letters, so "True" and "TRUE" count as
        // true. Other texts, "1" among them, set the parameter to false.
        const auto same = [](char a, char b) { return (a | 0x20) == b; };
        return animator->SetBool(name, std::ranges::equal(value, std::string_view("true"), same));
    }
    case AnimatorSetType::SetInteger:
        // A text that isn't a number leaves the animator's parameter as it was.
        if (const auto v = Parse<int>(value)) animator->SetInteger(name, *v);
        return;
    case AnimatorSetType::SetFloat:
        if (const auto v = Parse<float>(value)) animator->SetFloat(name, *v);
    }
}

void UIFxVarietySetMaterialValue::SetParameter(const EventArg& argument) {
    const float* const value = argument.As<float>();
    if (Material* const material = value ? OwnMaterial(render_) : nullptr) material->Set(fieldName_, *value);
}

void UIFxVarietySetChristmasLamp::SetParameter(const EventArg& argument) {
    constexpr int all = 30;
    const float* const progress = argument.As<float>();
    if (!progress) return;
    // At a progress of 0.4, 0.28 / 0.76 * 30 is about 11.05, so 11 lamps are dark and the first 19
    // are lit. Below 0.12 the count is negative and the lamps are all lit.
    const int darkCount = int(std::floor(RemainingPart(*progress) * all));
    for (std::size_t i = 0; i < lamps_.size(); ++i)
        if (lamps_[i]) lamps_[i]->SetActive(int(i) < all - darkCount);
}

void UIFxVarietySpringFestivalFuse::SetParameter(const EventArg& argument) {
    const float* const progress = argument.As<float>();
    if (!progress) return;
    // Runs against the remaining time: 0 at a progress of 0.88, where the fuse is whole, and 1 at
    // 0.12.
    const float burntPart = 1 - RemainingPart(*progress);
    if (Material* const material = OwnMaterial(render_)) {
        const Vector2 offset = Lerp(offsetStart_, offsetEnd_, burntPart);
        // The "_ST" vector holds a texture's scale in x and y and its offset in z and w. The scale
        // stays 1, so the texture only moves.
        material->Set(fieldName_ + "_ST", Vector4{1, 1, offset.x, offset.y});
    }
    // The spark uses the same part as the texture, which keeps the two together. Either can be
    // absent without stopping the other.
    if (fire_) fire_->SetPosition(Lerp(startPos_, endPos_, burntPart));
}
}   // namespace GameUI

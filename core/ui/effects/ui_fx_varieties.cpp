/*
 * Switches an effect's Animation to another clip, named either by the caller or by the template.
 */
#include "core/ui/effects/ui_fx_varieties.h"
#include "engine/template.h"

namespace GameUI {
FIELDS(UIFxVarietyBase, FIELD_AS("key", key_))
FIELDS_ON(UIFxVarietyPlayAnimation, UIFxVarietyBase, FIELD_AS("animation", animation_))
FIELDS_ON(UIFxVarietyPlayAnimation_Const, UIFxVarietyPlayAnimation, FIELD_AS("name", animationName_))

void RegisterVarieties() { RegisterComponents<UIFxVarietyPlayAnimation, UIFxVarietyPlayAnimation_Const>(); }

void UIFxVarietyPlayAnimation::SetParameter(const EventArg& argument) {
    // An argument that isn't a string, or a missing Animation, leaves the current clip alone.
    if (const std::string* const name = argument.As<std::string>(); name && animation_)
        animation_->Play(*name);
}

// The argument is ignored, so callers can pass an empty one.
void UIFxVarietyPlayAnimation_Const::SetParameter(const EventArg&) {
    if (animation_) animation_->Play(animationName_);
}
}   // namespace GameUI

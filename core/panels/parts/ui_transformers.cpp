/*
 * Switches the controls of a screen between named layouts. UITransformers holds the current layout
 * and tells the elements below it to apply their settings for it; each element changes the object
 * it sits on.
 */
#include "core/panels/parts/ui_transformers.h"
#include "engine/engine.h"
#include "engine/template.h"

namespace GameUI {
// These numbers also serve as the index into the array of settings in
// UITransformersElement::RevertUILayout, so both must keep the same order.
std::span<const EnumText> EnumTexts(TransformersEnum) {
    static constexpr EnumText texts[] = {{"LayoutA", 0}, {"LayoutB", 1}, {"LayoutC", 2},
                                         {"LayoutD", 3}, {"LayoutE", 4}, {"LayoutF", 5}};
    return texts;
}
FIELDS(UITransformersElement, FIELD_AS("LayoutA", layoutA_), FIELD_AS("LayoutB", layoutB_),
       FIELD_AS("LayoutC", layoutC_), FIELD_AS("LayoutD", layoutD_), FIELD_AS("LayoutE", layoutE_),
       FIELD_AS("LayoutF", layoutF_))
FIELDS_ON(UITransformers, UIComponent, FIELD_AS("layout", layoutName_))

void UITransformersElement::RevertUILayout(TransformersEnum layout) {
    const std::string* const layouts[] = {&layoutA_, &layoutB_, &layoutC_, &layoutD_, &layoutE_, &layoutF_};
    const std::string& settings = *layouts[std::size_t(layout)];
    if (settings.empty()) return;
    auto* const control = Owner().Get<UIComponent>();
    const bool active = control && control->Active();
    ApplySettings(Owner(), settings, GetPath(Owner()));
    if (!control || control->Active() == active) return;
    // The settings may already have changed the mark. With "active=false" on a visible control, it
    // is set back to true and SetActive(false) then makes the real change.
    control->MarkActive(active);   // so that the next call is a change
    control->SetActive(!active);
}

void UITransformers::OnTransformation(TransformersEnum layout) {
    if (std::exchange(layoutName_, layout) != layout) RevertUILayout();
}

void UITransformers::RevertUILayout() {
    // Searched once and then kept, so elements added below later aren't found.
    if (elements_.empty())
        for (UITransformersElement* const element : Owner().GetAllBelow<UITransformersElement>())
            elements_.emplace_back(element);
    for (const auto& element : elements_)
        if (element) element->RevertUILayout(layoutName_);
}
}   // namespace GameUI

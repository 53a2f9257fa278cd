#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
enum class TransformersEnum : int { LayoutA, LayoutB, LayoutC, LayoutD, LayoutE, LayoutF };
std::span<const EnumText> EnumTexts(TransformersEnum);

// The settings of a control that differ between the arrangements of its screen.
class UITransformersElement : public Component {
public:
    HAS_FIELDS;
    void RevertUILayout(TransformersEnum layout);   // does nothing if there are no settings for that layout

private:
    std::string layoutA_, layoutB_, layoutC_, layoutD_, layoutE_, layoutF_;
};

// A screen with several arrangements, such as for the left and the right hand, or for one-on-one battles.
//
//     UITransformers uiTransformers anchor=fill
//         UIImage Map anchor=topleft size=300,300
//             + UITransformersElement LayoutA="anchor=topleft" LayoutB="anchor=topright size=240,240"
class UITransformers : public UIComponent {
public:
    HAS_FIELDS;
    void OnTransformation(TransformersEnum layout);   // does nothing if it is already shown
    void RevertUILayout();                            // applies the current layout again

private:
    TransformersEnum layoutName_{};
    std::vector<Weak<UITransformersElement>> elements_;   // found on first use
};
}   // namespace GameUI

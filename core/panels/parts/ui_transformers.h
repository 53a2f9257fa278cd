#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
enum class TransformersEnum : int { LayoutA, LayoutB, LayoutC, LayoutD, LayoutE, LayoutF };
std::span<const EnumText> EnumTexts(TransformersEnum);

// What differs of a control from one arrangement of its screen to the next, as settings of its line.
class UITransformersElement : public Component {
public:
    HAS_FIELDS;
    void RevertUILayout(TransformersEnum layout);   // none for that one: it stays as it is

private:
    std::string layoutA_, layoutB_, layoutC_, layoutD_, layoutE_, layoutF_;
};

// A screen that comes in several arrangements: for the left hand and the right, for battles of one against
// one.
//
//     UITransformers uiTransformers anchor=fill
//         UIImage Map anchor=topleft size=300,300
//             + UITransformersElement LayoutA="anchor=topleft" LayoutB="anchor=topright size=240,240"
class UITransformers : public UIComponent {
public:
    HAS_FIELDS;
    void OnTransformation(TransformersEnum layout);   // the one that it shows is left as it is
    void RevertUILayout();                            // as that one is meant to be

private:
    TransformersEnum layoutName_{};
    std::vector<Weak<UITransformersElement>> elements_;   // those that were there at first
};
}   // namespace GameUI

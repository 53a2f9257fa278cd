#include "core/ui/layout_element.h"

namespace GameUI {
namespace {
float Ask(const RectObject& rect, float (ILayoutElement::*size)()) {
    float largest = 0;
    int highest = std::numeric_limits<int>::min();
    for (const Ref<Component>& c : rect.Components()) {
        auto* element = dynamic_cast<ILayoutElement*>(c.get());
        if (!element || !c->ActiveAndEnabled() || element->layoutPriority() < highest) continue;
        const float wanted = (element->*size)();
        if (wanted < 0) continue;   // it has no opinion
        largest = element->layoutPriority() > highest ? wanted : std::max(largest, wanted);
        highest = element->layoutPriority();
    }
    return largest;
}
}   // namespace

float LayoutUtility::GetMinSize(const RectObject& rect, int axis) {
    return Ask(rect, axis == 0 ? &ILayoutElement::minWidth : &ILayoutElement::minHeight);
}
float LayoutUtility::GetPreferredSize(const RectObject& rect, int axis) {
    return std::max(GetMinSize(rect, axis), Ask(rect, axis == 0 ? &ILayoutElement::preferredWidth
                                                                : &ILayoutElement::preferredHeight));
}
}   // namespace GameUI

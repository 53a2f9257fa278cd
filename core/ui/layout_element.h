#pragma once
#include "engine/rect_object.h"

namespace GameUI {
// What a component wants to be as large as, for layouts that fit a rectangle to what is in it.
class ILayoutElement {
public:
    virtual float minWidth() { return 0; }
    virtual float minHeight() { return 0; }
    virtual float preferredWidth() = 0;
    virtual float preferredHeight() = 0;
    virtual float flexibleWidth() { return -1; }   // below 0: it doesn't ask for what is left over
    virtual float flexibleHeight() { return -1; }
    virtual int layoutPriority() { return 0; }   // the highest one's answer counts

protected:
    ~ILayoutElement() = default;
};

// What the components of an object want along an axis (0 is x), of equal ones the largest.
struct LayoutUtility {
    static float GetMinSize(const RectObject& rect, int axis);
    static float GetPreferredSize(const RectObject& rect, int axis);   // no less than the smallest
};
}   // namespace GameUI

#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Shows which part of a scrolling content is visible. Players can't drag it: touches go to what is below it.
// The handle is anchored at its upper left corner.
//
//     UIScroll Letters content=LetterList verticalBar=Bar
//         UIScrollBar Bar anchor=rightbar size=12,0
class UIScrollBar : public UIComponent {
public:
    HAS_FIELDS;
    bool HorizontalScroll = false, VerticalScroll = true;

    RectObject* Content() const { return content_.get(); }   // the handle
    float size() const { return size_; }
    void SetSize(float size);         // size of the handle, as a fraction of the bar
    void ReSizeHandle(float scale);   // like SetSize, but for its view; 0 hides the bar
    const Vector2& ScrollValue() const { return value_; }
    void ScrollToValue(const Vector2& value);   // 0: at the left or upper end, 1: at the other one

    void WhenResized() override;

private:
    void Place();

    Weak<RectObject> content_;
    float size_ = 0;
    Vector2 value_;
};
}   // namespace GameUI

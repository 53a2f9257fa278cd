#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Shows beside a scrolling content which part of it is in view. Players can't drag it: their fingers reach
// what is below. The handle hangs at its upper left corner.
//
//     UIScroll Letters content=LetterList verticalBar=Bar
//         UIScrollBar Bar anchor=rightbar size=12,0
class UIScrollBar : public UIComponent {
public:
    HAS_FIELDS;
    bool HorizontalScroll = false, VerticalScroll = true;

    RectObject* Content() const { return content_.get(); }   // the handle
    float size() const { return size_; }
    void SetSize(float size);         // of the handle, as a part of the bar
    void ReSizeHandle(float scale);   // as SetSize, for its view; 0 hides the bar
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

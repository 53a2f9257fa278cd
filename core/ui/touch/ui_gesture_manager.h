#pragma once
#include "core/ui/touch/ui_hot_area.h"
#include <array>

namespace GameUI {
// Decides which control gets what a finger does: the one on which it went down, until it is lifted, as long
// as that one is visible; then the scroll around it. Controls that a dragging finger passes are told so, too.
//
// Its functions tell whether a control took the gesture; else it is the scene's.
class UIGestureManager {
public:
    bool OnFingerDown(const Gesture& gesture, UIHotArea& hotArea);
    bool OnPointHover(const Gesture& gesture, UIHotArea& hotArea);
    bool OnGesture(const Gesture& gesture);   // all others

    Ref<UIHotArea> TryFinger(int finger);   // whose finger it is; none, too, once that was hidden
    Ref<UIHotArea> GetFirstUIGestureElement(const Vector2& screenPoint);
    void Clear();   // fingers that are down belong to nobody

private:
    bool OnFingerDrag(const Gesture& gesture);
    bool DragIn(const Ref<UIHotArea>& start, const Ref<UIHotArea>& now, const Gesture& gesture);

    static constexpr std::size_t fingers = 10;   // of one screen
    std::array<Ref<UIHotArea>, fingers> fingerHotArea_, longPressHotArea_;
    std::array<GestureDragIn, fingers> drags_;
};
}   // namespace GameUI

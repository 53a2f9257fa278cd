#pragma once
#include "core/ui/touch/ui_hot_area.h"
#include <array>

namespace GameUI {
// Decides which control gets the gestures of a finger: the one that it touched first, until it is lifted. If
// that control is hidden, the scroll around it gets them. Controls that a dragging finger passes are
// notified, too.
//
// Its functions return whether a control has handled the gesture; otherwise, it is for the scene.
class UIGestureManager {
public:
    bool OnFingerDown(const Gesture& gesture, UIHotArea& hotArea);
    bool OnPointHover(const Gesture& gesture, UIHotArea& hotArea);
    bool OnGesture(const Gesture& gesture);   // for all other gestures

    Ref<UIHotArea> TryFinger(int finger);   // the area that has the finger; null if none has it any longer
    Ref<UIHotArea> GetFirstUIGestureElement(const Vector2& screenPoint);
    void Clear();   // controls lose the fingers that are down

private:
    bool OnFingerDrag(const Gesture& gesture);
    bool DragIn(const Ref<UIHotArea>& start, const Ref<UIHotArea>& now, const Gesture& gesture);

    static constexpr std::size_t fingers = 10;   // fingers that one screen can report
    std::array<Ref<UIHotArea>, fingers> fingerHotArea_, longPressHotArea_;
    std::array<GestureDragIn, fingers> drags_;
};
}   // namespace GameUI

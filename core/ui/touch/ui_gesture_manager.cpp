/*
 * Keeps the area that a finger pressed and sends the finger's later gestures there, even after it
 * has moved elsewhere. OnFingerDown() stores the area in fingerHotArea_, TryFinger() looks it up,
 * and FingerUp removes it; a false result of OnGesture() tells the caller that no control took the
 * gesture. Drags go to that area and, through DragIn(), also to the areas that the finger passes
 * over, with a GestureDragIn per finger as the record of its path.
 */
#include "core/ui/touch/ui_gesture_manager.h"
#include "core/ui/ui_root.h"

namespace GameUI {
// Null is added too, when the finger is over nothing, so the list shows gaps in the path, and an
// area appears again if the finger comes back.
void GestureDragIn::AddHotArea(const Ref<UIHotArea>& hotArea) {
    if (listHotArea.empty()) FirstHotArea = hotArea;
    listHotArea.push_back(hotArea);
    LastHotArea = hotArea;
}

void GestureDragIn::Reset() {
    Finger = -1;
    Gesture = nullptr;
    Phase = GestureDragInPhase::DragNone;
    listHotArea.clear();
    FirstHotArea = LastHotArea = nullptr;
}

Ref<UIHotArea> UIGestureManager::TryFinger(int finger) {
    if (finger < 0 || finger >= int(fingers)) return nullptr;
    // A reference, so the list found below replaces the hidden row for the later gestures as well.
    Ref<UIHotArea>& hotArea = fingerHotArea_[finger];
    // When a list is dragged by a row that leaves the view, the row is hidden, and the list gets the finger.
    while (hotArea && !(hotArea->Visiable() && hotArea->HasFinger()))
        hotArea = UIHotAreaGroupHelper::FindHotAreaGroupWithMoreInfo(hotArea->Owner()).responding.get();
    return hotArea ? hotArea : nullptr;
}

bool UIGestureManager::OnFingerDown(const Gesture& gesture, UIHotArea& hotArea) {
    if (gesture.finger < 0 || gesture.finger >= int(fingers)) return true;
    fingerHotArea_[gesture.finger] = &hotArea;
    hotArea.OnGesture(gesture);
    return true;
}

bool UIGestureManager::OnPointHover(const Gesture& gesture, UIHotArea& hotArea) {
    hotArea.OnGesture(gesture);
    return true;
}

bool UIGestureManager::OnGesture(const Gesture& gesture) {
    const auto finger = std::size_t(gesture.finger);
    if (finger >= fingers) return false;
    if (gesture.kind == GestureKind::Drag) return OnFingerDrag(gesture);
    Ref<UIHotArea> hotArea;
    // Goes to the area that got the long press, hidden or not.
    if (gesture.kind == GestureKind::LongPressEnd)
        hotArea = std::exchange(longPressHotArea_[finger], nullptr);
    else
        hotArea = TryFinger(gesture.finger);
    if (!hotArea) return false;
    switch (gesture.kind) {
    // From here on TryFinger() finds nothing for this finger until the next press; hotArea still
    // gets this gesture.
    case GestureKind::FingerUp: fingerHotArea_[finger] = nullptr; break;
    case GestureKind::LongPress: longPressHotArea_[finger] = hotArea; break;
    case GestureKind::Pinch:
        if (TryFinger(gesture.otherFinger) != hotArea) return false;
        break;
    default: break;
    }
    hotArea->OnGesture(gesture);
    return true;
}

bool UIGestureManager::OnFingerDrag(const Gesture& gesture) {
    // Read before TryFinger(), which may replace it by the list.
    const Ref<UIHotArea> start = fingerHotArea_[gesture.finger];   // visible or not
    const Ref<UIHotArea> owner = TryFinger(gesture.finger);
    if (owner) owner->OnGesture(gesture);
    const Ref<UIHotArea> now = GetFirstUIGestureElement(gesture.position);
    return DragIn(start, now, gesture) || owner;
}

bool UIGestureManager::DragIn(const Ref<UIHotArea>& start, const Ref<UIHotArea>& now,
                              const Gesture& gesture) {
    GestureDragIn& drag = drags_[gesture.finger];
    if (gesture.phase == GesturePhase::Started) {
        drag.Reset();
        // The area where the drag starts counts as entered already: if the finger is still there,
        // it gets DragHover first, not DragIn.
        drag.AddHotArea(start);
    }
    drag.Finger = gesture.finger;
    drag.Gesture = &gesture;
    const Ref<UIHotArea> last = drag.LastHotArea;
    const auto tell = [&](const Ref<UIHotArea>& hotArea, GestureDragInPhase phase) {
        drag.Phase = phase;
        hotArea->OnDragInGesture(drag);
        return true;
    };
    bool isHandled = false;
    if (now != last) {
        drag.AddHotArea(now);
        // LastHotArea is the new area by now, so the one that is left can see where the finger
        // went.
        if (last) isHandled = tell(last, GestureDragInPhase::DragOut);
    }
    if (now) isHandled = tell(now, now != last ? GestureDragInPhase::DragIn : GestureDragInPhase::DragHover);
    if (now && gesture.phase == GesturePhase::Ended) tell(now, GestureDragInPhase::DragEnd);
    drag.Gesture = nullptr;
    return isHandled;
}

Ref<UIHotArea> UIGestureManager::GetFirstUIGestureElement(const Vector2& screenPoint) {
    Ref<UIHotArea> results[1];
    UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), screenPoint, results);
    return results[0];
}

void UIGestureManager::Clear() {
    // drags_ can stay, as a drag that starts resets its record.
    fingerHotArea_ = {};
    longPressHotArea_ = {};
}
}   // namespace GameUI

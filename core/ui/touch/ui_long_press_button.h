#pragma once
#include "core/ui/touch/ui_press_component.h"

namespace GameUI {
// A button that reacts when it has been held for a while, and again when it is released.
class UILongPressButton : public UIPressComponent {
public:
    HAS_FIELDS;
    Multicast<UILongPressButton&> onLongPress, onRelease;

    float TimeInterval() const { return timeInterval_; }   // seconds that it must be held

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

private:
    void Become(SelectionState state);   // Pressed: held; Highlighted: held long enough
    void Release();

    float timeInterval_ = 0.5f, pressedTime_ = 0;
};
}   // namespace GameUI

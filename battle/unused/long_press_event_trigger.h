#pragma once
#include "base/multicast.h"
#include "core/ui/graphics/ui_image.h"
#include "engine/input/gestures.h"

namespace GameUI {
// Reports presses and long presses on a button. Attached to the button in its layout.
class LongPressEventTrigger final : public UIToolComponent {
public:
    HAS_FIELDS;
    bool isLongPressEnabled = false;
    float durationThreshold = 1;   // seconds
    Weak<UIImage> Icon;
    // They get the finger's id; onPressUp isn't called after a long press.
    Multicast<int> onPressDown, onLongPress, onPressUp;

    void OnInit(UIComponent& host) override;
    void OnUpdate(float elapse) override;

private:
    void OnPointerDown(const Gesture& gesture);
    void OnPointerUp(const Gesture& gesture);
    int finger_ = -1;
    bool isPointerDown_ = false, longPressTriggered_ = false;
    double timePressStarted_ = 0;
};
}   // namespace GameUI

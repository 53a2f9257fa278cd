#pragma once
#include "base/multicast.h"
#include "core/ui/graphics/ui_image.h"
#include "engine/input/gestures.h"

// Tells of fingers that press a button, and of those that keep it pressed: a tool in the layout of a button.
class LongPressEventTrigger final : public GameUI::UIToolComponent {
public:
    HAS_FIELDS;
    bool isLongPressEnabled = false;
    float durationThreshold = 1;   // seconds
    Weak<GameUI::UIImage> Icon;
    Multicast<int> onPressDown, onLongPress, onPressUp;   // with the finger; none comes up after a long press

    void OnInit(GameUI::UIComponent& host) override;
    void OnUpdate(float elapse) override;

private:
    void OnPointerDown(const Gesture& gesture);
    void OnPointerUp(const Gesture& gesture);
    int FingerID_ = -1;
    bool isPointerDown_ = false, longPressTriggered_ = false;
    double timePressStarted_ = 0;
};

#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// Plays an action when a gesture area is touched, and plays it backwards when the finger is lifted.
class UIGestureAnimation : public UIToolComponent {
public:
    HAS_FIELDS;
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override { Play(-playSpeed_); }
    void OnTouchDown() { Play(playSpeed_); }
    void OnTouchUp() { Play(-playSpeed_); }

private:
    void Play(float timeScale);

    Weak<UAComponent> uaCom_;
    Weak<UIGesture> gesture_;
    int effectId_ = 2400;
    float playSpeed_ = 2;
};
}   // namespace GameUI

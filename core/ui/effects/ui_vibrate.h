#pragma once
#include "base/polyline.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
// Shakes around its position. Two curves give the vertical and the horizontal offset by the time in seconds;
// the longer one continues alone.
//
//     UIVibrate Prize ySpace=0,0;0.05,8;0.1,-8;0.15,0
class UIVibrate : public UIInteractableComponent {
public:
    HAS_FIELDS;
    void PlayVibrate();
    bool Vibrating() const { return vibrating_; }
    void OnUpdate(float elapse) override;

private:
    Polyline xSpace_{{0, 0}, {1, 0}}, ySpace_{{0, 0}, {1, 0}};
    std::int64_t startTime_ = 0;   // by the client's clock
    Vector2 rest_;
    bool vibrating_ = false;
};
}   // namespace GameUI

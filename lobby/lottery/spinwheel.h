#pragma once
#include "core/ui/actions/easer.h"
#include "core/ui/ui_component.h"

namespace GameUI {
// Says on the pointer of a wheel into how many parts that is divided, and how a turn speeds up and slows
// down.
struct SpinwheelParam : Component {
    HAS_FIELDS;
    int prize = 6;
    Easer animationCurve{EaseType::Cubic_EaseOut};
};

// Turns the pointer of a wheel to the part that has won, after five full turns.
class Spinwheel {
public:
    Callback<void()> finish;   // each turn ends with it, once
    void Init(SpinwheelParam* param, UIComponent* pointer);
    void Start(int id);
    bool Stop();   // ends a turn at once; false: there is none
    void OnUpdate(float elapse);
    void OnReady();   // the pointer is back at the top

private:
    void Turn(float degrees) { pointer_.get()->UiRect().SetRotation({0, 0, degrees}); }
    Weak<SpinwheelParam> param_;
    Weak<UIComponent> pointer_;
    bool isStart_ = false;
    float rest_ = 0, maxAngle_ = 0;   // degrees
    float timer_ = 0;                 // seconds
};
}   // namespace GameUI

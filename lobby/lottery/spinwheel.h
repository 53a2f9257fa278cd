#pragma once
#include "core/ui/actions/easer.h"
#include "core/ui/ui_component.h"

namespace GameUI {
// On the pointer of a wheel: into how many parts the wheel is divided, and how a turn speeds up and slows
// down.
struct SpinwheelParam : Component {
    HAS_FIELDS;
    int prize = 6;
    Easer animationCurve{EaseType::Cubic_EaseOut};
};

// Turns the pointer of a wheel to the winning part, after five full turns.
class Spinwheel {
public:
    Callback<void()> finish;   // called once at the end of each turn
    void Init(SpinwheelParam* param, UIComponent* pointer);
    void Start(int id);
    bool Stop();   // ends a turn at once; false if there is none
    void OnUpdate(float elapse);
    void OnReady();   // puts the pointer back at the top

private:
    void Turn(float degrees) { pointer_->UiRect().SetRotation({0, 0, degrees}); }
    Weak<SpinwheelParam> param_;
    Weak<UIComponent> pointer_;
    bool isStart_ = false;
    float restAngle_ = 0, maxAngle_ = 0;   // degrees
    float timer_ = 0;                      // seconds
};
}   // namespace GameUI

/*
 * Turns a pointer over three seconds. Init has to come first; Start then works out the angle,
 * OnUpdate moves the pointer along the curve, and Stop ends the turn and calls finish.
 */
#include "lobby/lottery/spinwheel.h"
#include "base/game_logging.h"

namespace GameUI {
FIELDS(SpinwheelParam, FIELD(prize), FIELD(animationCurve))
constexpr float totalTime = 3;

void Spinwheel::Init(SpinwheelParam* param, UIComponent* pointer) {
    if (!param || !pointer) return GameLogging::Error("A wheel has no pointer or no parameters");
    param_ = param;
    pointer_ = pointer;
    restAngle_ = pointer->UiRect().Rotation().z;
}

void Spinwheel::Start(int id) {
    if (!param_ || !pointer_) return;
    if (isStart_) return GameLogging::Error("Can't turn a wheel: it is already turning");
    constexpr int turnCount = 5, degreesToMiddle = 30;
    const int prizeCount = param_->prize;
    // With 6 parts, a resting angle of 0 and id 2, this is 60 * 2 + 1800 + 30 = 1950 degrees.
    maxAngle_ =
        float((prizeCount ? 360 / prizeCount : 0) * id + turnCount * 360 + degreesToMiddle) - restAngle_;
    Turn(restAngle_);
    timer_ = 0;
    isStart_ = true;
}

bool Spinwheel::Stop() {
    // Cleared before finish is called, so that finish can start another turn.
    if (!std::exchange(isStart_, false)) return false;
    if (finish) finish();
    return true;
}

void Spinwheel::OnUpdate(float elapse) {
    if (!isStart_) return;
    if (timer_ >= totalTime || !param_ || !pointer_) return void(Stop());
    Turn(restAngle_ - maxAngle_ * param_->animationCurve.EaseTime(timer_ / totalTime));
    timer_ += elapse;
}

void Spinwheel::OnReady() {
    if (pointer_) Turn(0);
}
}   // namespace GameUI

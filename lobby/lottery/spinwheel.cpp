#include "lobby/lottery/spinwheel.h"
#include "base/game_logging.h"

namespace GameUI {
FIELDS(SpinwheelParam, FIELD(prize), FIELD(animationCurve))
constexpr float totalTime = 3;

void Spinwheel::Init(SpinwheelParam* param, UIComponent* pointer) {
    if (!param || !pointer) return GameLogging::Error("A wheel has no pointer or no parameters");
    param_ = param;
    pointer_ = pointer;
    rest_ = pointer->UiRect().Rotation().z;
}
void Spinwheel::Start(int id) {
    if (!param_ || !pointer_) return;
    if (isStart_) return GameLogging::Error("Can't turn a wheel: it is already turning");
    constexpr int turns = 5, toMiddle = 30;
    const int prizes = param_->prize;
    maxAngle_ = float((prizes ? 360 / prizes : 0) * id + turns * 360 + toMiddle) - rest_;
    Turn(rest_);
    timer_ = 0;
    isStart_ = true;
}
bool Spinwheel::Stop() {
    if (!std::exchange(isStart_, false)) return false;
    if (finish) finish();
    return true;
}
void Spinwheel::OnUpdate(float elapse) {
    if (!isStart_) return;
    if (timer_ >= totalTime || !param_ || !pointer_) return void(Stop());
    Turn(rest_ - maxAngle_ * param_->animationCurve.EaseTime(timer_ / totalTime));
    timer_ += elapse;
}
void Spinwheel::OnReady() {
    if (pointer_) Turn(0);
}
}   // namespace GameUI

#include "base/simple_timer.h"

void ClientSimpleTimer::OnStart(int time, const TimePassedDelegate& callback, bool isLoop) {
    totalTime_ = time;
    action_ = callback;
    isLoop_ = isLoop;
    starting_ = true;
}

void ClientSimpleTimer::OnUpdate(float) {
    if (!IsRunning()) {
        if (totalTime_ > 0 && std::exchange(starting_, false)) endTime_ = Now() + totalTime_;
        return;
    }
    if (Now() <= endTime_) return;
    // Update the timer's state before the call, which may restart or destroy it.
    const int time = totalTime_;
    const TimePassedDelegate action = action_;
    if (isLoop_)
        Restart();
    else
        OnStop();
    if (action) action(time);
}

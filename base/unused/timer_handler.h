#pragma once
#include "base/timer.h"
#include <map>

// Not used yet: panels and businesses have Core().Timer() (core/app/core_util.h).
// One-shot timers of a panel or business, each with a key: starting one cancels a running one with the same
// key. They use the timers of the owner's universe and end with it.
class TimerHandler final : public Object {
public:
    explicit TimerHandler(Ref<ITimerUtil> timers) : timers_(std::move(timers)) {}

    // If the action starts a timer under its own key, that timer ends with the action.
    void AddTimer(int key, int milliseconds, const Callback<void()>& action);
    bool RemoveTimerAction(int key);   // false if there is none
    void Clear();

private:
    struct TimerAction final : Object {
        Weak<TimerHandler> handler;
        int key = 0;
        Callback<void()> action;
        Ref<ITimer> timer;
        void OnTime();
    };

    ~TimerHandler() override { Clear(); }

    const Ref<ITimerUtil> timers_;
    std::map<int, Ref<TimerAction>> actions_;
};

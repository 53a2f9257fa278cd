#pragma once
#include "base/timer.h"
#include <map>

// One-shot timers of a panel or business under keys of its own: starting one cancels the one that runs under
// the same key. They run on the timers of the owner's universe and end with it.
class TimerHandler final : public Object {
public:
    explicit TimerHandler(Ref<ITimerUtil> timers) : timers_(std::move(timers)) {}

    // A timer that the action itself starts under its own key ends with the action.
    void AddTimer(int key, int milliseconds, const Callback<void()>& action);
    bool RemoveTimerAction(int key);   // false when there is none
    void Clear();

private:
    struct TimerAction final : Object {
        Weak<TimerHandler> handler;
        int key = 0;
        Callback<void()> action;
        Ref<ITimer> timer;
        void OnTime(int);
    };
    ~TimerHandler() override { Clear(); }

    const Ref<ITimerUtil> timers_;
    std::map<int, Ref<TimerAction>> actions_;
};

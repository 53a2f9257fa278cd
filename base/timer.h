#pragma once
#include "base/callback.h"
#include "base/pooled_list.h"
#include <vector>

// Gets the time left, in milliseconds: 0 or what the timer ran over.
using TimePassedDelegate = Callback<void(int)>;

// A countdown in milliseconds, made by a timer manager. It fires in the update after the one in which it ran
// down; a looping one then starts again at its full time, so that a long frame fires it no more than once.
class Timer final : public Object {
public:
    Timer(int expire, const TimePassedDelegate& callback, bool loop)
        : expire_(expire), current_(expire), loop_(loop) {
        AddCallBack(callback);
    }

    void AddCallBack(const TimePassedDelegate& callback) {
        if (callback) callbacks_.push_back(callback);
    }
    void RemoveAllCallBack() { callbacks_.clear(); }

    void Reset(int expire) { expire_ = current_ = expire; }
    void Stop() { stop_ = true; }
    void Restart() {
        stop_ = false;
        current_ = expire_;
    }
    void Clear();   // for good: it neither counts nor fires any more

    bool Passed() const { return current_ < 1; }
    int Expire() const { return expire_; }
    int Left() const { return current_; }
    bool Loop() const { return loop_; }
    bool IsStop() const { return stop_; }
    bool IsRecycled() const { return recycled_; }   // removed or cleared

private:
    friend class TimerManagerBase;
    void Update(int elapseTime) { current_ -= elapseTime; }
    void Invoke();
    bool Forgotten() const;   // everybody it would call is gone

    int expire_, current_;
    bool loop_, stop_ = false, recycled_ = false;
    std::vector<TimePassedDelegate> callbacks_;
};
using ITimer = Timer;

// Timers that share an owner. Every manager runs by itself in the main loop, in the order in which they were
// made, and its timers in the order of their slots. Made by make<>(); whatever a timer calls may add and
// remove timers, and drop the manager.
class TimerManagerBase : public Object {
public:
    TimerManagerBase();

    Ref<ITimer> AddTimer(int expire, const TimePassedDelegate& timePassedCallback, bool loop = false);
    void RemoveTimer(const Ref<ITimer>& timer);
    void ResetTimer(const Ref<ITimer>& timer, int expire) {
        if (timer) timer->Reset(expire);
    }
    void Update(float elapseTime);   // in seconds, as the frame's time comes
    void Clear();
    virtual void Dispose() { Clear(); }

    static void StaticUpdate(float elapseTime);   // all managers
    static void StaticDispose();                  // takes all timers away, and leaves the managers

protected:
    ~TimerManagerBase() override { LeaveGroup(); }
    void LeaveGroup();

private:
    TPooledList<Ref<Timer>> timers_;
};
using ITimerUtil = TimerManagerBase;

// The timers of the whole program.
class TimerManager final : public TimerManagerBase {
public:
    static TimerManager& Instance();
};

// The timers of one universe; once that has gone, nothing that is still added to them ever fires.
class SceneTimerProxy final : public TimerManagerBase {
public:
    void Dispose() override {
        Clear();
        LeaveGroup();
    }
};

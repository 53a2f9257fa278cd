#pragma once
#include "base/callback.h"
#include "base/pooled_list.h"
#include <vector>

// Receives the time left, in milliseconds: 0, or negative if the timer overran.
using TimePassedDelegate = Callback<void(int)>;

// A countdown in milliseconds, created by a timer manager. It fires in the update after the one in which it
// ran out. A looping timer then restarts with its full time, so that a long frame fires it only once.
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

    void Clear();   // stops it for good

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
    bool IsOrphaned() const;   // all objects that it would call are gone

    int expire_, current_;
    bool loop_, stop_ = false, recycled_ = false;
    std::vector<TimePassedDelegate> callbacks_;
};

using ITimer = Timer;

// Timers that share an owner. The main loop updates all managers, in the order in which they were created,
// and their timers in the order of their slots. Created by make<>(); a timer's callback may add and remove
// timers, and drop the manager.
class TimerManagerBase : public Object {
public:
    TimerManagerBase();

    Ref<ITimer> AddTimer(int expire, const TimePassedDelegate& timePassedCallback, bool loop = false);
    void RemoveTimer(const Ref<ITimer>& timer);

    void ResetTimer(const Ref<ITimer>& timer, int expire) {
        if (timer) timer->Reset(expire);
    }

    void Update(float elapseTime);   // in seconds, like the frame's time
    void Clear();
    virtual void Dispose() { Clear(); }

    static void StaticUpdate(float elapseTime);   // all managers
    static void StaticDispose();                  // removes all timers, but keeps the managers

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

// The timers of one universe. Once the universe is gone, timers that are still added never fire.
class SceneTimerProxy final : public TimerManagerBase {
public:
    void Dispose() override {
        Clear();
        LeaveGroup();
    }
};

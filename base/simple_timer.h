#pragma once
#include "base/game_time.h"
#include "base/timer.h"

// A countdown of one business, panel or row, whose owner calls OnUpdate() every frame. It compares a clock
// with an end time, so it stays right however rarely it is updated.
class ClientSimpleTimer {
public:
    ClientSimpleTimer() : ClientSimpleTimer(Clocks::Client()) {}

    // The countdown starts at the next update. If one is already running, it keeps its end time, and only
    // gets the new callback, `time` and `isLoop`. The callback receives `time`.
    void OnStart(int time, const TimePassedDelegate& callback, bool isLoop = false);

    void OnStop() {
        OnStart(0, {});
        starting_ = false;
        endTime_ = 0;
    }

    void Clear() { OnStop(); }

    void Restart() {
        starting_ = true;
        endTime_ = 0;
    }

    void OnUpdate(float elapse = 0);

    std::int64_t Now() const { return clock_.Now(); }
    bool IsRunning() const { return endTime_ > 0; }
    bool Running() const { return IsRunning(); }
    std::int64_t LifeTime() const { return IsRunning() ? endTime_ - Now() : 0; }

protected:
    explicit ClientSimpleTimer(const IGameTime& clock) : clock_(clock) {}

private:
    const IGameTime& clock_;
    std::int64_t endTime_ = 0;
    int totalTime_ = 0;   // in milliseconds; below 1 it never runs
    bool isLoop_ = false, starting_ = false;
    TimePassedDelegate action_;
};

using ISimpleTimer = ClientSimpleTimer;   // the type that owners use, whatever the clock

// A countdown that follows the battle's clock.
class BattleSimpleTimer final : public ClientSimpleTimer {
public:
    BattleSimpleTimer() : ClientSimpleTimer(Clocks::Battle()) {}
};

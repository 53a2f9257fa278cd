#pragma once
#include "base/callback.h"
#include <cstdint>
#include <vector>

// Calls back once, after a given time on its clock; see BaseTime::AddAlarm.
class Alarm final : public Object {
public:
    Alarm(std::int64_t time, Callback<void(Alarm&)> invoke) : left_(-time), invoke_(std::move(invoke)) {}

    bool Enable() const { return enable_; }       // still waiting, or calling back just now
    bool Expired() const { return expired_; }     // it has fired
    std::int64_t Left() const { return left_; }   // negative while it waits
    void Off() { enable_ = false; }
    void Update(int elapse);

private:
    std::int64_t left_;
    Callback<void(Alarm&)> invoke_;
    bool enable_ = true, expired_ = false;
};

// A clock of the game, in milliseconds. It stands still between its ticks, so that everything within a frame
// sees the same time.
class BaseTime {
public:
    virtual ~BaseTime() = default;

    std::int64_t Now() const { return now_; }
    std::int64_t NowSeconds() const { return now_ / 1000; }
    int Elapse() const { return elapse_; }   // milliseconds between the last two ticks
    int Frame() const { return frame_; }   // ticks since it was set; for Clocks::Battle(), the server's frame

    void Init();                                                    // restarts at 0 and removes all alarms
    virtual void Calibration(std::int64_t time) { Set(time, 0); }   // sets Now(); alarms are not affected
    virtual void Update();   // makes a tick; the first one after a pause covers all of it
    void Dispose() { alarms_.clear(); }

    bool Passed(std::int64_t time) const { return now_ >= time; }
    int Pass(std::int64_t time) const { return int(now_ - time); }   // milliseconds since `time`, in 32 bits
    int Left(std::int64_t time) const { return int(time - now_); }   // milliseconds until `time`

    // Fires in the tick in which `time` milliseconds have passed, but not before the next one. If an alarm's
    // callback adds it, the current tick already counts.
    Ref<Alarm> AddAlarm(std::int64_t time, const Callback<void(Alarm&)>& func);

    void RemoveAlarm(const Ref<Alarm>& alarm) {
        if (alarm) alarm->Off();
    }

protected:
    // The time that the clock follows, in milliseconds. Only differences matter, and it may wrap around.
    virtual std::uint32_t GetMillionSeconds() const = 0;
    void Set(std::int64_t time, int frame);
    void Tick();

    int frame_ = 0;

private:
    std::uint32_t lastTick_ = 0;
    int elapse_ = 0;
    std::int64_t now_ = 0;
    std::vector<Ref<Alarm>> alarms_;
};

using IGameTime = BaseTime;

// Follows real time.
class RealTime final : public BaseTime {
public:
    RealTime() { Calibration(0); }

private:
    std::uint32_t GetMillionSeconds() const override;
};

// Follows the frames of the battle server.
class VirtualTime final : public BaseTime {
public:
    static constexpr int ONE_FRAME_TIME = 50;   // milliseconds; the server and all clients count with it

    void Calibration(std::int64_t time) override { Set(time, int(time / ONE_FRAME_TIME)); }
    void Update() override {}
    void OnFrame(std::uint32_t frameNum);

private:
    std::uint32_t GetMillionSeconds() const override { return std::uint32_t(frame_) * ONE_FRAME_TIME; }
};

// The clocks that everybody reads. The main loop ticks the first two, the battle's frames tick the third.
struct Clocks {
    static RealTime& Client();      // since the start
    static RealTime& Lobby();       // the lobby server's time, since 1970-01-01 00:00 UTC
    static VirtualTime& Battle();   // since the battle's start
};

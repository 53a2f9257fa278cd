#pragma once
#include "base/callback.h"
#include <cstdint>
#include <vector>

// Calls back once, when so much time has passed on its clock; see BaseTime::AddAlarm.
class Alarm final : public Object {
public:
    Alarm(std::int64_t time, Callback<void(Alarm&)> invoke) : left_(-time), invoke_(std::move(invoke)) {}

    bool Enable() const { return enable_; }       // still waiting, or in its call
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
    int Elapse() const { return elapse_; }   // between the last two ticks
    int Frame() const { return frame_; }     // ticks since it was set

    void Init();                                                    // begins again at 0, without alarms
    virtual void Calibration(std::int64_t time) { Set(time, 0); }   // sets Now(); alarms go on as before
    virtual void Update();   // a tick; the first one after a pause covers all of it
    void Dispose() { alarms_.clear(); }

    bool Passed(std::int64_t time) const { return now_ >= time; }
    int Pass(std::int64_t time) const { return int(now_ - time); }   // since then, in 32 bits
    int Left(std::int64_t time) const { return int(time - now_); }   // until then

    // Fires in the tick that completes `time`, at the earliest in the next one.
    Ref<Alarm> AddAlarm(std::int64_t time, const Callback<void(Alarm&)>& func);
    void RemoveAlarm(const Ref<Alarm>& alarm) {
        if (alarm) alarm->Off();
    }

protected:
    // What the clock counts by; only differences matter, and it may wrap around.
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

// Goes with the real time.
class RealTime final : public BaseTime {
public:
    RealTime() { Calibration(0); }

private:
    std::uint32_t GetMillionSeconds() const override;
};

// Goes with the frames of the battle server.
class VirtualTime final : public BaseTime {
public:
    static constexpr int ONE_FRAME_TIME = 50;

    void Calibration(std::int64_t time) override { Set(time, int(time / ONE_FRAME_TIME)); }
    void Update() override {}
    void OnFrame(std::uint32_t frameNum);

private:
    std::uint32_t GetMillionSeconds() const override { return std::uint32_t(frame_) * ONE_FRAME_TIME; }
};

// The clocks that everybody reads. The main loop ticks the first two, the battle's messages the third.
struct Clocks {
    static RealTime& Client();      // since the start
    static RealTime& Lobby();       // the lobby server's time, since 1970-01-01 00:00 UTC
    static VirtualTime& Battle();   // since the battle's start
};

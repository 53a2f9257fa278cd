/*
 * Reads the steady and the UTC clock in milliseconds, or two stored counters while a FakeTime has
 * switched faked on.
 */
#include "base/system_time.h"
#include <atomic>
#include <chrono>

namespace {
std::atomic<bool> faked;
std::atomic<std::int64_t> fakeSteady, fakeUtc;

template <class Clock> std::int64_t Read() {
    using std::chrono::milliseconds;
    // Rounds down even before the epoch: -0.5 ms becomes -1, where a cast would give 0.
    return std::chrono::floor<milliseconds>(Clock::now().time_since_epoch()).count();
}
}   // namespace

std::int64_t SystemTime::Steady() { return faked ? fakeSteady.load() : Read<std::chrono::steady_clock>(); }
std::int64_t SystemTime::Utc() { return faked ? fakeUtc.load() : Read<std::chrono::system_clock>(); }

FakeTime::FakeTime(std::int64_t utc) {
    // Read while faked is still off, so steady time goes on from the real clock.
    fakeSteady = SystemTime::Steady();
    fakeUtc = utc;
    faked = true;
}

FakeTime::~FakeTime() { faked = false; }

void FakeTime::Pass(std::int64_t milliseconds) {
    fakeSteady += milliseconds;
    fakeUtc += milliseconds;
}

void FakeTime::Sleep(std::int64_t milliseconds) { fakeUtc += milliseconds; }

#pragma once
#include <cstdint>

// Real time, in milliseconds. Everything that depends on it asks here, so that tests can stop the clock.
class SystemTime {
public:
    static std::int64_t Steady();   // since an arbitrary moment; nobody sets this clock
    static std::int64_t Utc();      // since 1970-01-01 00:00:00 UTC, as the device's clock is set
    static std::int64_t UtcSeconds() { return Utc() / 1000; }
};

// Stops the clock for as long as it lives; only its functions move it on. For tests.
class FakeTime {
public:
    explicit FakeTime(std::int64_t utc = 0);
    ~FakeTime();
    void Pass(std::int64_t milliseconds);
    void Sleep(std::int64_t milliseconds);   // the device sleeps: Utc() moves on, Steady() doesn't
};

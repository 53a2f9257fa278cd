#pragma once
#include <cstdint>

// Where real time comes from, in milliseconds; what depends on it asks here, so that tests can hold it still.
class SystemTime {
public:
    static std::int64_t Steady();   // since some moment; nobody sets this clock
    static std::int64_t Utc();      // since 1970-01-01 00:00:00 UTC, as the device's clock is set
};

// While it lives, time passes only by its hand. For tests.
class FakeTime {
public:
    explicit FakeTime(std::int64_t utc = 0);
    ~FakeTime();
    void Pass(std::int64_t milliseconds);
    void Sleep(std::int64_t milliseconds);   // the device does, and with it the steady clock
};

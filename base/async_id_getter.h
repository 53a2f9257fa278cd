#pragma once
#include <cstdint>

// Numbers asynchronous load requests, starting at 1000.
class AsyncIDGetter {
public:
    static std::int32_t Get() { return next_++; }

private:
    static inline std::int32_t next_ = 1000;
};

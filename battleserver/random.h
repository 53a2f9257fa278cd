#pragma once
#include <cstdint>

// A battle's own random numbers: the same seed gives the same battle on every machine.
struct Random {
    std::uint64_t state = 1;
    std::uint32_t Next();
    int Below(int limit);   // 0 to limit - 1
};

/*
 * Steps a 64-bit counter, mixes its bits, and scales the upper half to a range by multiplying
 * instead of taking a remainder.
 */
#include "battleserver/random.h"

std::uint32_t Random::Next() {
    std::uint64_t mixed = state += 0x9e3779b97f4a7c15;
    mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
    return static_cast<std::uint32_t>(mixed >> 32);
}

int Random::Below(int limit) {
    return static_cast<int>(static_cast<std::uint64_t>(Next()) * static_cast<std::uint64_t>(limit) >> 32);
}

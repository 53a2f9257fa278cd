#pragma once
#include <cstdint>
#include <vector>

// How a number of both sides went: the lines that spectators see.
struct SituationAnalyticalData {
    struct AnalyticalData {
        std::int64_t time = 0;
        int dValue = 0;      // what the blue side is ahead
        int bossEvent = 0;   // 2: the boss fell, 1: a smaller one; below 0: to the red side
    };
    std::vector<AnalyticalData> listData;
    std::int64_t MaxTime = 0;
    int BlueteamTotalValue = 0, RedteamTotalValue = 0;

    int MaxDValue() const { return maxDValue_; }
    void SetMaxDValue(int difference) {   // leaves room above it
        if (difference > maxDValue_) maxDValue_ = difference + 200;
    }

private:
    int maxDValue_ = 400;
};

#pragma once
#include <cstdint>
#include <vector>

// How the difference between the sides changed during a battle: a line that referees see.
struct SituationAnalyticalData {
    struct AnalyticalData {
        std::int64_t time = 0;
        int dValue = 0;      // the blue side's lead
        int bossEvent = 0;   // 2: the boss was killed, 1: a smaller one; negative: by the red side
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

#pragma once
#include "base/singleton.h"
#include <map>

// How the battle that has just been fought ended, until the next one begins.
enum EHONORTYPE {   // bits
    EHONOR_NONE = 0,
    EHONOR_MVP = 1,
    EHONOR_PODI = 2,
    EHONOR_PIANJIANG = 4,
    EHONOR_POYING = 8,
    EHONOR_FUHAO = 16,
    EHONOR_YINGLING = 32,
    EHONOR_XISHENG = 64,
    EHONOR_KILLMINION = 4096,
    EHONOR_DAMAGE = 8192
};
struct TotalBattleInfo {
    int TotalKill = 0, TotalBekill = 0, TotalAssist = 0;
};
struct StatisticsResultData {
    void AddUserHonor(std::uint32_t player, EHONORTYPE honor) { honors_[player] |= honor; }
    int GetUserHonor(std::uint32_t player) const {
        const auto found = honors_.find(player);
        return found == honors_.end() ? 0 : found->second;
    }
    TotalBattleInfo WinTotalBattleInfo, LoseTotalBattleInfo;

private:
    std::map<std::uint32_t, int> honors_;   // by the players' ids in the battle
};
struct BattleEndData {
    StatisticsResultData statisticsResultData;
};
class BattleResultData : public TSingleton<BattleResultData> {
public:
    BattleEndData battleEndData;
};

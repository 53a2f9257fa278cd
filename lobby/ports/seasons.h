#pragma once
#include "core/app/port.h"
#include <optional>
#include <vector>

// TODO(seasons): asked of them and of the ladder, see core/app/port.h.
namespace Ports {
PORT(NewSeasonMgr, SetSeason, void(int id, int beginTime));
PORT(NewSeasonMgr, IsNewSeason, std::optional<bool>());   // none: the season isn't known

namespace LadderDataManager {
struct Reward {
    int index, ladderLevel;
};
}   // namespace LadderDataManager
PORT(NewSeasonMgr, CurSeasonId, int());
PORT(NewSeasonMgr, IsNewSeasonFor, bool(int showDays));   // it began so many days ago, or less

// What is given for reaching a level of the ladder.
struct LadderRewardInfo {
    struct LadderRewardItem {
        int type, data, num;   // 5: a hero, 4: a rune, else an item; its id, and how many
    };
    int ladderLevel = 0;
    std::vector<LadderRewardItem> rewardItems;
};
PORT(LadderDataManager, GetRewardInfo, std::optional<LadderRewardInfo>(int index));
PORT(LadderDataManager, GetFirstEnableRewardIndex, int());
PORT(LadderDataManager, GetImportantRewardInfo, int());   // the index of the season's great one
PORT(LadderDataManager, ReachRankTimes, int());           // how often a reward can be taken still
PORT(LadderDataManager, GetNearestBattleStreakTimes, int());
PORT(LadderDataManager, NotReceiveLadderReward, bool());
PORT(LadderDataManager, GetRewardInfoByRankLevel, std::optional<Reward>(int rankLevel));
PORT(LadderDataManager, IsReceived, bool(int index));
PORT(LadderDataManager, SetRewardIndex, void(int index));
}   // namespace Ports

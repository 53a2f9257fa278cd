#pragma once
#include "core/app/port.h"
#include <optional>

// TODO(seasons): asked of them and of the ladder, see core/app/port.h.
namespace Ports {
PORT(NewSeasonMgr, SetSeason, void(int id, int beginTime));
PORT(NewSeasonMgr, IsNewSeason, std::optional<bool>());   // none: the season isn't known

namespace LadderDataManager {
struct Reward {
    int index, ladderLevel;
};
}   // namespace LadderDataManager
PORT(LadderDataManager, NotReceiveLadderReward, bool());
PORT(LadderDataManager, GetRewardInfoByRankLevel, std::optional<Reward>(int rankLevel));
PORT(LadderDataManager, IsReceived, bool(int index));
PORT(LadderDataManager, SetRewardIndex, void(int index));
}   // namespace Ports

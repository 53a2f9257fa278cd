#pragma once
#include "core/app/port.h"
#include "lobby/profile/society.h"
#include <optional>
#include <string>
#include <vector>

// TODO(achievements): asked of them and of medals, see core/app/port.h.
namespace Ports {
PORT(AchievementMgr, ListAchievementNumbersCount, int());         // rewards to take
PORT(AchievementMgr, TogglesTypeRedPoint, std::vector<char>());   // of the five kinds of achievements

struct MedalData {
    std::string MedalName, MedalDes, MedalPath;
};
PORT(NamePlateMedalDataMgr, GetMedalData, std::optional<NpMedalData>(int id));
PORT(NamePlateMedalDataMgr, GetMedalPath, std::optional<std::string>(int id));   // its picture
PORT(NamePlateMedalDataMgr, HasMedalToShow, bool());   // completed, and no other is being shown
PORT(NamePlateMedalDataMgr, TakeMedal, std::optional<MedalData>());   // of completeMedalShowQueue
PORT(NamePlateMedalDataMgr, HasMedals, bool());
PORT(NamePlateMedalDataMgr, ClearMedals, void());
PORT(NamePlateMedalDataMgr, SetInShow, void(bool));
}   // namespace Ports

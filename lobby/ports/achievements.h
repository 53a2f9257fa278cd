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
PORT(NamePlateMedalDataMgr, InShow, bool());
// Told by the lobby: medals that the player has, in seconds since 1970, and how far he is with the others.
PORT(NamePlateMedalDataMgr, ClearGotMedalData, void());
PORT(NamePlateMedalDataMgr, SetGotMedalData, void(int id, int completeTime));
PORT(NamePlateMedalDataMgr, SetNewMedalData, void(int id));   // he hasn't seen it yet
PORT(NamePlateMedalDataMgr, ClearMedalTask, void());
PORT(NamePlateMedalDataMgr, SetMedalTask,
     void(int id, std::optional<int> num, std::optional<int> flag));   // what isn't told stays
}   // namespace Ports

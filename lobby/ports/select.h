#pragma once
#include "core/app/port.h"
#include <string>
#include <vector>

// TODO(select): asked of the choice of heroes, see core/app/port.h.
namespace Ports {
PORT(RecommendWayMgr, ClearAllSelectWay, void());   // the lanes that the player's team has chosen
PORT(RecommendWayMgr, AddSelectData, void(int way, const std::string& summonerUid, int heroId));
PORT(RecommendWayMgr, LacksWayView, bool(int way));   // it can't be shown
PORT(LobbyBPHelper, ClearBPData, void());
PORT(TalentSkillsMgr, GetTalentLs, std::vector<int>(int roomType, int maxPlayerNum));
}   // namespace Ports

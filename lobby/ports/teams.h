#pragma once
#include "core/app/port.h"
#include <optional>
#include <string>

// TODO(teams): asked of battle teams, see core/app/port.h.
namespace Ports {
namespace BattleTeamDataMgr {
enum TeamMemberStatus { NONE = -1, Captain = 1, ViceCaptain, Member };
}
PORT(BattleTeamDataMgr, TeamMemberStatus, std::optional<int>());   // none: he has no team
PORT(BattleTeamDataMgr, QueryCamp, int());   // of the team whose battle is looked at; -1: unknown
PORT(BattleTeamDataMgr, LevelLimit, int());
PORT(BattleTeamDataMgr, HeroNumLimit, int());
PORT(BattleTeamDataMgr, IsNeedWarm, bool());
PORT(BattleTeamDataMgr, IsInfoRedPoint, bool());
PORT(BattleTeamDataMgr, IsInfoMgrRedPoint, bool());
PORT(BattleTeamDataMgr, IsHaveApplyListToHandle, bool());
PORT(BattleTeamDataMgr, SpecialName, std::optional<std::string>(int cpStep));   // of that session
PORT(BattleTeamDataMgr, GetMedal, std::optional<std::string>(int id));          // its picture
// LOBBYBATTLETEAM_MATCHLISTRESPONSE answers, with the tournament's id.
PORT(BattleTeamMsgMgr, QueryCustomMatchListMsg, void(int tournamentId));
}   // namespace Ports

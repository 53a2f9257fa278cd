#pragma once
#include "core/app/port.h"
#include "lobby/players/summoner_info.h"
#include "lobby/profile/observe_user_info.h"
#include <optional>
#include <string>
#include <vector>

// TODO(teams): asked of battle teams, see core/app/port.h.
namespace Ports {
namespace BattleTeamDataMgr {
enum TeamMemberStatus { NONE = -1, Captain = 1, ViceCaptain, Member };
}
PORT(BattleTeamDataMgr, TeamID, std::string());                    // of the player's; empty: he has none
PORT(BattleTeamDataMgr, TeamNames, SimpleTeamData());              // its names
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
PORT(BattleTeamMsgMgr, SendQueryOtherBattleTeamDataToServer, void(const std::string& teamId));

struct TeamMemberMsg {   // of the player's team
    std::string roleID, name, headImg, headBox;
    int vip = 0, headgrear = 0, sex = 0, societyType = 0, rankLevel = 0, ladderStatus = 0;
    SummonerState state{};
    int memberStatus = BattleTeamDataMgr::NONE;
    int punishTime = 0, forbidTime = 0, lastLogout = 0, time = 0;   // as in SummonerInfo
};
PORT(BattleTeamMemberMgr, MemberList, std::vector<TeamMemberMsg>());
}   // namespace Ports

#pragma once
#include "core/app/port.h"
#include <cstdint>
#include <string>

// TODO(tournaments): asked of them, see core/app/port.h.
namespace Ports {
namespace TournamentSettingMsgMgr {
enum CpRoomState { InCunstructTeam = 1, InSelectHero };
struct ActiveMsg {
    bool IsHaveApplyTeam = false;
    int roomState = 0;
    std::int64_t startTime = 0;   // of the room, in seconds
};
}   // namespace TournamentSettingMsgMgr
PORT(TournamentSettingMsgMgr, TournamentId, int());   // of the one that runs; 0: none does
PORT(TournamentSettingMsgMgr, CurrentActiveMsg, ActiveMsg());
PORT(TournamentSettingMsgMgr, IsHaveActiveMsg, bool());
PORT(TournamentSettingMsgMgr, CanShowRedPoint, bool());
PORT(TournamentSettingMsgMgr, CanShowMsgRedPoint, bool());
PORT(TournamentSettingMsgMgr, CanShowMainNewRedPoint, bool());
PORT(TournamentSettingMsgMgr, StartRedPointTimeMachine, void());
PORT(TournamentSettingMsgMgr, EndRedPointTimeMachine, void());
PORT(BattleTeamMatchSessionMgr, HaveSteps, bool(int tournamentId));        // it has sessions to play in
PORT(CompetitionEndDataMgr, IsBattleCpGame, bool());   // the last battle was one of a tournament
PORT(LobbyTournamentPopUnit, OnPop, bool(const std::string& panelName));   // as LobbyActivityPopUnit
}   // namespace Ports

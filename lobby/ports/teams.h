#pragma once
#include "core/app/port.h"
#include <optional>
#include <string>

// TODO(tournaments): asked of them, see core/app/port.h.
namespace Ports {
PORT(BattleTeamDataMgr, SpecialName, std::optional<std::string>(int cpStep));   // of that session
// LOBBYBATTLETEAM_MATCHLISTRESPONSE answers, with the tournament's id.
PORT(BattleTeamMsgMgr, QueryCustomMatchListMsg, void(int tournamentId));
}   // namespace Ports

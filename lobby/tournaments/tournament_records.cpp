#include "lobby/tournaments/tournament_records.h"
#include "base/put_by_key.h"
#include <algorithm>

using Session = BattleTeamTournamentSession;

const SessionJoinTeamInfo* Session::GetSessionInfoByTeamID(const std::string& teamId) const {
    const auto team = std::ranges::find(JoinTeams, teamId, &SessionJoinTeamInfo::TeamId);
    return team == JoinTeams.end() ? nullptr : &*team;
}
const SessionJoinTeamInfo* Session::GetSessionInfoExceptTeamID(const std::string& teamId) const {
    const auto team =
        std::ranges::find_if(JoinTeams, [&](const auto& joined) { return joined.TeamId != teamId; });
    return team == JoinTeams.end() ? nullptr : &*team;
}
void BattleTeamTournament::SortSession() {
    std::ranges::stable_sort(Sessions, {}, [](const Session& session) {
        return std::pair(session.SessionType, -session.JoinDateTime);
    });
}

using Records = BattleTeamTournamentDataMgr;

BattleTeamTournament* Records::GetOneTournament(int id) {
    const auto known = std::ranges::find(tournaments_, id, &BattleTeamTournament::TournamentID);
    return known == tournaments_.end() ? nullptr : &*known;
}
void Records::AddTournament(BattleTeamTournament tournament) {
    PutByKey(tournaments_, std::move(tournament), &BattleTeamTournament::TournamentID);
}

int BattleTeamRankDataMgr::OrderOf(const std::string& teamId) const {
    const auto team = std::ranges::find(AllRankData, teamId, &TournamentTeam::TeamId);
    return team == AllRankData.end() ? 0 : int(team - AllRankData.begin()) + 1;
}

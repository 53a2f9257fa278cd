/*
 * Looks up teams, past tournaments and ranks by id in plain lists. The pointers returned lead into
 * those lists, so they hold only until the list changes; null means not found.
 */
#include "lobby/tournaments/tournament_records.h"
#include "base/put_by_key.h"
#include <algorithm>

const SessionJoinTeamInfo*
BattleTeamTournamentSession::GetSessionInfoByTeamID(const std::string& teamId) const {
    const auto team = std::ranges::find(JoinTeams, teamId, &SessionJoinTeamInfo::TeamId);
    return team == JoinTeams.end() ? nullptr : &*team;
}

const SessionJoinTeamInfo*
BattleTeamTournamentSession::GetSessionInfoExceptTeamID(const std::string& teamId) const {
    // Gives the opponent in a match of two; with more teams, the first other one.
    const auto team =
        std::ranges::find_if(JoinTeams, [&](const auto& joined) { return joined.TeamId != teamId; });
    return team == JoinTeams.end() ? nullptr : &*team;
}

void BattleTeamTournament::SortSession() {
    // Later stages come first, and within a stage the latest battle: stage 4 at 100, 4 at 200, 1
    // at 300 become 1, 4 at 200, 4 at 100.
    std::ranges::stable_sort(Sessions, {}, [](const BattleTeamTournamentSession& session) {
        return std::pair(session.SessionType, -session.JoinDateTime);
    });
}

BattleTeamTournament* BattleTeamTournamentDataMgr::GetOneTournament(int id) {
    const auto found = std::ranges::find(tournaments_, id, &BattleTeamTournament::TournamentID);
    return found == tournaments_.end() ? nullptr : &*found;
}

void BattleTeamTournamentDataMgr::AddTournament(BattleTeamTournament tournament) {
    PutByKey(tournaments_, std::move(tournament), &BattleTeamTournament::TournamentID);
}

// Ranks start at 1; 0 means that the team isn't in the list.
int BattleTeamRankDataMgr::RankOf(const std::string& teamId) const {
    const auto team = std::ranges::find(AllRankData, teamId, &TournamentTeam::TeamId);
    return team == AllRankData.end() ? 0 : int(team - AllRankData.begin()) + 1;
}

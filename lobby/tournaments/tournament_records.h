#pragma once
#include "lobby/tournaments/tournament_model.h"

// Tournament data that the lobby sends on request: pairings, teams' records, the best teams.

// The pairings of a tournament, by stage. Rooms are created for those that are waiting.
class BattleTeamMatchSessionMgr : public TSingleton<BattleTeamMatchSessionMgr> {
public:
    using FlagState = CpMatchState;
    using enum CpMatchState;

    struct BattleSessionPairs {
        std::string VsId;
        FlagState Flag{};
        std::vector<TournamentTeam> teamMsg;   // both teams
    };

    // The final comes last.
    using MatchCompetition = std::map<int, std::vector<BattleSessionPairs>, std::greater<>>;

    MatchCompetition& CompetitionFor(int cpId) { return competitions_[cpId]; }   // or the existing one

    const MatchCompetition* FindCompetition(int cpId) const {   // null if not known
        const auto found = competitions_.find(cpId);
        return found == competitions_.end() ? nullptr : &found->second;
    }

private:
    std::map<int, MatchCompetition> competitions_;
};

// The matches of one team, for its screen.
struct SessionJoinTeamInfo : TournamentTeam {
    bool isWin = false;
    int killNum = 0, Camp = -1;
};

struct BattleTeamTournamentSession {
    int SessionType = 0;
    std::string BattleId;   // id of its record
    std::vector<SessionJoinTeamInfo> JoinTeams;
    std::int64_t JoinDateTime = 0;   // seconds since 1970
    // Null if there is none.
    const SessionJoinTeamInfo* GetSessionInfoByTeamID(const std::string& teamId) const;
    const SessionJoinTeamInfo* GetSessionInfoExceptTeamID(const std::string& teamId) const;
};

struct BattleTeamTournament {
    int TournamentID = 0, Ranking = 0;                  // Ranking 0: no place
    std::int64_t OpenDateTime = 0, CloseDateTime = 0;   // seconds since 1970
    std::vector<BattleTeamTournamentSession> Sessions;
    void SortSession();   // the final first, then latest first
};

class BattleTeamTournamentDataMgr : public TSingleton<BattleTeamTournamentDataMgr> {
public:
    bool CanContinueQuery = false;   // there may be more pages
    int QueryOffSet = 0;             // for the next page

    const std::vector<BattleTeamTournament>& Tournament() const { return tournaments_; }
    void AddTournament(BattleTeamTournament tournament);   // replaces the one with the same id
    BattleTeamTournament* GetOneTournament(int id);        // null if not known
    void Clear() { tournaments_.clear(); }

private:
    std::vector<BattleTeamTournament> tournaments_;
};

// The best teams, best first.
class BattleTeamRankDataMgr : public TSingleton<BattleTeamRankDataMgr> {
public:
    std::vector<TournamentTeam> AllRankData;
    int RankOf(const std::string& teamId) const;   // starting at 1; 0 if not found
    void Clear() { AllRankData.clear(); }
};

#pragma once
#include "lobby/tournaments/tournament_model.h"

// What the lobby tells of tournaments on request: who meets whom, what a team has done, who is the best.

// Who meets in a tournament, by its stages. Rooms are made for those who wait.
class BattleTeamMatchSessionMgr : public TSingleton<BattleTeamMatchSessionMgr> {
public:
    enum FlagState { BeEmpty = 1, BeBye, BeWaiting, BeOver };
    struct BattleSessionPairs {
        std::string VsId;
        int Flag = 0;
        std::vector<TournamentTeam> teamMsg;   // two
    };
    using MatchCompetition =
        std::map<int, std::vector<BattleSessionPairs>, std::greater<>>;   // the final last

    MatchCompetition& CreateOnCompetition(int cpId) { return competitions_[cpId]; }   // or the one there is
    const MatchCompetition* HaveMatchCompetition(int cpId) const {                    // null: it isn't known
        const auto known = competitions_.find(cpId);
        return known == competitions_.end() ? nullptr : &known->second;
    }

private:
    std::map<int, MatchCompetition> competitions_;
};

// What one team has played, as its screen shows it.
struct SessionJoinTeamInfo : TournamentTeam {
    bool isWin = false;
    int killNum = 0, Camp = -1;
};
struct BattleTeamTournamentSession {
    int SessionType = 0;
    std::string BattleId;   // of its record
    std::vector<SessionJoinTeamInfo> JoinTeams;
    std::int64_t JoinDateTime = 0;   // seconds since 1970
    // Null: there is none.
    const SessionJoinTeamInfo* GetSessionInfoByTeamID(const std::string& teamId) const;
    const SessionJoinTeamInfo* GetSessionInfoExceptTeamID(const std::string& teamId) const;
};
struct BattleTeamTournament {
    int TournamentID = 0, Ranking = 0;                  // 0: no place
    std::int64_t OpenDateTime = 0, CloseDateTime = 0;   // seconds since 1970
    std::vector<BattleTeamTournamentSession> Sessions;
    void SortSession();   // the final first, of the others the latest
};
class BattleTeamTournamentDataMgr : public TSingleton<BattleTeamTournamentDataMgr> {
public:
    bool CanContinueQuery = false;   // there may be more
    int QueryOffSet = 0;             // of the next page

    const std::vector<BattleTeamTournament>& Tournament() const { return tournaments_; }
    void AddTournament(BattleTeamTournament tournament);   // in place of the one with its id
    BattleTeamTournament* GetOneTournament(int id);        // null: it isn't known
    void Clear() { tournaments_.clear(); }

private:
    std::vector<BattleTeamTournament> tournaments_;
};

// The best teams, the first one first.
class BattleTeamRankDataMgr : public TSingleton<BattleTeamRankDataMgr> {
public:
    std::vector<TournamentTeam> AllRankData;
    int OrderOf(const std::string& teamId) const;   // from 1; 0: it isn't among them
    void Clear() { AllRankData.clear(); }
};

#pragma once
#include "base/date_time.h"
#include "base/singleton.h"
#include "base/timer.h"
#include "engine/text/told_text.h"
#include "protocol/messages/room_types.h"
#include "protocol/messages/team_types.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

// Tournaments of battle teams. Messages call them competitions, "cp".

enum class SettingMsgState : int {
    None = -1,
    BeforeApply,
    DuringApply,   // teams may sign up
    DuringWaitingBegin,
    DuringGaming,
    GameEnd
};

// A stage of a tournament. From To2 on, the value is the number of teams in it.
struct SessionTypeEnum {
    enum { Champion = 1, ThirdPlace, To2 = 4, To4 = 8, To8 = 16, To16 = 32, To32 = 64, To64 = 128 };
};

// A team's data in tournaments.
struct TournamentTeam {
    std::string TeamId, TeamLName, TeamSName;
    int Medal = 0, Score = 0;   // Score: battles won in this match; in the list of the best teams, points

    // The team described by a message's record; some records contain less.
    template <class Record> static TournamentTeam Of(const Record& record) {
        TournamentTeam team;
        if constexpr (requires { record.TeamId; }) team.TeamId = *record.TeamId;
        if constexpr (requires { record.BattleTeamId; }) team.TeamId = *record.BattleTeamId;
        if constexpr (requires { record.Name; }) {
            team.TeamLName = ToldText(*record.Name);
            team.TeamSName = *record.NameAbbr;
            team.Medal = record.Medal;
        }
        if constexpr (requires { record.Score; }) team.Score = record.Score;
        if constexpr (requires { record.RaceScore; }) team.Score = record.RaceScore;
        return team;
    }

    std::string BothNames() const { return TeamLName + " (" + TeamSName + ")"; }
};

struct TournamentDateGroup {
    DateTime StartDateTime = DateTime::Latest(), EndDateTime = DateTime::Latest(), ShowEndDateTime;

    void UpdateDateTime(DateTime start, DateTime end) {
        StartDateTime = start;
        EndDateTime = end;
    }

    void UpdateDateTimeSpecial(DateTime start, DateTime end);   // extends the end until midnight
};

struct TournamentSessionDefineData {   // the time of a stage
    int SessionType = 0;
    DateTime StartTime;
};

// ---- The knockout table

enum class TreeNodeState : int { None, CatchTeam, Dirty, Empty };   // has a team; stays empty; empty so far
enum class TeamMsgStateEnum : int { None = -1, Win, Lose, Lucky, Abstention };   // Lucky: no opponent

struct TeamPromotedTreeNode {
    TreeNodeState NodeState = TreeNodeState::None;
    TournamentTeam Team;
    TeamMsgStateEnum teamMsgState = TeamMsgStateEnum::None;

    bool Is(TeamMsgStateEnum result) const {
        return NodeState == TreeNodeState::CatchTeam && teamMsgState == result;
    }
};

// The nodes 2k and 2k+1 of a stage meet; the winner moves to node k of the next one.
class BattleTeamPromotedTableMsg {
public:
    using Nodes = std::vector<TeamPromotedTreeNode>;
    explicit BattleTeamPromotedTableMsg(int topStep = SessionTypeEnum::To4);
    const std::vector<int>& Steps() const { return steps_; }   // last stage first
    void InsertToCache(int step, Nodes nodes) { nodes_[step] = std::move(nodes); }

    // A node in the tree. Level 0 is the root, which has no team.
    TeamPromotedTreeNode GetNodeFromChampionTree(int levelIndex, int nodeIndex) const {
        return Node(levelIndex == 1 ? int(SessionTypeEnum::Champion) : 1 << levelIndex, nodeIndex);
    }

    TeamPromotedTreeNode GetNodeFromThirdTree(int levelIndex, int nodeIndex) const {
        return Node(1 << levelIndex, nodeIndex);
    }

private:
    TeamPromotedTreeNode Node(int step, int index) const;
    std::vector<int> steps_;
    std::map<int, Nodes> nodes_;
};

// ---- A tournament

struct CpRoomInfo {   // the room for the next match of the player's team
    std::int64_t roomId = 0;
    std::string roomSid, password;
    std::int64_t startTime = 0;   // seconds since 1970
    MobaRoom::RoomType roomType{};
    CpRoomState roomState{};
};

struct OpponentVersus {   // the next match
    CpOpponentState Flag{};
    int Step = 0;
    std::int64_t StartTime = 0;   // seconds since 1970; 0: not known
    std::optional<TournamentTeam> NextOpponent, OneSelf;
};

struct TournamentSettingMsg {
    int TournamentId = -1;   // -1: none
    TournamentDateGroup ApplyDateGroup, GamingDateGroup;
    BattleTeamPromotedTableMsg PromotedTableMsg;
    std::vector<TournamentSessionDefineData> ScheduleMsg;

    struct {
        int type = 0, num = 0;   // 1: coins, 2: pebbles, 3: diamonds
        bool IsFree() const { return !type || !num; }
    } CostMsgStruct;
    int LadderLevReq = 0;   // required level, for ladderMemberNumberLimit members
    int memberNumberLimit = 1, ladderMemberNumberLimit = 1;
    int UpperLimit = 64, HaveApplyNum = 0;   // number of teams
    bool IsHaveApplyTeam = false;            // the player's team has signed up
    bool IsPunish = false;                   // the table can be viewed
    std::optional<CpRoomInfo> RoomInfo;
    std::optional<::OpponentVersus> OpponentVersus;

    SettingMsgState CurrentSettingState() const { return state_; }
    bool SetCurrentState();   // updates it to the clock; true if it has changed
    void AddDate(const TournamentSessionDefineData& stage);   // replaces the one of the same type
    bool IsRoomOpen() const { return RoomInfo && RoomInfo->roomState == CpRoomState::InConstructTeam; }

private:
    SettingMsgState state_ = SettingMsgState::None;
};

class TournamentSettingMsgMgr : public Object, public TSingleton<TournamentSettingMsgMgr> {
public:
    static DateTime Now();   // by the lobby's clock

    void AddSettingMsg(const TournamentSettingMsg& tournament);   // replaces the one with the same id
    void
    MoveToFront(const std::vector<int>& ids);   // the ones that the lobby still has; the others stay known
    TournamentSettingMsg* TryGetSettingMsg(int id);
    TournamentSettingMsg GetOneTournamentSettingMsg(int id);   // an empty one if it isn't known
    const TournamentSettingMsg& CurrentActiveMsg() const;      // the one that all screens show

    bool IsHaveActiveMsg() const;
    bool CanShowMainNewRedPoint() const;
    // The player hasn't seen yet that their team can sign up.
    bool CanShowRedPoint() const { return canShowRedPoint_; }
    void RefreshRedPointState();
    void MarkNewSeen() { mainNewBeSaw_ = true; }   // the player has read about them
    void MarkSeen();                               // the player has seen the tournament's screen

    void Clear();   // for another player

    // While screens show tournaments, their states are updated by a timer.
    void StartRedPointTimeMachine();
    void EndRedPointTimeMachine();

private:
    void DoingTicker();
    bool TournamentMsgCanShowRedPoint() const;
    std::vector<TournamentSettingMsg> all_;
    Ref<ITimer> ticker_;
    bool mainNewBeSaw_ = false, beSaw_ = false, canShowRedPoint_ = false;
};

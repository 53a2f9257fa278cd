/*
 * Turns the lobby's tournament messages into stored data and events for the screens. The receivers
 * table ties each message type to a handler, which copies the message into one of the managers and
 * then raises an event, so listeners find the new data in place. OnAll adds tournaments to
 * TournamentSettingMsgMgr; OnDetail, OnSigned, OnSchedule, OnTable and OnRoom look theirs up by
 * CpId and store nothing if it isn't known. Past records, custom pairings and ranks have managers
 * of their own. The room handlers pass their news on to the room code.
 */
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/heropages/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_args.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/tournament_records.h"
#include "lobby/tournaments/tournaments_module.h"
#include "net/receivers.h"
#include "protocol/messages/team_types.h"
#include "protocol/messages/tournaments.h"

// Messages from the lobby about tournaments.
namespace {
using namespace GameMsg;
namespace Event = BattleTeamEvent;
TournamentSettingMsgMgr& Tournaments() { return TournamentSettingMsgMgr::Instance(); }

// A template because the list, the details and the room updates each bring their own record type
// with the same members.
template <class Record> CpRoomInfo RoomOf(const Record& record) {
    return {
        record.RoomId, *record.Roomsid, *record.Password, record.Time, MobaRoom::RoomType(record.RoomType),
        record.State};
}

// A side that the record lacks stays an empty optional, so a missing opponent can be told from a
// team without a name.
template <class Record> OpponentVersus MatchOf(const Record& record) {
    OpponentVersus match{.Flag = record.Flag, .Step = record.Step, .StartTime = record.StartTime};
    if (record.HasOpponent) match.NextOpponent = TournamentTeam::Of(record.Opponent);
    if (record.HasOneself) match.OneSelf = TournamentTeam::Of(record.Oneself);
    return match;
}

// Takes over a tournament's data, from the list or from its details.
template <class Record> void TakeTournament(const Record& record, TournamentSettingMsg& tournament) {
    const auto date = LobbyTimerFormat::StampToDateTime;
    // Both date groups must be set before SetCurrentState below, which compares them with the
    // clock.
    tournament.ApplyDateGroup.UpdateDateTime(date(record.SignStartTime), date(record.SignEndTime));
    tournament.GamingDateGroup.UpdateDateTimeSpecial(date(record.MatchStartTime), date(record.MatchEndTime));
    // Reset first, so that a room the lobby no longer mentions disappears here too; the same goes
    // for the next match.
    tournament.RoomInfo.reset();
    if (record.HasCpRoomInfo) tournament.RoomInfo = RoomOf(record.CpRoomInfo);
    tournament.OpponentVersus.reset();
    if (record.HasVersus) tournament.OpponentVersus = MatchOf(record.Versus);
    // The result is ignored, as the callers raise their own events whether or not the state has
    // changed.
    tournament.SetCurrentState();
}

// An empty list leaves the known tournaments and the red point as they are; only LOBBY_POP_ACTIVE
// is raised then.
void OnAll(const QueryAllCompetitionResponse& answer) {
    std::vector<int> all, gathering;
    for (const auto& record : answer.Res) {
        // Starts from a copy of what is known, because this message has no schedule, knockout
        // table or IsPunish. A new default object would wipe them when AddSettingMsg puts it in
        // place of the old one.
        TournamentSettingMsg tournament = Tournaments().GetOneTournamentSettingMsg(record.CpId);
        tournament.TournamentId = record.CpId;
        tournament.CostMsgStruct = {record.SpendType, record.SpendNum};
        tournament.LadderLevReq = record.ReqLadderLevel;
        tournament.memberNumberLimit = tournament.ladderMemberNumberLimit = record.ReqMemberNum;
        tournament.UpperLimit = record.TeamLimit;
        tournament.HaveApplyNum = record.SignTeamNum;
        tournament.IsHaveApplyTeam = record.IsSign == 1;
        TakeTournament(record, tournament);
        if (tournament.IsRoomOpen()) gathering.push_back(record.CpId);
        all.push_back(record.CpId);
        Tournaments().AddSettingMsg(tournament);
    }
    if (!all.empty()) {
        // Must come after the loop, when each listed tournament is stored. It also decides which
        // one CurrentActiveMsg returns, so it precedes the events.
        Tournaments().MoveToFront(all);
        Tournaments().RefreshRedPointState();
        // RefreshRedPointState raises this event only if the red point has changed; here listeners
        // get it in any case.
        Raise(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
        Raise(Event::LOBBYBATTLETEAM_TOURNAMENTDATA_PREPARE);
        Raise(Event::LOBBYBATTLETEAM_TOURNAMENTBROADCASTREDPOINT);
        Raise(Event::LOBBYBATTLETEAM_SHOWROOMALERTMSG, gathering);
    }
    Raise(LobbyEvent::LOBBY_POP_ACTIVE);
}

// Changes the stored tournament in place. Without a Sign record, the number of teams and the
// player's own sign-up keep their values.
void OnDetail(const QueryMyCpDetailResponse& answer) {
    if (TournamentSettingMsg* const tournament = Tournaments().TryGetSettingMsg(answer.CpId)) {
        tournament->IsPunish = answer.ReleaseVersus == 1;
        if (answer.HasSign) {
            tournament->HaveApplyNum = answer.Sign.SignTeamNum;
            tournament->IsHaveApplyTeam = answer.Sign.IsSign == 1;
        }
        TakeTournament(answer, *tournament);
    }
    Raise(Event::LOBBYBATTLETEAM_REFRESHSETTINGDATA);
}

// The same answer serves signing up and withdrawing: any flag but SignUp means that the team isn't
// signed up.
void OnSigned(const SignCompetitionResponse& answer) {
    if (TournamentSettingMsg* const tournament = Tournaments().TryGetSettingMsg(answer.CpId)) {
        tournament->HaveApplyNum = answer.SignTeamNum;
        tournament->IsHaveApplyTeam = answer.Flag == SignFlag::SignUp;
    }
    Raise(Event::LOBBYBATTLETEAM_TOURNAMENTSIGNRESPONSE);
    BattleTeamMsgMgr::QueryMyCpDetail(answer.CpId);   // it may start earlier now
}

// An empty schedule clears the dates. Otherwise each stage replaces the date of the same step, and
// steps that aren't in the answer keep theirs.
void OnSchedule(const QueryCpScheduleResponse& answer) {
    if (TournamentSettingMsg* const tournament = Tournaments().TryGetSettingMsg(answer.CpId)) {
        if (answer.Schedule.empty()) tournament->ScheduleMsg.clear();
        for (const auto& stage : answer.Schedule)
            tournament->AddDate({stage.Step, LobbyTimerFormat::StampToDateTime(stage.StartTime)});
    }
    Raise(Event::LOBBYBATTLETEAM_REQSCHEDULE_RESPONSE, answer.CpId);
}

// ---- Pairings and results

TeamPromotedTreeNode NodeOf(const QueryCpVersusListResponse::MsgNode& node) {
    using enum CpMatchState;
    using enum TeamMsgStateEnum;
    // Copies the team from the node, including its score if the node's type has one; OnTable
    // compares these scores later.
    const auto team = [&](TeamMsgStateEnum state) {
        return TeamPromotedTreeNode{TreeNodeState::CatchTeam, TournamentTeam::Of(node), state};
    };
    switch (node.Flag) {
    case BeEmpty: return {.NodeState = TreeNodeState::Empty};
    case BeWaiting:
    case BeOver: return team(None);
    case BeBye:
    case GivenUp:
        // With a team, a bye becomes Lucky and a withdrawal Abstention. Without one, nobody will
        // ever fill the place, so it is Dirty rather than Empty.
        return node.HasTeamId ? team(node.Flag == GivenUp ? Abstention : Lucky)
                              : TeamPromotedTreeNode{.NodeState = TreeNodeState::Dirty};
    default: return {};
    }
}

// The event is raised even if the tournament isn't known, so whoever waits for this id gets an
// answer.
void OnTable(const QueryCpVersusListResponse& answer) {
    TournamentSettingMsg* const tournament = Tournaments().TryGetSettingMsg(answer.CpId);
    // Stages missing in the response stay unchanged.
    if (tournament && answer.VersusList.empty())
        tournament->PromotedTableMsg = BattleTeamPromotedTableMsg(answer.LookTopStep);
    for (const auto& stage : answer.VersusList) {
        if (!tournament) break;
        BattleTeamPromotedTableMsg::Nodes nodes;
        // One node per entry, even for flags that NodeOf doesn't know. This keeps nodes and
        // stage.List in step, which the loop below needs to use one index for both.
        for (const auto& node : stage.List) nodes.push_back(NodeOf(node));
        // Looks at the pairs 0 and 1, 2 and 3, and so on. A last node without a partner is left as
        // NodeOf made it.
        for (std::size_t i = 1; i < nodes.size(); i += 2) {
            if (stage.List[i - 1].Flag != CpMatchState::BeOver || stage.List[i].Flag != CpMatchState::BeOver)
                continue;
            auto &first = nodes[i - 1], &second = nodes[i];
            // Both lose at first, then the higher score wins: 1 to 2 makes the second team the
            // winner. With equal scores the first one wins, so a finished pair has exactly one
            // winner.
            first.teamMsgState = second.teamMsgState = TeamMsgStateEnum::Lose;
            (second.Team.Score > first.Team.Score ? second : first).teamMsgState = TeamMsgStateEnum::Win;
        }
        tournament->PromotedTableMsg.InsertToCache(stage.Step, std::move(nodes));
    }
    Raise(Event::LOBBYBATTLETEAM_REQPROMOTED_RESPONSE, answer.CpId);
}

// A stage in the answer replaces its old pairs completely, while other stages stay. An empty
// answer clears the whole competition.
void OnPairs(const QueryCustomMatchListResponse& answer) {
    using Matches = BattleTeamMatchSessionMgr;
    auto& competition = Matches::Instance().CompetitionFor(answer.CpId);
    if (answer.VersusList.empty()) competition.clear();
    for (const auto& stage : answer.VersusList) {
        auto& pairs = competition[stage.Step] = {};
        for (const auto& match : stage.List) {
            // Skipped matches leave no gap, so a pair's position in the list isn't its position in
            // the message.
            if (match.Flag != Matches::BeWaiting && match.Flag != Matches::BeOver) continue;
            auto& pair = pairs.emplace_back(Matches::BattleSessionPairs{*match.VsId, match.Flag});
            for (const auto& team : match.Versus) pair.teamMsg.push_back(TournamentTeam::Of(team));
        }
    }
    Raise(Event::LOBBYBATTLETEAM_MATCHLISTRESPONSE, answer.CpId);
}

// ---- Teams' records

void OnRecords(const QueryCpRecordsResponse& answer) {
    // LastPage is a code of its own but no refusal: its records are still taken over below. After
    // a real refusal, the offset and the list stay as they were and no event is raised.
    if (answer.Code != QueryCpRecordsResponse::LastPage && HintIfRefused(answer.Code)) return;
    auto& records = BattleTeamTournamentDataMgr::Instance();
    if (answer.Code == QueryCpRecordsResponse::LastPage) records.CanContinueQuery = false;
    records.QueryOffSet = answer.Offset;
    for (const auto& record : answer.List)
        records.AddTournament({record.CpId, record.Rank, record.MatchStartTime, record.MatchEndTime});
    Raise(Event::LOBBYBATTLETEAM_TOURNAMENT_RESPONSE);
}

void OnBattles(const QueryCpVersusesResponse& answer) {
    // Raised without an id, so that listeners learn of the refusal; a successful answer carries
    // the tournament's id.
    if (HintIfRefused(answer.Code)) return Raise(Event::LOBBYBATTLETEAM_QUERY_ONETOURNAMENTSESSIONMSG);
    if (auto* const tournament = BattleTeamTournamentDataMgr::Instance().GetOneTournament(answer.CpId)) {
        // The answer replaces all battles, so asking twice doesn't double them. They are stored in
        // the message's order; SortSession can arrange them.
        tournament->Sessions.clear();
        for (const auto& match : answer.List) {
            auto& battle = tournament->Sessions.emplace_back();
            battle.SessionType = match.Step;
            battle.BattleId = *match.BattleRecordId;
            battle.JoinDateTime = match.StartTime;
            // A team has won if its id equals the match's WinTeamId. A camp of -1 means that the
            // record has none.
            for (const auto& team : match.Records)
                battle.JoinTeams.push_back({TournamentTeam::Of(team), *team.TeamId == *match.WinTeamId,
                                            team.Kill, team.HasCamp ? team.Camp : -1});
        }
    }
    Raise(Event::LOBBYBATTLETEAM_QUERY_ONETOURNAMENTSESSIONMSG, answer.CpId);
}

// Keep the order of the message: RankOf derives a team's rank from its position in this list.
void OnRanks(const QueryBattleteamRaceRankResponse& answer) {
    auto& ranks = BattleTeamRankDataMgr::Instance().AllRankData;
    ranks.clear();
    for (const auto& team : answer.List) ranks.push_back(TournamentTeam::Of(team));
    Raise(Event::LOBBYBATTLETEAM_RANK);
}

// ---- Rooms

void OnRoomStart(const PushCpRoomStart& push) {
    GameLogging::Info("Tournament room {0} opens for {1} players; {2} are present", push.RoomId,
                      push.MaxPlayerNum, push.RoomerIds.size());
    MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance();
    // Only the room with the pushed id gets the event, with the players in the order of the
    // message. If that room isn't found, the log tells whether the player is in another room or in
    // none.
    if (const Ref<MobaRoom::Room> room = rooms.GetRoom(push.RoomId)) {
        MobaRoom::RoomCpStartArgs args{.roomId = push.RoomId, .maxPlayerNum = push.MaxPlayerNum};
        for (const auto& member : push.RoomerIds) args.orderUids.push_back(*member.Uid);
        room->RaiseEvent(RoomEventDefine::ROOM_CP_ROOM_START, args);
    } else if (const Ref<MobaRoom::Room> current = rooms.CurRoom()) {
        const MobaRoom::RoomInfo& info = *current->RoomInfo;
        GameLogging::Error("Tournament room {1} is opening, but the player is in room {0}", info.Id,
                           push.RoomId);
        GameLogging::Error("The player's room has type {0} and state {1}", NameOf(info.Type),
                           NameOf(info.States));
    } else {
        GameLogging::Error("Tournament room {0} is opening, but the player isn't in a room", push.RoomId);
    }
}

// Nothing is stored; the invitation goes straight to the listeners with all they need to enter the
// room.
void OnCalled(const PushRoomSystemInviteCp& push) {
    MobaRoom::RoomSystemInviteCpArgs args{push.RoomId, *push.Roomsid, *push.Password,
                                          MobaRoom::RoomType(push.Type), push.Time};
    Raise(RoomEventDefine::ROOM_SYSTEM_INVITE_CP_ROOM, args);
}

// The match starts soon after everybody is there; if somebody leaves again, the original time applies.
void SetTime(const CpRoomInfo& info) {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().GetRoom(info.roomId);
    // The time applies only while teams gather, and only to a room that the client has and that
    // carries tournament data.
    if (!room || !room->RoomInfo->CpInfo || info.roomState != CpRoomState::InConstructTeam) return;
    // The start is in seconds and the clock in milliseconds: a start at 1000 with the clock at
    // 940000 leaves 60000, one minute.
    const std::int64_t left = info.startTime * 1000 - Clocks::Lobby().Now();
    room->RoomInfo->CpInfo->CpRoomTime = MobaRoom::RunningTime(left);
    room->RoomInfo->SetLifeTimeMs(int(left));
}

// Closed removes the room, Opened and Changed replace it if the message describes one. For other
// news the stored room stays, but the event is still raised.
void OnRoom(const PushCpRoomInfoUpdate& push) {
    TournamentSettingMsg* const tournament = Tournaments().TryGetSettingMsg(push.CpId);
    if (!tournament) return;
    using enum CpRoomNews;
    if (push.Flag == Closed) tournament->RoomInfo.reset();
    if ((push.Flag == Opened || push.Flag == Changed) && push.HasCpRoomInfo) {
        tournament->RoomInfo = RoomOf(push.CpRoomInfo);
        // Comes after the assignment, as it reads the times from the stored copy.
        SetTime(*tournament->RoomInfo);
    }
    // A list with one id, because OnAll raises the same event with several.
    std::vector<int> changed{push.CpId};
    Raise(Event::LOBBYBATTLETEAM_SHOWROOMALERTMSG, changed);
}

// Without room data there is no result to tell, so nothing is raised.
void OnRound(const PushCpRoundScoreUpdate& push) {
    if (push.HasCpRoomInfo)
        RaiseCompetitionEnd(push.CpRoomInfo, CompetitionEndArgs::Lobby, push.CpRoomInfo.WinCamp,
                            push.CpRoomInfo.SelfCamp);
}

// OnRecords and OnBattles are entered without Hint and call HintIfRefused themselves: the first
// must let LastPage through, the second must raise its event after a refusal too.
constexpr Receiver receivers[] = {
    Receive<QueryAllCompetitionResponse>().Hint().Call<OnAll>(),
    Receive<QueryMyCpDetailResponse>().Hint().Call<OnDetail>(),
    Receive<SignCompetitionResponse>().Hint().Call<OnSigned>(),
    Receive<QueryCpScheduleResponse>().Hint().Call<OnSchedule>(),
    Receive<QueryCpVersusListResponse>().Hint().Call<OnTable>(),
    Receive<QueryCustomMatchListResponse>().Hint().Call<OnPairs>(),
    Receive<QueryCpRecordsResponse>().DropOutdated().Call<OnRecords>(),
    Receive<QueryCpVersusesResponse>().Call<OnBattles>(),
    Receive<QueryBattleteamRaceRankResponse>().Hint().Call<OnRanks>(),
    Receive<PushCpRoomStart>().Call<OnRoomStart>(),
    Receive<PushRoomSystemInviteCp>().Call<OnCalled>(),
    Receive<PushCpRoomInfoUpdate>().Call<OnRoom>(),
    Receive<PushCpRoundScoreUpdate>().Call<OnRound>(),
};
}   // namespace

// The table is static, so the span stays valid for as long as the program runs.
std::span<const Receiver> TournamentMessages() { return receivers; }

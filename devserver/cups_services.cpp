/*
 * Answers clients from the state that Cups keeps: each handler looks up a tournament, copies what
 * the client may show into the answer, and returns a code. SignUp is the one handler that asks
 * Cups to change something. QueryAll and SignUp work on the current tournament, the others on the
 * latest of a requested kind or on those a team has played in, and QueryRanks on all. Cups counts
 * time in milliseconds but the answers carry seconds, hence the many divisions by 1000.
 */
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/cups.h"
#include "devserver/service.h"
#include "devserver/teams.h"
#include "protocol/messages/tournaments.h"

// Players' requests about tournaments.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using Teams::Team;
using Cup = Cups::Cup;
using Match = Cups::Match;

// `hour`, `day` and `stage` only fill in for times that aren't known yet; no match is scheduled by
// them.
constexpr std::int64_t hour = 3600, day = 24 * hour, stage = 120;   // seconds

// When a tournament ended, in seconds since 1970; `unknown` until then.
std::int64_t EndOf(const Cup& cup, std::int64_t unknown) {
    // The start of the last match stands for the end of the tournament, as no end time is kept.
    // IsOver requires eight matches, so back() exists here.
    return cup.IsOver() ? cup.matches.back().start / 1000 : unknown;
}

// The dates, and the next event for the player's team.
template <class Record> void Describe(World& world, const Cup& cup, Team team, Record& record) {
    // Three cases: a stored end of sign-up is used as it is; without one and without teams,
    // nothing is counting down, so the answer is a day from now; once a team has signed up, `next`
    // tells when the tournament continues.
    const std::int64_t now = SystemTime::UtcSeconds(), signEnd = cup.signUpEndsAt ? cup.signUpEndsAt / 1000
                                                                 : cup.signedUp.empty() ? now + day
                                                                                        : cup.next / 1000;
    record.CpId = cup.id;
    record.SignStartTime = cup.openedAt / 1000;
    record.SignEndTime = record.MatchStartTime = signEnd;
    // Until the tournament is over, the end is an estimate that always lies in the future: an hour
    // after now or after the end of sign-up, whichever is later.
    record.MatchEndTime = EndOf(cup, std::max(now, signEnd) + hour);
    const Match* const match = cup.Last(team);
    if (!match || cup.IsOver()) return;
    const bool decided = match->winner >= 0, won = decided && match->teams[match->winner] == team;
    constexpr int semifinal = 4, third = 2;
    // Matches of steps 2 and 1 are a team's last, whatever their result. Before them, a loser is
    // out after step 8, but not after the semifinal, which leads to the match for third place.
    if (decided && (match->step <= third || (!won && match->step != semifinal))) return;   // the team is out
    record.HasVersus = true;
    record.Versus.Step = match->step;
    // A decided match lies behind the team, so its next one starts when the tournament continues;
    // an undecided one has its own start.
    record.Versus.StartTime = (decided ? cup.next : match->start) / 1000;   // 0: not known yet
    if (decided) {                                                          // waiting for the other matches
        record.Versus.Flag = CpOpponentState::NotYetKnown;
        // Only steps 8 and 4 get here. A winner of step 8 goes on to 8 / 2 = 4; from step 4 the
        // winner goes to 1 and the loser to 2, which halving couldn't tell apart.
        record.Versus.Step = match->step != semifinal ? match->step / 2 : won ? 1 : third;
        return;
    }
    // The comparison gives 0 or 1, so `side` is the index of the player's own team and `!side`
    // that of the opponent.
    const std::size_t side = match->teams[1] == team;
    record.Versus.HasOpponent = record.Versus.HasOneself = true;
    world.cups.Describe(match->teams[!side], record.Versus.Opponent);
    world.cups.Describe(match->teams[side], record.Versus.Oneself);
    // The room is looked up by id each time and may not be found; the answer then still names both
    // teams, but no room.
    if (const Room* const room = world.rooms.Find(match->room)) {
        record.HasCpRoomInfo = true;
        world.cups.DescribeRoom(*room, record.CpRoomInfo);
    }
}

Team TeamOf(World& world, const Connection& client) {   // 0: none
    const auto member = Teams::MemberOf(world, *client.role);
    return member ? member->team : 0;
}

Code QueryAll(World& world, Connection& client, const QueryAllCompetitionRequest&,
              QueryAllCompetitionResponse& answer) {
    // The list has just one entry, the current tournament; earlier ones are reached through the
    // requests that name a kind or a team.
    const Cup& cup = world.cups.All().back();
    const Team team = TeamOf(world, client);
    auto& record = answer.Res.emplace_back();
    Describe(world, cup, team, record);
    record.TeamLimit = Cups::teamsPerCup;
    record.SignTeamNum = int(cup.signedUp.size());
    record.IsSign = cup.IsSignedUp(team);
    record.ReqMemberNum = 1;
    return Done;
}

Code QueryMine(World& world, Connection& client, const QueryMyCpDetailRequest& request,
               QueryMyCpDetailResponse& answer) {
    const Cup* const cup = world.cups.Find(request.CpId);
    if (!cup) return Refused;
    const Team team = TeamOf(world, client);
    Describe(world, *cup, team, answer);
    // Clients get to see the matches as soon as the first ones exist, which is also when SignUp
    // starts to refuse.
    answer.ReleaseVersus = !cup->matches.empty();
    answer.HasSign = true;
    answer.Sign.SignTeamNum = int(cup->signedUp.size());
    answer.Sign.IsSign = cup->IsSignedUp(team);
    return Done;
}

Code SignUp(World& world, Connection& client, const SignCompetitionRequest& request,
            SignCompetitionResponse& answer) {
    const auto [member, code] = Teams::CheckLeader(world, *client.role, request);
    if (!member) return code;
    const Cup& cup = world.cups.All().back();
    // Sign-up ends when the first matches are added. A client that still shows a tournament of
    // another kind is refused too, so it can't change the current one by mistake.
    if (request.CpId != cup.id || !cup.matches.empty()) return TooLate;
    if (!world.cups.SignUp(member->team, request.Flag == SignFlag::SignUp)) return NoMoreTeams;
    answer.CpId = cup.id;
    // Read after the call to SignUp, so that the number includes the change just made.
    answer.SignTeamNum = int(cup.signedUp.size());
    answer.Flag = request.Flag;
    return Done;
}

Code QueryDates(World& world, Connection&, const QueryCpScheduleRequest& request,
                QueryCpScheduleResponse& answer) {
    const Cup* const cup = world.cups.Find(request.CpId);
    if (!cup) return Refused;
    answer.CpId = cup->id;
    if (cup->matches.empty()) return Done;
    // The time of the first stage that hasn't begun; later stages follow at intervals of `stage`.
    // With step 8 begun and `next` at T, step 4 gets T, and steps 2 and 1 both get T + 120.
    std::int64_t next = cup->next ? cup->next / 1000 : SystemTime::UtcSeconds() + stage;   // or later
    for (const int step : {8, 4, 2, 1}) {
        // Finds the first match of the step, whose start stands for the whole stage.
        const auto match = std::ranges::find(cup->matches, step, &Match::step);
        const bool begun = match != cup->matches.end();
        auto& record = answer.Schedule.emplace_back();
        record.Step = step;
        record.StartTime = begun ? match->start / 1000 : next;
        if (!begun && step != 2) next += stage;   // the last two matches take place at the same time
    }
    return Done;
}

// Returns the stage for `step`, adding it if needed. Only the last stage is compared, so callers
// must go through the steps in groups; returning to an earlier step would add a second stage for
// it.
template <class Answer> auto& StageOf(Answer& answer, int step) {
    auto& stages = answer.VersusList;
    if (!stages.empty() && stages[stages.size() - 1].Step == step) return stages[stages.size() - 1];
    auto& stage = stages.emplace_back();
    stage.Step = step;
    return stage;
}

// Lists teams one by one, two nodes in a row for each match, and fills up stages that have no
// matches yet. While only step 8 exists, that adds four empty places for step 4 and two each for
// steps 2 and 1.
Code QueryTable(World& world, Connection&, const QueryCpVersusListRequest& request,
                QueryCpVersusListResponse& answer) {
    const Cup* const cup = world.cups.Find(request.CpId);
    if (!cup) return Refused;
    answer.CpId = cup->id;
    answer.LookTopStep = request.LookTopStep;
    using enum CpMatchState;
    for (const Match& match : cup->matches) {
        // Steps count down towards the final, so a LookTopStep of 4 leaves out the matches of step
        // 8.
        if (match.step > request.LookTopStep) continue;
        auto& stage = StageOf(answer, match.step);
        for (int side = 0; side < 2; ++side) {
            auto& node = stage.List.emplace_back();
            world.cups.Describe(match.teams[side], node);
            node.HasTeamId = true;
            node.Score = match.winner == side;
            // The order of the tests matters: `givenUp` says something about the sides only once
            // there is a winner. Then the side that stayed gets BeBye and the other one GivenUp.
            node.Flag = match.winner < 0       ? BeWaiting
                        : !match.givenUp       ? BeOver
                        : match.winner == side ? BeBye
                                               : GivenUp;
        }
    }
    // Empty places in later stages, for teams that aren't known yet.
    for (const int step : {4, 2, 1})
        if (!cup->matches.empty() && step < cup->matches.back().step && step <= request.LookTopStep)
            for (int place = 0; place < std::max(step, 2); ++place)
                StageOf(answer, step).List.emplace_back().Flag = BeEmpty;
    return Done;
}

Code QueryPairs(World& world, Connection&, const QueryCustomMatchListRequest& request,
                QueryCustomMatchListResponse& answer) {
    const Cup* const cup = world.cups.Find(request.CpId);
    if (!cup) return Refused;
    answer.CpId = cup->id;
    if (cup->matches.empty()) return Done;
    // Includes later stages, as clients may still have those of the previous tournament of this kind.
    for (const int step : {8, 4, 2, 1}) {
        // Added even if no match has this step, so an empty list replaces what the client had.
        auto& stage = answer.VersusList.emplace_back();
        stage.Step = step;
        for (const Match& match : cup->matches) {
            if (match.step != step) continue;
            auto& pair = stage.List.emplace_back();
            // The id is the index of the match in the tournament. `match` must stay a reference
            // for this: the address of a copy would give a meaningless difference.
            pair.VsId = std::to_string(&match - cup->matches.data());
            pair.Flag = match.winner < 0 ? CpMatchState::BeWaiting : CpMatchState::BeOver;
            for (const Team team : match.teams) world.cups.Describe(team, pair.Versus.emplace_back());
        }
    }
    return Done;
}

// ---- Results of teams

// The latest tournament of each kind that the team has played in: clients know them by kind.
std::vector<const Cup*> CupsOf(const World& world, const MaybeText& team) {
    // Goes from the newest tournament to the oldest, so the first one found of each kind is the
    // latest. One that the team missed is skipped, and an older one of the same kind can take its
    // place, unlike with Find. The pointers refer to the list in Cups and are meant for the
    // current request only.
    std::vector<const Cup*> cups;
    const auto& all = world.cups.All();
    for (auto cup = all.rbegin(); cup != all.rend(); ++cup)
        if (!cup->matches.empty() && cup->IsSignedUp(ParseNumber<Team>(*team).value_or(0)) &&
            !std::ranges::count(cups, cup->id, &Cup::id))
            cups.push_back(&*cup);
    return cups;
}

Code QueryRecords(World& world, Connection&, const QueryCpRecordsRequest& request,
                  QueryCpRecordsResponse& answer) {
    const auto cups = CupsOf(world, request.BattleTeamId);
    // Both ends are clamped, so negative or huge numbers from the client can't leave the list.
    // With 5 tournaments, Offset 3 and Count 10 give begin 3 and end 3 + 2 = 5.
    const int begin = std::clamp(request.Offset, 0, int(cups.size())),
              end = begin + std::clamp(request.Count, 0, int(cups.size()) - begin);
    for (int i = begin; i < end; ++i) {
        const Cup& cup = *cups[i];
        auto& record = answer.List.emplace_back();
        record.CpId = cup.id;
        record.MatchStartTime = cup.signUpEndsAt / 1000;
        record.MatchEndTime = EndOf(cup, SystemTime::UtcSeconds() + day);
        record.Rank = cup.PlaceOf(ParseNumber<Team>(*request.BattleTeamId).value_or(0));
    }
    // The client can send this back as the Offset of its next page. Reaching the end of the list
    // gives LastPage, also when the list is empty.
    answer.Offset = end;
    return end == int(cups.size()) ? Code(QueryCpRecordsResponse::LastPage) : Done;
}

Code QueryBattles(World& world, Connection&, const QueryCpVersusesRequest& request,
                  QueryCpVersusesResponse& answer) {
    const auto cups = CupsOf(world, request.BattleTeamId);
    // Searches the team's own tournaments instead of calling Find, so the battles belong to the
    // same tournament that QueryRecords listed under this kind.
    const auto cup = std::ranges::find(cups, request.CpId, &Cup::id);
    if (cup == cups.end()) return Refused;
    answer.CpId = request.CpId;
    for (const Match& match : (*cup)->matches) {
        // Skipping undecided matches also keeps `winner` a valid index for WinTeamId below.
        if (match.winner < 0 || !match.Has(ParseNumber<Team>(*request.BattleTeamId).value_or(0))) continue;
        auto& record = answer.List.emplace_back();
        record.Step = match.step;
        record.StartTime = match.start / 1000;
        record.WinTeamId = world.cups.Describe(match.teams[match.winner]).id;
        record.BattleRecordId = match.record ? std::to_string(match.record) : "";
        for (int side = 0; side < 2; ++side) {
            auto& team = record.Records.emplace_back();
            world.cups.Describe(match.teams[side], team);
            team.Kill = match.kills[side];
            team.Camp = Room::CampOf(side);
            team.HasCamp = true;
        }
    }
    return Done;
}

// By the places reached in all finished tournaments; dissolved teams don't count.
Code QueryRanks(World& world, Connection&, const QueryBattleteamRaceRankRequest&,
                QueryBattleteamRaceRankResponse& answer) {
    // Indexed by place: 100 points for the first, down to 10 for the fifth, and 0 without a place.
    // PlaceOf must stay within 0 to 5, so a further place needs a further entry.
    constexpr int points[] = {0, 100, 60, 40, 25, 10};
    // Every team plays exactly one match of step 8, so counting only those adds each tournament
    // once per team. A first and a third place make 100 + 40 = 140.
    std::map<Team, int> scores;
    for (const Cup& cup : world.cups.All())
        for (const Match& match : cup.matches)
            for (const Team team : match.teams)
                if (match.step == Cups::teamsPerCup && cup.IsOver())
                    scores[team] += points[cup.PlaceOf(team)];
    // The map is ordered by team id and the sort is stable, so teams with equal scores keep that
    // order and the ranking doesn't change between requests.
    std::vector<std::pair<Team, int>> ranked(scores.begin(), scores.end());
    std::ranges::stable_sort(ranked, std::greater(), &std::pair<Team, int>::second);
    for (const auto& [team, score] : ranked) {
        // Computer teams have ids below 0 and no row in the table, so they stay in the ranking
        // without a lookup.
        if (team > 0 && !world.database.Query("SELECT 1 FROM teams WHERE id = ?", team).Next()) continue;
        auto& record = answer.List.emplace_back();
        world.cups.Describe(team, record);
        record.RaceScore = score;
    }
    return Done;
}

// The handlers are local to this file and are reached through this table, so a new one has to be
// added here.
constexpr Service services[] = {
    On<QueryAll>(),     On<SignUp>(),       On<QueryDates>(), On<QueryMine>(),  On<QueryTable>(),
    On<QueryRecords>(), On<QueryBattles>(), On<QueryPairs>(), On<QueryRanks>(),
};
}   // namespace

// The span refers to a constant array that lives as long as the program, so callers may keep it.
std::span<const Service> CupsServices() { return services; }
}   // namespace DevServer

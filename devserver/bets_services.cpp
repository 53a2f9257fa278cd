/*
 * Runs a betting game with tokens, in which clients ask for odds, place bets, claim daily tasks
 * and buy goods. One number names what is bet on: eight digits are the Monday of a championship,
 * nine are a day followed by a match's number. Bet takes the tokens and stores the bet with its
 * odds; later EndPastMatches or EndMatch leads to End, which marks bets as over and pays them.
 * Both paths finish in AddBetRecord, which extends the player's history and pushes the new state,
 * so balances and bets must be changed before it is called.
 */
#include "base/date_time.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/bets.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/tasks.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/bet_types.h"
#include "protocol/messages/task_states.h"
#include <numeric>

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// A match's number takes one decimal digit of its id, so there can be at most ten a day. Four
// matches use each of the eight teams once; their ids are 2 to 9.
constexpr int matchesADay = 4, firstTeam = 2, teamCount = 8, firstTokens = 300;
const char* const tables = "configs/BetGame/BetGameSerializeAsset.json";
const TableValue<int> maxBets(tables, "BetTimesLimit");   // per player and outcome
using enum BetRecordType;

// Each week has a championship, identified by its Monday.
bool IsChampionship(int playing) { return playing < 100'000'000; }

// When a match or a week ends.
DateTime EndOf(int playing) {
    const bool isChampionship = IsChampionship(playing);
    // Dividing by ten drops the match's number: 202612243 is match 3 of 20261224 and ends at
    // midnight on 25 December. Championship 20261221 ends seven days after its Monday, on 28
    // December.
    const int day = isChampionship ? playing : playing / 10;
    return DateTime(day / 10000, day / 100 % 100, day % 100) + std::chrono::days(isChampionship ? 7 : 1);
}

std::string FormatTime(DateTime time) { return time.ToString("yyyyMMdd'_'HHmmss"); }

// The first odds follow from the key and the team alone, so they aren't stored and DrawOutcome can
// compute them again. For team 5 in match 202612243, 202612278 modulo 13 is 11, which gives 1.6 +
// 1.1 = 2.7. Teams get 1.6 to 2.8 in a match and 4 to 5.2 in a championship.
float FirstOdds(int playing, int team) {
    const float minOdds = IsChampionship(playing) ? 4 : 1.6f;
    return team == BetOutcome::Draw ? 3.1f : minOdds + float((playing + team * std::int64_t(7)) % 13) / 10;
}

// Odds fall with the number of bets on an outcome.
float OddsOf(World& world, int playing, int team) {
    // Counts the bets of all players, including those that are over, so ending a match doesn't
    // raise its odds again.
    const int bets = Number(
        world.database.Query("SELECT count(*) FROM bets WHERE playing = ? AND guess = ?", playing, team));
    // First odds of 2.7 become 2.2 after ten bets and reach the floor of 1.05 after 33. Without
    // the floor they would sink below 1.
    return std::max(FirstOdds(playing, team) - 0.05f * float(bets), 1.05f);
}

// Bet checks guesses against this list, DescribeOdds offers it and DrawOutcome picks from it, so
// the three agree on what can happen.
std::vector<int> OutcomesOf(int playing) {
    std::vector<int> outcomes;
    if (IsChampionship(playing)) {
        // A championship can't end in a draw, so it has the teams only.
        for (int team = firstTeam; team < firstTeam + teamCount; ++team) outcomes.push_back(team);
        return outcomes;
    }
    const Match match = MatchOf(playing / 10, playing % 10);
    return {match.teams[0], match.teams[1], BetOutcome::Draw};
}

template <class List> void DescribeOdds(World& world, int playing, List& list) {
    for (const int team : OutcomesOf(playing)) {
        auto& entry = list.emplace_back();
        entry.TeamId = team;
        entry.Odds = OddsOf(world, playing, team);
    }
}

// A championship is open during its own week, a match on its own day. The last digit needs its own
// check: 202612247 has a valid date but names no match. EndPastMatches ends whatever isn't open.
bool IsOpen(int playing) {
    return IsChampionship(playing) ? playing == DateNumber(Monday())
                                   : playing / 10 == DateNumber(LobbyNow()) && playing % 10 < matchesADay;
}

// The first look at a balance creates it with 300 tokens; later inserts are ignored because the
// row exists. This needs role to be unique in betTokens.
int Tokens(World& world, Role role) {
    world.database.Do("INSERT OR IGNORE INTO betTokens (role, count) VALUES (?, ?)", role, firstTokens);
    return Number(world.database.Query("SELECT count FROM betTokens WHERE role = ?", role));
}

// A negative count would add tokens and is refused, as is 0. Tokens also makes sure that there is
// a row to update. The player isn't told here: Bet and Exchange push the new balance afterwards.
bool TakeTokens(World& world, Role role, int count) {
    return count > 0 && Tokens(world, role) >= count &&
           world.database.Do("UPDATE betTokens SET count = count - ? WHERE role = ?", count, role);
}

// Turns the current row of a query on betRecords into a record, in the list for championships or
// the one for matches. The caller must have moved to the row with Next.
template <class M> void DescribeBet(const Rows& bet, M& message) {
    const auto write = [&](auto& record, BetRecordType openType, BetRecordType endedType) {
        int odds = 0, goals[2]{};
        bool over = false;
        bet.Into(record.PlayingId, record.Guessing, record.Jeton, odds, record.Rewards, over, record.CreateAt,
                 goals[0], goals[1]);
        // Lost bets get the same ended type as won ones; the difference is in Rewards, which is
        // negative after a loss.
        record.Type = over ? endedType : openType;
        record.Odds = float(odds) / 100;
        // The lambda fills two kinds of record, and only one with a Teams field gets the teams and
        // goals.
        if constexpr (requires { record.Teams; }) {
            const Match match = MatchOf(record.PlayingId / 10, record.PlayingId % 10);
            record.Teams = {match.teams[0], match.teams[1]};
            record.Goal = {goals[0], goals[1]};
        }
    };
    if (IsChampionship(int(bet.Number(0))))
        write(message.WinnerRecord.emplace_back(), OnChampion, WonChampion);
    else
        write(message.DailyRecord.emplace_back(), OnMatch, WonMatch);
}

// The order must match the call of Into in DescribeBet, and playing must stay first because its
// value selects the list. Callers append their condition.
const std::string columns =
    "SELECT playing, guess, jeton, odds, won, over, time, first, second FROM betRecords WHERE ";

template <class M> void DescribeStakes(World& world, Role role, M& message) {
    // Adds up the player's open bets for each outcome. Someone who bet on both teams of a match
    // gets two entries with the same PlayingId.
    for (Rows sum =
             world.database.Query("SELECT playing, guess, sum(jeton), count(*) FROM bets WHERE role = ? "
                                  "AND NOT over GROUP BY playing, guess",
                                  role);
         sum.Next();) {
        const auto write = [&](auto& group) {
            auto& statistic = group.Statistic.emplace_back();
            sum.Into(group.PlayingId, statistic.TeamId, statistic.Jeton, statistic.Times);
            statistic.HasJeton = statistic.HasTimes = true;
        };
        if (IsChampionship(int(sum.Number(0))))
            write(message.WinnerStatistic.emplace_back());
        else
            write(message.DailyStatistic.emplace_back());
    }
}

// A bet leaves two rows in the history: one when it is placed, with won at 0, and another when it
// ends.
void AddBetRecord(World& world, Role role, int playing, int guess, int jeton, float odds, int won, bool over,
                  int first = 0, int second = 0) {
    // It may have ended while nobody was here.
    using std::chrono::seconds;
    // A match that ended at midnight but is settled at 9:00 is recorded 32400 seconds back, at its
    // real end. EndMatch can also end a match before its day is over; the negative difference then
    // becomes 0.
    const auto ago = over ? std::max(floor<seconds>(LobbyNow() - EndOf(playing)), seconds(0)) : seconds(0);
    // Odds are stored as whole hundredths, rounded to the nearest: 1.9 becomes 190.
    world.database.Do(
        "INSERT INTO betRecords (role, playing, guess, jeton, odds, won, over, time, first, second) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        role, playing, guess, jeton, int(odds * 100 + 0.5f), won, int(over),
        SystemTime::UtcSeconds() - ago.count(), first, second);
    // The id must be read before Tokens is called, as that may insert a row of its own.
    const std::int64_t id = world.database.LastId();
    PushBetGameActivityUpsert push;
    push.Jeton = Tokens(world, role);
    push.HasJeton = true;
    if (Rows record = world.database.Query(columns + "id = ?", id); record.Next()) DescribeBet(record, push);
    DescribeStakes(world, role, push);
    Push(world, role, push);
}

Code QueryActivity(World& world, Connection& client, const QueryBetGameActivityRequest&,
                   QueryBetGameActivityResponse& answer) {
    auto& activity = answer.Res;
    activity.Id = 1;
    activity.StartTime = std::to_string(YearBegin());
    activity.EndTime = std::to_string(YearEnd());
    activity.Jeton = Tokens(world, *client.role);
    // Sorting by time rather than by id puts bets that were settled late where their match ended.
    for (Rows record = world.database.Query(columns + "role = ? ORDER BY time", *client.role); record.Next();)
        DescribeBet(record, activity);
    DescribeStakes(world, *client.role, activity);
    return Done;
}

Code QueryOffer(World& world, Connection&, const QueryBetGameGuessingRequest&,
                QueryBetGameGuessingResponse& answer) {
    using std::chrono::days;
    using std::chrono::hours;
    constexpr int groups = 1;   // a stage's id in the client's table, which names it
    const DateTime today = LobbyNow().Date();
    auto& daily = answer.Res.DailyGuessing;
    auto& last = answer.Res.WinnerGuessing;
    daily.StartTime = std::to_string(YearBegin());
    daily.EndTime = std::to_string(YearEnd());
    last.StartTime = FormatTime(Monday());
    last.EndTime = FormatTime(Monday() + days(7));
    for (int i = 0; i < matchesADay; ++i) {
        const Match match = MatchOf(DateNumber(today), i);
        auto& entry = daily.Guessing.emplace_back();
        entry.PlayingId = match.id;
        entry.Type = groups;
        entry.StartTime = FormatTime(today);
        // Betting closes at the midnight when the match is said to start; it is shown as lasting
        // an hour. For 24 December these are 20261225_000000 and 20261225_010000.
        entry.EndTime = entry.PlayingStart = FormatTime(today + hours(24));
        entry.PlayingEnd = FormatTime(today + hours(25));
        DescribeOdds(world, match.id, entry.Guessings);
    }
    last.PlayingId = DateNumber(Monday());
    DescribeOdds(world, last.PlayingId, last.Guessings);
    return Done;
}

Code QueryLines(World& world, Connection&, const QueryBetGameGuessingByPlayingIdRequest& request,
                QueryBetGameGuessingByPlayingIdResponse& answer) {
    for (const int playing : request.PlayingIds) {
        auto& entry = answer.Res.emplace_back();
        entry.PlayingId = playing;
        DescribeOdds(world, playing, entry.Guessings);
    }
    return Done;
}

Code QueryOne(World& world, Connection&, const QueryOneTeamLinesRequest& request,
              QueryOneTeamLinesResponse& answer) {
    answer.PlayingId = request.PlayingId;
    answer.TeamId = request.TeamId;
    answer.Odds = OddsOf(world, request.PlayingId, request.TeamId);
    return Done;
}

// ---- How players earn tokens

constexpr const char* battlesToday = "SELECT count(*) FROM fought WHERE role = ?1 AND day = ?2";
// Counts by the day on which a bet was placed, so bets still count after their match has ended.
constexpr const char* betsToday = "SELECT count(*) FROM bets WHERE role = ?1 AND day = ?2";

struct BetTask : Task {
    std::string tokens;   // a number
    HAS_FIELDS;
};
FIELDS(BetTask, COLUMN_AS("taskId", id), COLUMN_AS("finishCondition", target), COLUMN_AS("rewardNum", tokens))

const Table<BetTask> tasks([] {
    // Every query is run with the role and today's number, so the first one mentions ?2 though it
    // has no use for a date; as that is never 0, the task is done for any existing role. In the
    // fifth, total gives 0 instead of null when there were no battles.
    return WithQueries(ReadTable<BetTask>(tables, "BindTaskData"),
                       {{1, "SELECT 1 FROM roles WHERE id = ?1 AND ?2"},
                        {2, betsToday},
                        {3, betsToday},
                        {4, battlesToday},
                        {5, "SELECT total(won) FROM fought WHERE role = ?1 AND day = ?2"},
                        {6, "SELECT count(*) FROM tasksTaken WHERE role = ?1 AND day = ?2 AND task = 0"}});
});
constexpr int taskIdOffset = 14000;   // added to their ids in the table of all claimed rewards

template <class List> void DescribeTasks(World& world, Role role, List& list) {
    for (const BetTask& task : *tasks) {
        auto& entry = list.emplace_back();
        entry.Id = task.id;
        // Progress beyond the target is cut: five bets for a target of three are shown as 3.
        entry.Num = std::min(Number(world.database.Query(task.progress, role, Today())), task.target);
        const bool isTaken = world.database
                                 .Query("SELECT 1 FROM tasksTaken WHERE role = ? AND day = ? AND task = ?",
                                        role, Today(), taskIdOffset + task.id)
                                 .Next();
        // A claimed task still has its full progress, so the claim must be tested first.
        entry.Flag = isTaken ? TaskFlag::beGot : entry.Num >= task.target ? TaskFlag::beFinish : 0;
        entry.HasId = entry.HasNum = entry.HasFlag = true;
    }
}

Code QueryTasks(World& world, Connection& client, const QueryBetGameTaskRequest&,
                QueryBetGameTaskResponse& answer) {
    DescribeTasks(world, *client.role, answer.Tasks);
    return Done;
}

Code TakeTask(World& world, Connection& client, const RewardBetGameTaskRequest& request,
              RewardBetGameTaskResponse& answer) {
    const Role role = *client.role;
    const auto task = std::ranges::find(*tasks, request.Id, &BetTask::id);
    // The insert comes last, so a claim is stored only for a known task that is finished. A second
    // claim on the same day inserts nothing and ends here too, which keeps the reward from being
    // paid twice.
    if (task == tasks->end() || Number(world.database.Query(task->progress, role, Today())) < task->target ||
        !world.database.Do("INSERT OR IGNORE INTO tasksTaken (role, day, task) VALUES (?, ?, ?)", role,
                           Today(), taskIdOffset + task->id))
        return NothingToDo;
    // A reward that isn't a number counts as 0 tokens.
    const int tokens = ParseNumber<int>(task->tokens).value_or(0);
    GiveTokens(world, role, tokens);
    Describe(Goods{GoodsKind::Item, Token, tokens}, answer.Rewards.emplace_back());
    // Must follow the insert above, so that the task is already reported as claimed.
    TellBetTasks(world, role);
    return Done;
}

Code Bet(World& world, Connection& client, const BetOperationRequest& request, BetOperationResponse& answer) {
    const Role role = *client.role;
    const int playing = request.PlayingId, team = request.Guessing;
    const bool isOutcome = std::ranges::count(OutcomesOf(playing), team) > 0;
    const int bets = Number(world.database.Query(
        "SELECT count(*) FROM bets WHERE role = ? AND playing = ? AND guess = ?", role, playing, team));
    // TakeTokens has to be the last condition, because it changes the balance: a bet refused for
    // another reason costs nothing.
    if (!isOutcome || !IsOpen(playing) || bets >= *maxBets || !TakeTokens(world, role, request.Jeton))
        return Refused;
    // The odds are taken before the bet is inserted, so a bet doesn't lower its own odds. They are
    // stored with it, and later bets don't change what it pays.
    answer.Odds = OddsOf(world, playing, team);
    world.database.Do("INSERT INTO bets (role, playing, guess, jeton, odds, day) VALUES (?, ?, ?, ?, ?, ?)",
                      role, playing, team, request.Jeton, int(answer.Odds * 100 + 0.5f), Today());
    AddBetRecord(world, role, playing, team, request.Jeton, answer.Odds, 0, false);
    TellBetTasks(world, role);
    return Done;
}

// ---- What tokens can buy

struct Ware {
    int id = 0, price = 0, kind = 0;
    int limit = 0;   // -1: none
    Goods goods;
    HAS_FIELDS;
};
FIELDS(Ware, COLUMN_AS("exchangeId", id), COLUMN_AS("exchangeCostItemNum", price),
       COLUMN_AS("exchangeGotType", kind), COLUMN_AS("exchangeTimesLimit", limit),
       COLUMN_AS("exchangeGotItem", goods.id), COLUMN_AS("exchangeGotItemNum", goods.count))

GoodsKind ReadKind(int number) {
    switch (number) {
    case 1: return GoodsKind::Skin;
    case 2: return GoodsKind::Hero;
    case 3: return GoodsKind::Item;
    case 4: return GoodsKind::Rune;
    // An unknown kind stops the reading of the table, rather than letting a ware hand out the
    // wrong goods.
    default: throw std::runtime_error(Format("{0}: exchangeGotType can't be {1}", tables, number));
    }
}

const Table<Ware> shop([] {
    auto wares = ReadTable<Ware>(tables, "ExchangeShopData");
    for (Ware& ware : wares) ware.goods.kind = ReadKind(ware.kind);
    return wares;
});

template <class Record> void DescribeGoods(World& world, Role role, int id, Record& record) {
    Rows row =
        world.database.Query("SELECT times, alert FROM betGoods WHERE role = ? AND goods = ?", role, id);
    record.ItemId = id;
    // A row exists once the player has bought the ware or set its alert. Until then the record
    // keeps its initial values.
    if (row.Next()) row.Into(record.Times, record.Flag);
    record.HasTimes = record.HasFlag = true;
}

Code QueryShop(World& world, Connection& client, const QueryBetGameExchangeShopRequest&,
               QueryBetGameExchangeShopResponse& answer) {
    for (const Ware& ware : *shop)
        DescribeGoods(world, *client.role, ware.id, answer.Exchange.emplace_back());
    return Done;
}

Code Exchange(World& world, Connection& client, const RewardExchangeShopGoodsRequest& request,
              RewardExchangeShopGoodsResponse& answer) {
    const Role role = *client.role;
    const auto ware = std::ranges::find(*shop, request.ItemId, &Ware::id);
    if (ware == shop->end() || request.Num != 1) return Refused;
    const int times = Number(
        world.database.Query("SELECT times FROM betGoods WHERE role = ? AND goods = ?", role, ware->id));
    // Checked before any tokens are taken, so goods that can be owned only once aren't paid for
    // again.
    if (IsUnique(ware->goods.kind) && Owned(world, role, ware->goods)) return SoldOut;
    // A limit of -1 skips the comparison, while 0 refuses even the first purchase.
    if ((ware->limit >= 0 && times >= ware->limit) || !TakeTokens(world, role, ware->price)) return Refused;
    // SetAlert may already have created the row, so the purchase must be able to update it.
    world.database.Do("INSERT INTO betGoods (role, goods, times) VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET "
                      "times = times + 1",
                      role, ware->id);
    Give(world, role, ware->goods);
    Describe(ware->goods, answer.Rewards.emplace_back());
    PushBetGameExchangeShopUpsert push;
    DescribeGoods(world, role, ware->id, push.Items.emplace_back());
    Push(world, role, push);
    // Adding 0 changes nothing, but pushes the balance that TakeTokens has lowered.
    GiveTokens(world, role, 0);
    return Done;
}

Code SetAlert(World& world, Connection& client, const SetExchangeShopItemStateRequest& request,
              SetExchangeShopItemStateResponse& answer) {
    if (std::ranges::find(*shop, request.ItemId, &Ware::id) == shop->end()) return Refused;
    answer.ItemId = request.ItemId;
    answer.Flag = request.Flag == 1;
    // Only the alert is replaced, so the number of purchases survives.
    world.database.Do(
        "INSERT INTO betGoods (role, goods, alert) VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET "
        "alert = ?3",
        *client.role, request.ItemId, answer.Flag);
    return Done;
}

constexpr Service services[] = {
    On<QueryActivity>(), On<QueryOffer>(), On<Bet>(),      On<QueryTasks>(), On<TakeTask>(),
    On<Exchange>(),      On<QueryShop>(),  On<SetAlert>(), On<QueryLines>(), On<QueryOne>(),
};
}   // namespace

std::span<const Service> BetsServices() { return services; }

// The two offsets, number and 7 - number, add up to 7 and so are never equal: no team meets
// itself. As 20261224 is divisible by 8, its match 0 is team 2 against 9 and its match 3 is team 5
// against 6. The next day within a month moves every pairing on by one team.
Match MatchOf(int day, int number) {
    // Each team plays once a day.
    const int first = (day + number) % teamCount, second = (day + teamCount - 1 - number) % teamCount;
    return {day * 10 + number, {firstTeam + first, firstTeam + second}};
}

// Sends the whole list, as one bet can advance several tasks: the second and third share a query.
void TellBetTasks(World& world, Role role) {
    PushBetGameTaskUpsert push;
    DescribeTasks(world, role, push.WorldCupTasks);
    PushNews(world, role, push);
}

void GiveTokens(World& world, Role role, int count) {
    // Creates the balance if needed; otherwise the update would find no row and the tokens would
    // be lost.
    Tokens(world, role);
    world.database.Do("UPDATE betTokens SET count = count + ? WHERE role = ?", count, role);
    PushBetGameActivityUpsert push;
    push.Jeton = Tokens(world, role);
    push.HasJeton = true;
    Push(world, role, push);
}

static void End(World& world, int playing, int outcome, int first, int second) {
    struct PlacedBet {
        Role role;
        int guess, jeton, odds;
    };
    // The bets are copied first, so that no query is still reading the table while it is updated.
    std::vector<PlacedBet> bets;
    for (Rows bet = world.database.Query(
             "SELECT role, guess, jeton, odds FROM bets WHERE playing = ? AND NOT over", playing);
         bet.Next();)
        bets.push_back({bet.Number(0), int(bet.Number(1)), int(bet.Number(2)), int(bet.Number(3))});
    // Done before paying, so that a later call finds nothing left to pay and the sums pushed by
    // AddBetRecord leave these bets out.
    world.database.Do("UPDATE bets SET over = 1 WHERE playing = ?", playing);
    for (const auto& [role, guess, jeton, odds] : bets) {
        // The payment includes the stake and is rounded down: 10 tokens at 185 give 18. A loss is
        // negative for the record only, since Bet has already taken the stake.
        const int won = guess == outcome ? jeton * odds / 100 : -jeton;
        if (won > 0) world.database.Do("UPDATE betTokens SET count = count + ? WHERE role = ?", won, role);
        AddBetRecord(world, role, playing, guess, jeton, float(odds) / 100, won, true, first, second);
    }
}

void EndMatch(World& world, int match, int first, int second) {
    const Match played = MatchOf(match / 10, match % 10);
    // The goals are in the order of the match's teams, and the outcome is derived from them alone.
    End(world, match, first == second ? BetOutcome::Draw : played.teams[first > second ? 0 : 1], first,
        second);
}

// The matches aren't really played: the lower its odds, the likelier an outcome.
static int DrawOutcome(int playing) {
    constexpr float scale = 100'000;
    const std::vector<int> outcomes = OutcomesOf(playing);
    std::vector<int> chances;
    for (const int outcome : outcomes) chances.push_back(int(scale / FirstOdds(playing, outcome)));
    int remaining = RandomBelow(std::accumulate(chances.begin(), chances.end(), 0));
    std::size_t index = 0;
    while (remaining >= chances[index]) remaining -= chances[index++];
    return outcomes[index];
}

void EndPastMatches(World& world) {
    // Collected before anything ends, because End updates the rows that this query reads. Matches
    // without open bets don't appear and get no result.
    std::vector<int> past;
    for (Rows row = world.database.Query("SELECT DISTINCT playing FROM bets WHERE NOT over"); row.Next();)
        if (!IsOpen(int(row.Number(0)))) past.push_back(int(row.Number(0)));
    for (const int playing : past) {
        // The loser gets 0 to 2 goals and the winner one or two more. EndMatch works out the
        // outcome again from the goals, so they must agree with the one drawn here.
        const int outcome = DrawOutcome(playing), loserGoals = RandomBelow(3),
                  winnerGoals = loserGoals + 1 + RandomBelow(2);
        if (IsChampionship(playing))
            End(world, playing, outcome, 0, 0);
        else if (outcome == BetOutcome::Draw)
            EndMatch(world, playing, loserGoals, loserGoals);
        else if (outcome == MatchOf(playing / 10, playing % 10).teams[0])
            EndMatch(world, playing, winnerGoals, loserGoals);
        else
            EndMatch(world, playing, loserGoals, winnerGoals);
    }
}
}   // namespace DevServer

/*
 * Runs two prize games on rows in the database: a shooter, where players pay diamonds for draws
 * that give goods and goals, and a dice board, where a piece walks in circles and collects goods.
 * Handlers read a role's state with ShooterOf or PieceOf, check the request, take any price, hand
 * out goods and write the whole row back. Counts for a day need no cleaning at midnight, since the
 * queries read them as 0 once the stored day isn't today. RewardShooters settles a month's goals,
 * and Shoot calls it before it reads its own row.
 */
#include "base/format.h"
#include "devserver/calendar.h"
#include "devserver/games.h"
#include "devserver/goods.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "devserver/tasks.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/events.h"
#include "protocol/messages/task_states.h"

// The shooter and the dice board. Both are always open.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

// ---- The shooter

struct Target {
    // Filled from three columns of the same table row, so a place is written flat, without a
    // nested object for its goods.
    Goods goods;
    int goals = 0;
    bool onlyOnce = false;   // a great prize
    HAS_FIELDS;
};

// The first of the places doubles as the consolation for great prizes that are refused, so it
// should be something that can be given again and again.
struct LuckyShot {
    // Read with at(), so a table with fewer prices than there are numbers of draws throws instead
    // of selling at a wrong price.
    std::vector<int> prices;   // for the numbers of draws below
    std::vector<Target> places;
    std::vector<int> monthlyDiamonds;   // for the best of a month
    HAS_FIELDS;
};
FIELDS(Target, COLUMN_AS("type", goods.kind), COLUMN_AS("id", goods.id), COLUMN_AS("count", goods.count),
       FIELD(goals), FIELD(onlyOnce))
FIELDS(LuckyShot, COLUMN(prices), COLUMN(places), COLUMN(monthlyDiamonds))

const TableValue<LuckyShot> luckyShot(prizeTable, "luckyShot");
// The first number has to stay 1, because QueryShooter takes the first price as that of a single
// draw when it works out discounts.
constexpr int draws[] = {1, 5, 10}, drawsADay = 30, maxSkill = 50;

// Goals last for a month and draws for good, while bit 0 of wonPrizeBits stands for the first
// place of the ring. The bits allow no more places with great prizes than an int can hold.
struct Shooter {
    int goals, draws, drawsToday, wonPrizeBits;
};

// A role without a row gets zeros, so nothing has to be created before the first shot. Draws
// stored on another day are read as 0 here, and the next Shoot writes that fresh count back with
// the new day.
Shooter ShooterOf(World& world, Role role) {
    Rows row = world.database.Query(
        "SELECT goals, draws, iif(day = ?2, today, 0), won FROM shooter WHERE role = ?1", role, Today());
    if (!row.Next()) return {};
    return {int(row.Number(0)), int(row.Number(1)), int(row.Number(2)), int(row.Number(3))};
}

Code QueryShooter(World& world, Connection& client, const QueryForteShotInfoRequest&,
                  QueryForteShotInfoResponse& answer) {
    const Shooter shooter = ShooterOf(world, *client.role);
    auto& info = answer.Res;
    info.StartTime = YearBegin();
    info.EndTime = YearEnd();
    info.MaxSkillNum = maxSkill;
    info.SkillNum = std::min(shooter.draws, maxSkill);
    info.GoalsNum = shooter.goals;
    info.MaxDrawNum = drawsADay;
    info.DayDrawNum = shooter.drawsToday;
    const std::vector<int>& prices = luckyShot->prices;
    for (std::size_t i = 0; i < std::size(draws); ++i) {
        auto& entry = info.Draw.emplace_back();
        entry.Num = draws[i];
        entry.Emoney = prices.at(i);
        // Clients only know whole tenths of the price of single draws. Rounded up, so that they promise no
        // more than players save.
        const int fullPrice = std::max(prices[0] * draws[i], 1);
        // Adding fullPrice - 1 before dividing rounds up. If one draw costs 10 and five cost 42,
        // the full price is 50 and (420 + 49) / 50 gives 9 tenths. At 46 the result is 10, which
        // is no discount, so the field stays unset.
        if (const int tenths = (10 * prices[i] + fullPrice - 1) / fullPrice; tenths < 10)
            entry.Discount = float(tenths);
    }
    for (int place = 0; const int diamonds : luckyShot->monthlyDiamonds) {
        auto& entry = info.RankReward.emplace_back();
        entry.Rank = ++place;
        Describe({GoodsKind::Diamonds, 0, diamonds}, entry.Reward.emplace_back());
    }
    for (int id = 0; const Target& place : luckyShot->places) {
        auto& entry = info.Grids.emplace_back();
        entry.Id = ++id;
        entry.GoalsNum = place.goals;
        entry.BigReward = place.onlyOnce;
        entry.RepeatReward = !place.onlyOnce;
        Describe(place.goods, entry.Reward.emplace_back());
        // Ids count from 1 and bits from 0, so the place with id 3 is looked up in bit 2.
        if (place.onlyOnce && shooter.wonPrizeBits >> (id - 1) & 1) info.HadRewards.push_back(id);
    }
    return Done;
}

Code QueryShooters(World& world, Connection&, const QueryForteShotRankListRequest&,
                   QueryForteShotRankListResponse& answer) {
    // Equal goals are ordered by role, as in RewardShooters, so that the list and the monthly
    // prizes agree on ranks. Roles whose player isn't found are left out, which can make the list
    // shorter than 50.
    for (Rows best = world.database.Query(
             "SELECT role, goals FROM shooter WHERE goals > 0 ORDER BY goals DESC, role LIMIT 50");
         best.Next();)
        if (const auto player = FindPlayer(world.database, best.Number(0))) {
            auto& row = answer.Res.emplace_back();
            Describe(*player, row);
            row.GoalsNum = int(best.Number(1));
        }
    return Done;
}

Code Shoot(World& world, Connection& client, const StartDrawForteShotRequest& request,
           StartDrawForteShotResponse& answer) {
    const Role role = *client.role;
    RewardShooters(world);   // so that new goals count for this month
    // Has to be read after RewardShooters, which may just have set this role's goals to 0. An
    // older copy would bring last month's goals back when the row is stored below.
    Shooter shooter = ShooterOf(world, role);
    const auto* const draw = std::ranges::find(draws, request.Num);
    if (draw == std::end(draws)) return Refused;
    // The whole number of draws must fit: after 25 draws today, 5 more are accepted but 10 are
    // refused.
    if (shooter.drawsToday + *draw > drawsADay) return SoldOut;
    // Comes after the other checks because it already takes the diamonds. The distance from the
    // start of draws is the index of the matching price.
    if (!Take(world, role, {GoodsKind::Diamonds, 0, luckyShot->prices.at(draw - draws)}))
        return NoDiamondsForEvent;
    const std::vector<Target>& ring = luckyShot->places;
    for (int i = 0; i < *draw; ++i) {
        int place = RandomBelow(int(ring.size()));
        // Asked again for each draw, since an earlier draw of the same request may have given
        // these goods. A great prize also counts as owned if the player got it elsewhere.
        const bool isOwned = shooter.wonPrizeBits >> place & 1 || Owned(world, role, ring[place].goods);
        // A great prize that isn't owned yet is kept only if the second random number is 0, one
        // time in ten. In a ring of 8 places, each such prize therefore has a chance of 1 in 80
        // per draw. Otherwise the shot goes to the first place.
        if (ring[place].onlyOnce && (isOwned || RandomBelow(10))) place = 0;
        if (ring[place].onlyOnce) shooter.wonPrizeBits |= 1 << place;
        shooter.goals += ring[place].goals;
        Give(world, role, ring[place].goods);
        answer.RewardGrids.emplace_back().Id = place + 1;
    }
    // Replaces the whole row, so every column has to be given. Storing today's date also moves the
    // row into the current month, which hides it from RewardShooters until the next one.
    world.database.Do(
        "INSERT OR REPLACE INTO shooter (role, goals, draws, day, today, won) VALUES (?, ?, ?, ?, ?, ?)",
        role, shooter.goals, shooter.draws + *draw, Today(), shooter.drawsToday + *draw,
        shooter.wonPrizeBits);
    answer.GoalsNum = shooter.goals;
    answer.SkillNum = std::min(shooter.draws + *draw, maxSkill);
    answer.DayDrawNum = shooter.drawsToday + *draw;
    return Done;
}

// ---- The dice board. What is on its places, by the client's ids.

constexpr int start = 1, doubles = 7, nothing = 8, forward = 9, back = 10, movedPlaces = 2;

// An event's index here is its index in the table: event 11 is at index 5 and gives places[5].
// Events that aren't listed give no goods.
constexpr int withGoods[] = {2, 3, 4, 5, 6, 11, 12};   // in the order of DiceBoard::places
// Places count from 0. Forward leads from 4 to 6 and back leads from 11 to 9, so neither leaves
// the board or lands on another moving place. Check this again whenever the order or movedPlaces
// changes.
constexpr int board[] = {start, 2, 4, 3, forward, 2, 4, 6, doubles, 12, 4, back, nothing, 11, 4, 5};
constexpr int length = int(std::size(board)), maxPurchasesADay = 10, exchange = 1;

struct DiceBoard {
    int diePrice = 0;
    std::vector<Goods> places;
    Goods round, starShards;   // for passing the start, and for a set of star shards
    HAS_FIELDS;
};
FIELDS(DiceBoard, COLUMN(diePrice), COLUMN(places), COLUMN(round), COLUMN(starShards))

const TableValue<DiceBoard> diceBoard(prizeTable, "diceBoard");

struct DiceRules {
    int maxDice = 0, shardsForSkin = 0;
    HAS_FIELDS;
};
FIELDS(DiceRules, COLUMN_AS("diceNumLimit", maxDice), COLUMN_AS("collectNumLimit", shardsForSkin))

const TableValue<DiceRules> diceRules([] {
    return ReadTable<DiceRules>("configs/RichBoss/Active/AllRichBossActive.json").at(0);
});

struct DiceTask : Task {
    int dice = 0;
    HAS_FIELDS;
};
FIELDS(DiceTask, COLUMN(id), COLUMN_AS("condition", target), COLUMN_AS("activeAward", dice))

const Table<DiceTask> diceTasks([] {
    // All queries are run with the role and the day. The first one uses the day merely as a
    // condition that is true, so its task is complete for any existing role.
    return WithQueries(ReadTable<DiceTask>("configs/RichBoss/Task/AllRichBossTask.json", "taskItem"),
                       {{1, "SELECT 1 FROM roles WHERE id = ?1 AND ?2"},
                        {2, "SELECT count(*) FROM fought WHERE role = ?1 AND day = ?2"},
                        {3, "SELECT total(won) FROM fought WHERE role = ?1 AND day = ?2"},
                        {4, "SELECT count(*) FROM fought WHERE role = ?1 AND day = ?2"},
                        {5, "SELECT total(assists) FROM fought WHERE role = ?1 AND day = ?2"}});
});

// The defaults are the state of a role that has never played: at the start, with three dice.
struct Piece {
    int place = 0, dice = 3, doubled = 0, bought = 0, exchanged = 0;
    int tasks = 0;   // one bit for each task whose dice were claimed today
};

// Purchases and claimed tasks belong to the stored day and read as 0 on any other. Place, dice,
// doubling and the exchange outlast the day.
Piece PieceOf(World& world, Role role) {
    Rows row = world.database.Query("SELECT place, dice, doubled, iif(day = ?2, bought, 0), exchanged, "
                                    "iif(day = ?2, tasks, 0) FROM diceBoard WHERE role = ?1",
                                    role, Today());
    if (!row.Next()) return {};
    const auto number = [&](int column) { return int(row.Number(column)); };
    return {number(0), number(1), number(2), number(3), number(4), number(5)};
}

// Stamps the row with today, which makes bought and tasks count for today. So the piece should
// come from PieceOf in the same request, where counts of older days have already been dropped.
void StorePiece(World& world, Role role, const Piece& piece) {
    world.database.Do(
        "INSERT OR REPLACE INTO diceBoard (role, place, dice, doubled, day, bought, exchanged, tasks) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        role, piece.place, piece.dice, piece.doubled, Today(), piece.bought, piece.exchanged, piece.tasks);
}

// A template because the answer and the pushes each have their own list type. Progress is cut off
// at the target, and a claimed task can carry both flags at once. Claims are looked up by task id,
// so ids must stay below the number of bits in an int.
template <class List> void DescribeTasks(World& world, Role role, const Piece& piece, List& list) {
    for (const DiceTask& task : *diceTasks) {
        auto& entry = list.emplace_back();
        entry.Id = task.id;
        entry.Num = std::min(Number(world.database.Query(task.progress, role, Today())), task.target);
        entry.Flag = (entry.Num >= task.target ? TaskFlag::beFinish : 0) |
                     (piece.tasks >> task.id & 1 ? TaskFlag::beGot : 0);
    }
}

Code QueryBoard(World& world, Connection& client, const QueryRichManInfoRequest&,
                QueryRichManInfoResponse& answer) {
    const Piece piece = PieceOf(world, *client.role);
    auto& info = answer.RichMan;
    info.StartTime = YearBegin();
    info.EndTime = YearEnd();
    for (const int event : board) info.Grids.emplace_back().Id = event;
    info.DiceLimit = diceRules->maxDice;
    info.DiceEMoney = diceBoard->diePrice;
    info.DiceDayBuyLimit = maxPurchasesADay;
    info.DiceDayBuyNum = piece.bought;
    info.DiceNum = piece.dice;
    info.Pos = piece.place;
    info.MultiEffect = piece.doubled;
    info.ExchangeStore.Id = exchange;
    info.ExchangeStore.ReqType = StarShard;
    info.ExchangeStore.ReqNum = diceRules->shardsForSkin;
    // Before the exchange this shows what Give would really hand out, which may be fragments.
    // Afterwards the role may own the goods because of the exchange itself, so the table's entry
    // is shown unchanged.
    Describe(piece.exchanged ? diceBoard->starShards
                             : SubstituteFor(world, *client.role, diceBoard->starShards),
             info.ExchangeStore.Item);
    DescribeTasks(world, *client.role, piece, info.Tasks);
    if (piece.exchanged) {
        auto& item = info.Items.emplace_back();
        item.Id = exchange;
        item.Num = piece.exchanged;
    }
    return Done;
}

void TellDice(World& world, Role role, const Piece& piece) {
    PushRichManDiceUpdate push;
    push.DiceNum = piece.dice;
    push.DiceDayBuyNum = piece.bought;
    push.HasDiceNum = push.HasDiceDayBuyNum = true;
    Push(world, role, push);
}

// Describes what Give returns and not what was asked for, since goods the role already owns are
// replaced by fragments.
void GivePrize(World& world, Role role, Goods goods, bool isDoubled, auto& list) {
    if (isDoubled) goods.count *= 2;
    auto& prize = list.emplace_back();
    Describe(Give(world, role, goods), prize);
    prize.Multi = isDoubled ? 2 : 1;
}

Code Roll(World& world, Connection& client, const RollRichManRequest&, RollRichManResponse& answer) {
    const Role role = *client.role;
    Piece piece = PieceOf(world, role);
    if (piece.dice < 1) return Refused;
    --piece.dice;
    answer.BeginPos = piece.place;
    answer.DicePoint = 1 + RandomBelow(6);
    const int newPlace = piece.place + answer.DicePoint;
    // From place 14, a 5 leads to 19, which is place 3 after passing the start. Landing exactly on
    // the start gives 16 and counts as passing too.
    piece.place = newPlace % length;
    if (newPlace >= length) {
        // Doubling ends with the round, so this has to come before the prize of the new place. The
        // prize for the round itself is never doubled.
        piece.doubled = 0;
        GivePrize(world, role, diceBoard->round, false, answer.FinishReward);
    }
    if (board[piece.place] == forward) piece.place += movedPlaces;
    if (board[piece.place] == back) piece.place -= movedPlaces;
    // Stays set in the stored piece, so it doubles the prizes of later rolls until the start is
    // passed.
    if (board[piece.place] == doubles) piece.doubled = 1;
    if (const auto* const event = std::ranges::find(withGoods, board[piece.place]);
        event != std::end(withGoods))
        GivePrize(world, role, diceBoard->places.at(event - withGoods), piece.doubled, answer.GridReward);
    answer.EndPos = piece.place;
    answer.MultiEffect = piece.doubled;
    answer.DiceNum = piece.dice;
    answer.HasDiceNum = true;
    StorePiece(world, role, piece);
    if (!piece.dice) TellDice(world, role, piece);   // clients ignore a 0 in the response
    return Done;
}

Code BuyDice(World& world, Connection& client, const BuyRichManDiceRequest& request,
             BuyRichManDiceResponse&) {
    const Role role = *client.role;
    Piece piece = PieceOf(world, role);
    // With a limit of 20 dice, a player who has 18 and bought 3 today may buy min(7, 2) = 2. If
    // the dice are already at the limit, nothing can be bought.
    if (request.Num < 1 ||
        request.Num > std::min(maxPurchasesADay - piece.bought, diceRules->maxDice - piece.dice))
        return Refused;
    if (!Take(world, role, {GoodsKind::Diamonds, 0, diceBoard->diePrice * request.Num}))
        return NoDiamondsForEvent;
    piece.dice += request.Num;
    piece.bought += request.Num;
    StorePiece(world, role, piece);
    TellDice(world, role, piece);
    return Done;
}

Code TakeDice(World& world, Connection& client, const RewardRichManTaskRequest& request,
              RewardRichManTaskResponse& answer) {
    const Role role = *client.role;
    Piece piece = PieceOf(world, role);
    const auto task = std::ranges::find(*diceTasks, request.TaskId, &DiceTask::id);
    // A player with full dice is turned away before the bit is set, and can still claim the task
    // later that day.
    if (task == diceTasks->end() || piece.tasks >> task->id & 1 || piece.dice >= diceRules->maxDice ||
        Number(world.database.Query(task->progress, role, Today())) < task->target)
        return NothingToDo;
    piece.tasks |= 1 << task->id;
    // Only as many dice as fit are given: with 18 of 20, a reward of 5 adds 2. The task counts as
    // claimed all the same.
    answer.RewardDiceNum = std::min(task->dice, diceRules->maxDice - piece.dice);
    piece.dice += answer.RewardDiceNum;
    // Must come before TellDiceTasks, which reads the piece from the database again and would
    // otherwise report the task as unclaimed.
    StorePiece(world, role, piece);
    TellDiceTasks(world, role);
    TellDice(world, role, piece);
    return Done;
}

Code Exchange(World& world, Connection& client, const ExchangeRichManItemRequest& request,
              ExchangeRichManItemResponse& answer) {
    const Role role = *client.role;
    Piece piece = PieceOf(world, role);
    // The exchange isn't tied to a day, so a role can make it once and for all. It is checked
    // before the shards are taken.
    if (request.Id != exchange || piece.exchanged) return NothingToDo;
    if (!Take(world, role, {GoodsKind::Item, StarShard, diceRules->shardsForSkin})) return NothingToDo;
    piece.exchanged = 1;
    StorePiece(world, role, piece);
    Describe(Give(world, role, diceBoard->starShards), answer);
    PushRichManItemUpdte push;
    push.Id = exchange;
    push.Num = 1;
    push.HasId = push.HasNum = true;
    Push(world, role, push);
    return Done;
}

// GamesServices hands out just this table, so a new handler has to be added here too.
constexpr Service services[] = {
    On<QueryShooter>(), On<QueryShooters>(), On<Shoot>(),    On<QueryBoard>(),
    On<Roll>(),         On<BuyDice>(),       On<TakeDice>(), On<Exchange>(),
};
}   // namespace

std::span<const Service> GamesServices() { return services; }

// Reads the stored piece, so callers have to store their changes first.
void TellDiceTasks(World& world, Role role) {
    PushRichManTaskUpsert push;
    DescribeTasks(world, role, PieceOf(world, role), push.RichManTasks);
    PushNews(world, role, push);
}

// Rows last played before this month are settled at the first call in the new month. Calling it
// again does no harm, since the goals are then 0 and the rows no longer match.
void RewardShooters(World& world) {
    std::vector<Role> best;
    // Relies on days being numbered as the month followed by two digits: 202405 * 100 is 20240500,
    // above all of April and below the first of May. Roles are collected before the updates, so
    // the table isn't changed while it is being read.
    for (Rows row = world.database.Query(
             "SELECT role FROM shooter WHERE goals > 0 AND day < ? ORDER BY goals DESC, role",
             ThisMonth() * 100);
         row.Next();)
        best.push_back(row.Number(0));
    // All goals are cleared before anyone is told, so that the refreshed lists don't show a
    // half-finished reset.
    for (const Role role : best) world.database.Do("UPDATE shooter SET goals = 0 WHERE role = ?", role);
    for (std::size_t i = 0; i < best.size(); ++i) {
        if (Connection* const client = world.Find(best[i]))
            for (const int id : {Id::QueryForteShotInfo, Id::QueryForteShotRankList}) client->PushAnswer(id);
        // Ranks beyond the table get no mail. With three entries, the fourth shooter only has the
        // goals cleared and the screens refreshed.
        if (i < luckyShot->monthlyDiamonds.size())
            SendMail(world, best[i],
                     {.title = "Told.Mail.Shooter",
                      .content = Format("Told.Mail.Shooter.Text\t{0}", i + 1),
                      .goods = {{GoodsKind::Diamonds, 0, luckyShot->monthlyDiamonds[i]}}});
    }
}

// Nothing is stored here: on a new day, ShooterOf and PieceOf already return 0 for the daily
// counts.
void TellGames(World& world, Role role) {
    PushForteShotReset shooter;
    shooter.DayDrawNum = ShooterOf(world, role).drawsToday;
    Push(world, role, shooter);
    const Piece piece = PieceOf(world, role);
    PushRichManDailyReset dice;
    dice.DiceDayBuyNum = piece.bought;
    DescribeTasks(world, role, piece, dice.Tasks);
    Push(world, role, dice);
}
}   // namespace DevServer

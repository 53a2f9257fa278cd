/*
 * Lets players earn old keys with daily tasks, spend them in a market and swap collected things at
 * two fairs. Each handler finds the entry in its table, compares the player's count with the
 * limit, takes the price, records the deal and only then gives the goods, so a request that fails
 * on the way gives nothing. The counts are kept by role, activity, entry and day, and the same
 * functions read them for the full description in DescribeExchanges and for the shorter pushes of
 * TellExchanges.
 */
#include "devserver/activities.h"
#include "devserver/progress.h"
#include "devserver/tables.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"
#include "protocol/messages/task_states.h"

// What players get for old keys and for other things that they have found, and the tasks that bring keys.
namespace DevServer {

// How often players can have something: in a day, or at all. Without both, as often as they like.
struct Limit {
    int perDay = 0, perPlayer = 0;
    // The daily limit wins if both are set; 0 means that there is none.
    int Count() const { return perDay ? perDay : perPlayer; }
    // Daily limits are counted under today's date and so start from 0 each day. All else is
    // counted under day 0, which never changes.
    int Day() const { return perDay ? Today() : 0; }   // by which it is counted
    // `count` must include what the player asks for now. With a limit of 3 and 2 already taken,
    // one more makes 3 and is allowed, while two more make 4 and are not.
    bool Allows(int count) const { return !Count() || count <= Count(); }
    LimitExchangeType Type() const {
        using enum LimitExchangeType;
        return perDay ? Daily : perPlayer ? Total : Infinite;
    }
};

// `keys` is the price of a single piece. An offer has no number of its own: the item's id is what
// requests and records name it by.
struct Offer {
    int item = 0, keys = 0;
    Limit limit;
    HAS_FIELDS;
};

// A trade takes all of `wanted` and gives all of `given`, once per request.
struct Trade {
    int id = 0;
    Gifts wanted, given;
    Limit limit;
    HAS_FIELDS;
};
// The two numbers of a limit are plain columns of the tables, next to the others. The id column of
// an offer goes into `item`.
FIELDS(Offer, COLUMN_AS("id", item), COLUMN(keys), FIELD_AS("perDay", limit.perDay),
       FIELD_AS("perPlayer", limit.perPlayer))
FIELDS(Trade, COLUMN(id), COLUMN(wanted), COLUMN(given), FIELD_AS("perDay", limit.perDay),
       FIELD_AS("perPlayer", limit.perPlayer))

namespace {
using namespace AnswerCode;
using namespace GameMsg;

// A plain enum, so that its values can be compared with the activity numbers in requests and
// stored as such without casts.
enum Act {
    Market = int(EActivityType::LimitedExchange),
    Tasks = int(EActivityType::LimitedExchangeTask_1),
    Lanterns = int(EActivityType::CollectExchange),
    Smithy = int(EActivityType::CollectExchange_1)
};

// ---- Tasks that bring keys, anew each day

constexpr const char* battles = "SELECT count(*) FROM fought WHERE role = ? AND day = ?";
// In SQLite, total() gives 0 on a day without battles, where sum() would give null.
constexpr const char* victories = "SELECT total(won) FROM fought WHERE role = ? AND day = ?";
using enum RewardFlagType;

// Only id and target together identify a task, as two of them have id 1. Each `progress` query
// takes the role and the day, in this order.
constexpr struct KeyTask {
    int id, target;
    const char* progress;
} tasks[] = {{1, 1, battles}, {1, 5, battles}, {2, 3, victories}};
// Goes by position: the table needs a number for each task, in the order of `tasks`.
const Table<int> keysForTasks(prizeTable, "keyHunt");   // for each of them

// The task's index is its distance from the start of the array, so `task` must refer to an element
// of `tasks`. With a copy, the subtraction would have no meaning.
Goods RewardOf(const KeyTask& task) { return {GoodsKind::Item, OldKey, keysForTasks->at(&task - tasks)}; }

template <class Flags> void DescribeTasks(World& world, Role role, Flags& list) {
    auto& flags = list.emplace_back();
    flags.ActId = Tasks;
    for (const KeyTask& task : tasks) {
        const int count = Number(world.database.Query(task.progress, role, Today()));
        auto& flag = flags.CompleteFlags.emplace_back();
        flag.TaskId = task.id;
        flag.Target = task.target;
        // Progress stops at the target: after 7 battles, the task for 5 shows 5.
        flag.HadGet = std::min(count, task.target);
        // Tasks are recorded under id * 100 + target, here 101, 105 and 203, which stay distinct
        // while targets are below 100. Whether the reward was taken is asked first, because the
        // target is still reached afterwards.
        flag.Flag = TimesTaken(world, role, Tasks, task.id * 100 + task.target, Today()) ? Rewarded
                    : count >= task.target                                               ? CanReward
                                                                                         : NoDone;
    }
}

Code TakeTask(World& world, Connection& client, const RewardDailyLoginExchangeRequest& request,
              RewardDailyLoginExchangeResponse& answer) {
    const Role role = *client.role;
    const auto task = std::ranges::find_if(tasks, [&](const KeyTask& t) {
        return request.ActId == Tasks && t.id == request.TaskId && t.target == request.Target;
    });
    // The order counts: the first test guards the use of `task` in the others, and GiveOnce comes
    // last because it hands out the reward, which only a finished task may bring.
    if (task == std::end(tasks) ||
        Number(world.database.Query(task->progress, role, Today())) < task->target ||
        !GiveOnce(world, role, Tasks, task->id * 100 + task->target, Today(), {RewardOf(*task)}, answer))
        return NothingToDo;
    TellEvents(world, role);
    return Done;
}

// ---- The market, where keys are money

const Table<Offer> offers(prizeTable, "keyMarket");

template <class List> void DescribeExchanged(World& world, Role role, List& items) {
    for (const Offer& offer : *offers) {
        auto& item = items.emplace_back();
        item.ItemId = offer.item;
        item.Num = TimesTaken(world, role, Market, offer.item, offer.limit.Day());
    }
}

Code ExchangeItem(World& world, Connection& client, const LimitedExchangeItemRequest& request,
                  LimitedExchangeItemResponse& answer) {
    const Role role = *client.role;
    const auto offer = std::ranges::find(*offers, request.ItemId, &Offer::item);
    constexpr int maxAtOnce = 99;
    // Without the lower bound, a negative number would turn the price into a gift of keys. The
    // upper one keeps the price, a product with Num, within bounds.
    if (offer == offers->end() || request.Num < 1 || request.Num > maxAtOnce) return NothingToDo;
    // Asked once, so that the check and the record use the same day even if midnight passes
    // between them.
    const int day = offer->limit.Day();
    if (!offer->limit.Allows(TimesTaken(world, role, Market, offer->item, day) + request.Num))
        return NothingToDo;
    const Goods goods{WornKind(offer->item), offer->item, request.Num};
    // Must come before the keys are taken: a player who already owns something unique shouldn't
    // pay for it again.
    if (IsUnique(goods.kind) && Owned(world, role, goods)) return SoldOut;
    // The last step that can fail. Three pieces at 5 keys each need 15 keys, and if the player has
    // fewer, nothing is recorded or given.
    if (!Take(world, role, {GoodsKind::Item, OldKey, offer->keys * request.Num})) return TooLittle;
    RecordTaken(world, role, Market, offer->item, day, request.Num);
    Give(world, role, goods);
    answer.HasItemId = answer.HasNum = true;
    answer.ItemId = offer->item;
    answer.Num = request.Num;
    TellEvents(world, role);
    return Done;
}

// ---- Trades

const Table<Trade> lanternFair(prizeTable, "lanternFair"), smithy(prizeTable, "smithy");

// Both fairs share the code below and differ only in these rows. `trades` refers to the table
// itself, whose contents are looked up at each use.
const struct Fair {
    int activity;
    const Table<Trade>& trades;
} fairs[] = {{Lanterns, lanternFair}, {Smithy, smithy}};

template <class List> void DescribeTraded(World& world, Role role, const Fair& fair, List& items) {
    for (const Trade& trade : *fair.trades) {
        auto& item = items.emplace_back();
        item.ExchangeId = trade.id;
        item.Times = TimesTaken(world, role, fair.activity, trade.id, trade.limit.Day());
    }
}

Code TradeItems(World& world, Connection& client, const LanternExchangeItemRequest& request,
                LanternExchangeItemResponse& answer) {
    const Role role = *client.role;
    // Set before the checks, so that a refusal also says which trade it is about.
    answer.ActId = request.ActId;
    answer.ExchangeId = request.ExchangeId;
    const auto* const fair = std::ranges::find(fairs, request.ActId, &Fair::activity);
    if (fair == std::end(fairs)) return ShareClosed;
    const auto trade = std::ranges::find(*fair->trades, request.ExchangeId, &Trade::id);
    if (trade == fair->trades->end()) return ShareClosed;
    const int day = trade->limit.Day();
    if (!trade->limit.Allows(TimesTaken(world, role, fair->activity, trade->id, day) + 1)) return ShareClosed;
    // Looks at everything before taking anything. If a trade wants two things and the player has
    // only the first, this loop ends the request while the player still has it.
    for (const Goods& goods : trade->wanted)
        if (Owned(world, role, goods) < goods.count) return TooLittle;
    for (const Goods& goods : trade->wanted)
        if (!Take(world, role, goods)) return TooLittle;
    RecordTaken(world, role, fair->activity, trade->id, day, 1);
    for (const Goods& goods : trade->given) Give(world, role, goods);
    TellEvents(world, role);
    return Done;
}

void DescribeMarket(World& world, Role role, QueryAllActivityResponse& answer) {
    auto& market = Open(answer.HasLimitedExchange, answer.LimitedExchange);
    // The market, its tasks and the fairs are open from the beginning of the year to its end.
    market.ExchangeStartTime = YearBegin();
    market.ExchangeEndTime = YearEnd();
    market.ItemAward = OldKey;
    market.HasActivity = true;
    auto& list = market.Activity.emplace_back();
    list.ActId = Tasks;
    list.StartTime = YearBegin();
    list.EndTime = YearEnd();
    for (const KeyTask& task : tasks) {
        auto& reward = list.Rewards.emplace_back();
        reward.TaskId = task.id;
        reward.Target = task.target;
        reward.GameType = {int(RoomType::Match5V5), int(RoomType::MatchAI5V5), int(RoomType::MatchSingle),
                           int(RoomType::MatchRank)};
        reward.SkipId = 1101;
        Describe(RewardOf(task), reward.Reward.emplace_back());
    }
    // Clients get rewards and progress in separate lists, which belong together by TaskId and
    // Target. In the same way, ExchangeItems and Items below are linked by ItemId.
    DescribeTasks(world, role, market.Flags);
    for (const Offer& offer : *offers) {
        auto& item = market.ExchangeItems.emplace_back();
        item.ItemId = offer.item;
        item.ReqNum = offer.keys;
        item.LimitType = offer.limit.Type();
        item.MaxNum = offer.limit.Count();
    }
    DescribeExchanged(world, role, market.Items);
}

void DescribeTrades(World& world, Role role, QueryAllActivityResponse& answer) {
    // Only id and count are sent, not the kind. The list's type is left open so that one function
    // can fill both Req and Reward.
    const auto describe = [](const Gifts& items, auto& list) {
        for (const Goods& item : items) {
            auto& entry = list.emplace_back();
            entry.ItemId = item.id;
            entry.Num = item.count;
        }
    };
    for (const Fair& fair : fairs) {
        auto& entry = answer.LanternExchange.emplace_back();
        entry.ActId = fair.activity;
        entry.StartTime = YearBegin();
        entry.EndTime = YearEnd();
        for (const Trade& trade : *fair.trades) {
            auto& item = entry.ExchangeItems.emplace_back();
            item.ExchangeId = trade.id;
            item.LimitType = trade.limit.Type();
            item.MaxNum = trade.limit.Count();
            describe(trade.wanted, item.Req);
            describe(trade.given, item.Reward);
        }
        DescribeTraded(world, role, fair, entry.Items);
    }
}

constexpr Service services[] = {On<TakeTask>(), On<ExchangeItem>(), On<TradeItems>()};
}   // namespace

std::span<const Service> ExchangesServices() { return services; }

void DescribeExchanges(World& world, Role role, QueryAllActivityResponse& answer) {
    DescribeMarket(world, role, answer);
    DescribeTrades(world, role, answer);
}

// Pushes only what changes as the player goes on: the progress of tasks and the counts of what was
// taken. Prices, limits and rewards are sent by DescribeExchanges alone.
void TellExchanges(World& world, Role role) {
    PushLimitedExchangeUpdate keys;
    DescribeTasks(world, role, keys.Flags);
    keys.HasItems = true;
    DescribeExchanged(world, role, keys.Items);
    PushNews(world, role, keys);
    for (const Fair& fair : fairs) {
        PushLanternExchangeUpdate push;
        push.ActId = fair.activity;
        DescribeTraded(world, role, fair, push.Items);
        // Both fairs use the same type of push, so the activity number is passed along too.
        PushNews(world, role, push, fair.activity);
    }
}
}   // namespace DevServer

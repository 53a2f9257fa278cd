#include "devserver/activities.h"
#include "devserver/progress.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"
#include "protocol/messages/task_states.h"

// What players get for old keys and for other things that they have found, and the tasks that bring keys.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using K = GoodsKind;

enum Act {
    Exchange = int(EActivityType::LimitedExchange),
    Lanterns = int(EActivityType::CollectExchange),
    Tasks1 = int(EActivityType::LimitedExchangeTask_1),
    Keys = int(EActivityType::CollectExchange_1)
};

// ---- Tasks that bring keys, anew each day

constexpr const char* battles = "SELECT count(*) FROM fought WHERE role = ? AND day = ?";
constexpr const char* victories = "SELECT total(won) FROM fought WHERE role = ? AND day = ?";
using enum RewardFlagType;

const struct KeyTask {
    int list, id, target;
    const char* progress;
    int keys;
} tasks[] = {{Tasks1, 1, 1, battles, 1}, {Tasks1, 1, 5, battles, 2}, {Tasks1, 2, 3, victories, 2}};

template <class Flags> void DescribeTasks(World& world, Role role, Flags& list) {
    auto& flags = AddTo(list);
    flags.ActId = Tasks1;
    for (const KeyTask& task : tasks) {
        const int count = Number(world.database.Query(task.progress, role, Today()));
        auto& flag = AddTo(flags.CompleteFlags);
        flag.TaskId = task.id;
        flag.Target = task.target;
        flag.HadGet = std::min(count, task.target);
        flag.Flag = TimesTaken(world, role, task.list, task.id * 100 + task.target, Today()) ? Rewarded
                    : count >= task.target                                                   ? CanReward
                                                                                             : NoDone;
    }
}

Code TakeTask(World& world, Connection& client, const RewardDailyLoginExchangeRequest& request,
              RewardDailyLoginExchangeResponse& answer) {
    const Role role = *client.role;
    const auto task = std::ranges::find_if(tasks, [&](const KeyTask& t) {
        return t.list == request.ActId && t.id == request.TaskId && t.target == request.Target;
    });
    if (task == std::end(tasks) ||
        Number(world.database.Query(task->progress, role, Today())) < task->target ||
        !GiveOnce(world, role, task->list, task->id * 100 + task->target, Today(),
                  {{K::Item, OldKey, task->keys}}, answer))
        return NothingToDo;
    TellEvents(world, role);
    return Done;
}

// ---- The market, where keys are money

using enum LimitExchangeType;

constexpr struct Offer {
    int item, keys;
    LimitExchangeType limit;
    int maxCount;
} offers[] = {
    {Horn, 1, Daily, 5}, {GiftBox, 2, Total, 10}, {ExpCard, 1, Infinite, 0}, {BrassFrame, 12, Total, 1}};
int DayOf(LimitExchangeType limit) { return limit == Daily ? Today() : 0; }

template <class List> void DescribeExchanged(World& world, Role role, List& items) {
    for (const Offer& offer : offers) {
        auto& item = AddTo(items);
        item.ItemId = offer.item;
        item.Num = TimesTaken(world, role, Exchange, offer.item, DayOf(offer.limit));
    }
}

Code ExchangeItem(World& world, Connection& client, const LimitedExchangeItemRequest& request,
                  LimitedExchangeItemResponse& answer) {
    const Role role = *client.role;
    const auto offer = std::ranges::find(offers, request.ItemId, &Offer::item);
    constexpr int maxAtOnce = 99;
    if (offer == std::end(offers) || request.Num < 1 || request.Num > maxAtOnce) return NothingToDo;
    const int day = DayOf(offer->limit), timesTaken = TimesTaken(world, role, Exchange, offer->item, day);
    if (offer->limit != Infinite && timesTaken + request.Num > offer->maxCount) return NothingToDo;
    const Goods goods{WornKind(offer->item), offer->item, request.Num};
    if (IsUnique(goods.kind) && Owned(world, role, goods)) return SoldOut;
    if (!Take(world, role, {K::Item, OldKey, offer->keys * request.Num})) return TooLittle;
    RecordTaken(world, role, Exchange, offer->item, day, request.Num);
    Give(world, role, goods);
    answer.HasItemId = answer.HasNum = true;
    answer.ItemId = offer->item;
    answer.Num = request.Num;
    TellEvents(world, role);
    return Done;
}

// ---- Trades

const struct Trade {
    int activity, id;
    std::vector<std::pair<int, int>> wanted, given;   // item ids and counts
    LimitExchangeType limit;
    int maxCount;
} trades[] = {{Lanterns, 1, {{GoldCard, 1}, {ExpCard, 1}}, {{GiftBox, 1}}, Total, 3},
              {Lanterns, 2, {{PetStone, 10}}, {{Horn, 2}}, Daily, 2},
              {Keys, 3, {{OldKey, 3}, {GiftBox, 1}}, {{Chest, 1}}, Infinite, 0}};

template <class List> void DescribeTraded(World& world, Role role, int activity, List& items) {
    for (const Trade& trade : trades) {
        if (trade.activity != activity) continue;
        auto& item = AddTo(items);
        item.ExchangeId = trade.id;
        item.Times = TimesTaken(world, role, activity, trade.id, DayOf(trade.limit));
    }
}

Code TradeItems(World& world, Connection& client, const LanternExchangeItemRequest& request,
                LanternExchangeItemResponse& answer) {
    const Role role = *client.role;
    answer.ActId = request.ActId;
    answer.ExchangeId = request.ExchangeId;
    const auto trade = std::ranges::find_if(
        trades, [&](const Trade& t) { return t.activity == request.ActId && t.id == request.ExchangeId; });
    if (trade == std::end(trades)) return ShareClosed;
    const int day = DayOf(trade->limit),
              timesTaken = TimesTaken(world, role, trade->activity, trade->id, day);
    if (trade->limit != Infinite && timesTaken >= trade->maxCount) return ShareClosed;
    for (const auto& [item, count] : trade->wanted)
        if (Owned(world, role, {K::Item, item}) < count) return TooLittle;
    for (const auto& [item, count] : trade->wanted)
        if (!Take(world, role, {K::Item, item, count})) return TooLittle;
    RecordTaken(world, role, trade->activity, trade->id, day, 1);
    for (const auto& [item, count] : trade->given) Give(world, role, {K::Item, item, count});
    TellEvents(world, role);
    return Done;
}

void DescribeMarket(World& world, Role role, QueryAllActivityResponse& answer) {
    auto& market = Open(answer.HasLimitedExchange, answer.LimitedExchange);
    market.ExchangeStartTime = YearBegin();
    market.ExchangeEndTime = YearEnd();
    market.ItemAward = OldKey;
    market.HasActivity = true;
    auto& list = AddTo(market.Activity);
    list.ActId = Tasks1;
    list.StartTime = YearBegin();
    list.EndTime = YearEnd();
    for (const KeyTask& task : tasks) {
        auto& reward = AddTo(list.Rewards);
        reward.TaskId = task.id;
        reward.Target = task.target;
        reward.GameType = {int(RoomType::Match5V5), int(RoomType::MatchAI5V5), int(RoomType::MatchSingle),
                           int(RoomType::MatchRank)};
        reward.SkipId = 1101;
        Describe({K::Item, OldKey, task.keys}, AddTo(reward.Reward));
    }
    DescribeTasks(world, role, market.Flags);
    for (const Offer& offer : offers) {
        auto& item = AddTo(market.ExchangeItems);
        item.ItemId = offer.item;
        item.ReqNum = offer.keys;
        item.LimitType = offer.limit;
        item.MaxNum = offer.maxCount;
    }
    DescribeExchanged(world, role, market.Items);
}

void DescribeTrades(World& world, Role role, QueryAllActivityResponse& answer) {
    for (const int activity : {Lanterns, Keys}) {
        auto& fair = AddTo(answer.LanternExchange);
        fair.ActId = activity;
        fair.StartTime = YearBegin();
        fair.EndTime = YearEnd();
        for (const Trade& trade : trades) {
            if (trade.activity != activity) continue;
            auto& item = AddTo(fair.ExchangeItems);
            item.ExchangeId = trade.id;
            item.LimitType = trade.limit;
            item.MaxNum = trade.maxCount;
            const auto tell = [](const auto& goods, auto& list) {
                for (const auto& [id, count] : goods) {
                    auto& entry = AddTo(list);
                    entry.ItemId = id;
                    entry.Num = count;
                }
            };
            tell(trade.wanted, item.Req);
            tell(trade.given, item.Reward);
        }
        DescribeTraded(world, role, activity, fair.Items);
    }
}

constexpr Service services[] = {On<TakeTask>(), On<ExchangeItem>(), On<TradeItems>()};
}   // namespace

std::span<const Service> ExchangesServices() { return services; }

void DescribeExchanges(World& world, Role role, QueryAllActivityResponse& answer) {
    DescribeMarket(world, role, answer);
    DescribeTrades(world, role, answer);
}

void TellExchanges(World& world, Role role) {
    PushLimitedExchangeUpdate keys;
    keys.Clear();
    DescribeTasks(world, role, keys.Flags);
    keys.HasItems = true;
    DescribeExchanged(world, role, keys.Items);
    PushNews(world, role, keys);
    for (const int activity : {Lanterns, Keys}) {
        PushLanternExchangeUpdate fair;
        fair.Clear();
        fair.ActId = activity;
        DescribeTraded(world, role, activity, fair.Items);
        PushNews(world, role, fair, activity);
    }
}
}   // namespace DevServer

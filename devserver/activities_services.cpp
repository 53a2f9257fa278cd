#include "base/system_time.h"
#include "devserver/activities.h"
#include "devserver/heroes.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/tasks.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"
#include "protocol/messages/task_states.h"

namespace DevServer {
FIELDS(ActivityReward, COLUMN(key), COLUMN_AS("rewardItemList", gifts))

// Uses whole seconds, so that zones between two hours are always rounded the same way.
int LocalUtcOffsetHours() {
    const std::int64_t now = SystemTime::UtcSeconds();
    const auto ahead = DateTime::FromStamp(now) - (DateTime(1970, 1, 1) + std::chrono::seconds(now));
    return int(std::chrono::round<std::chrono::hours>(ahead).count());
}

DateTime LobbyNow() {
    return DateTime(1970, 1, 1) + std::chrono::milliseconds(SystemTime::Utc()) +
           std::chrono::hours(lobbyUtcOffsetHours.load());
}

int DayCount() { return int((LobbyNow() - DateTime(1970, 1, 1)) / std::chrono::days(1)); }
int WeekCount() { return (DayCount() + 3) / 7; }   // 1970 began on a Thursday
std::int64_t StartOfToday() { return std::int64_t(DayCount()) * 24 * 3600 - lobbyUtcOffsetHours * 3600; }
int DateNumber(DateTime day) { return day.Year() * 10000 + day.Month() * 100 + day.Day(); }
int YearBegin() { return LobbyNow().Year() * 10000 + 101; }
int YearEnd() { return (LobbyNow() + std::chrono::days(31)).Year() * 10000 + 1231; }
int ThisMonth() { return Today() / 100; }
int MonthBegin() { return ThisMonth() * 100 + 1; }

int MonthEnd() {
    const DateTime today = LobbyNow(), next = today + std::chrono::days(32 - today.Day());
    return DateNumber(next - std::chrono::days(next.Day()));
}

constexpr int goldenDays[] = {5, 6, 7}, goldenFromHour = 19, goldenToHour = 22;   // Friday to Sunday
constexpr int freeHeroesFromHour = 18, freeHeroesToHour = 22;
static bool IsWeekend() { return LobbyNow().DayOfWeek() % 6 == 0; }

bool AreAllHeroesFree() {
    return IsWeekend() && LobbyNow().Hour() >= freeHeroesFromHour && LobbyNow().Hour() < freeHeroesToHour;
}

bool IsGoldenHour() {
    const DateTime now = LobbyNow();
    const int hour = now.Hour();
    return std::ranges::count(goldenDays, (now.DayOfWeek() + 6) % 7 + 1) && hour >= goldenFromHour &&
           hour < goldenToHour;
}

int TimesTaken(World& world, Role role, int activity, int entry, int day) {
    return Number(world.database.Query(
        "SELECT times FROM activityRewards WHERE role = ? AND activity = ? AND entry = ? AND day = ?", role,
        activity, entry, day));
}

void RecordTaken(World& world, Role role, int activity, int entry, int day, int times) {
    world.database.Do(
        "INSERT INTO activityRewards (role, activity, entry, day, times) VALUES (?1, ?2, ?3, ?4, ?5) "
        "ON CONFLICT DO UPDATE SET times = times + ?5",
        role, activity, entry, day, times);
}

int RecordLogin(World& world, Role role) {
    constexpr int week = 7;
    world.database.Do("INSERT OR IGNORE INTO logins (role, day) VALUES (?, ?)", role, Today());
    Rows days = world.database.Query("SELECT count(*) FROM logins WHERE role = ?", role);
    days.Next();
    return std::min(week, int(days.Number(0)));
}

namespace {
using namespace AnswerCode;
using namespace GameMsg;
using K = GoodsKind;

enum Act {
    Login = int(EActivityType::LimitedLogin),
    Exchange = int(EActivityType::LimitedExchange),
    GiftCodes = int(EActivityType::CDKey),
    Share = int(EActivityType::ShareExchange),
    Lanterns = int(EActivityType::CollectExchange),
    FirstDays = int(EActivityType::NewBirdSignIn),
    Meals = int(EActivityType::LimitedDateLogin),
    Apology = int(EActivityType::Reward),
    Battles = int(EActivityType::LimitedCombat),
    Paying = int(EActivityType::PayReward),
    Weekdays = int(EActivityType::WeekLoopActivity),
    MonthDays = int(EActivityType::MonthLoopActivity),
    Tasks1 = int(EActivityType::LimitedExchangeTask_1),
    Keys = int(EActivityType::CollectExchange_1),
    Trading = 1000   // added to an activity's id to count its exchanges instead of its rewards
};

int WeekDay() { return (LobbyNow().DayOfWeek() + 6) % 7 + 1; }

// ---- Rewards for days with a login: the first ones of each month, and the first ones ever

const Table<ActivityReward> loginGifts("configs/activity/Activity_2_2.json", "data.rewardDataList"),
    firstGifts("configs/activity/Activity_9_9.json", "data.rewardDataList");
constexpr int days = 7;

int FirstDay(World& world, Role role) {
    return Number(world.database.Query("SELECT min(day) FROM logins WHERE role = ?", role));
}

int PeriodOf(int activity) { return activity == Login ? ThisMonth() : 0; }

int DaysFor(World& world, Role role, int activity) {
    return activity == Login ? std::min(days, DaysThisMonth(world, role)) : RecordLogin(world, role);
}

template <class Record> void DescribeDays(World& world, Role role, int activity, Record& record) {
    record.LoginNum = DaysFor(world, role, activity);
    std::string flags;
    for (int day = 1; day <= days; ++day)
        flags += TimesTaken(world, role, activity, day, PeriodOf(activity)) ? '1' : '0';
    record.LoginFlag = flags;
}

template <class Push> void TellDays(World& world, Role role, int activity) {
    Push push;
    push.Clear();
    DescribeDays(world, role, activity, push);
    PushNews(world, role, push);
}

template <class Request, class Answer>
Code TakeDay(World& world, Connection& client, const Request& request, Answer& answer, int activity,
             const std::vector<ActivityReward>& rewards) {
    const Role role = *client.role;
    const auto reward = std::ranges::find(rewards, request.Day, &ActivityReward::key);
    if (reward == rewards.end() || reward->key > DaysFor(world, role, activity) ||
        !GiveOnce(world, role, activity, reward->key, PeriodOf(activity), reward->gifts, answer))
        return NotYet;
    TellEvents(world, role);
    return Done;
}

Code TakeLogin(World& world, Connection& client, const RewardLimitedLoginRequest& request,
               RewardLimitedLoginResponse& answer) {
    return TakeDay(world, client, request, answer, Login, *loginGifts);
}

Code TakeFirstDay(World& world, Connection& client, const RewardNewBirdSignInRequest& request,
                  RewardNewBirdSignInResponse& answer) {
    return TakeDay(world, client, request, answer, FirstDays, *firstGifts);
}

// ---- Lunch and dinner

constexpr struct {
    int kind, begin, end;
} meals[] = {{1, 110000, 140000}, {2, 170000, 210000}};
const Gifts mealGifts = {{K::Gold, 0, 150}, {K::Pebbles, 0, 2}};

int TakenMeals(World& world, Role role) {
    int eaten = 0;
    for (const auto& meal : meals)
        if (TimesTaken(world, role, Meals, meal.kind, Today())) eaten |= meal.kind;
    return eaten;
}

Code TakeMeal(World& world, Connection& client, const RewardLimitedDateLoginRequest& request,
              RewardLimitedDateLoginResponse& answer) {
    const Role role = *client.role;
    const int now = LobbyNow().Hour() * 10000 + LobbyNow().Minute() * 100 + LobbyNow().Second();
    const auto meal = std::ranges::find(meals, request.Type, &std::remove_cvref_t<decltype(*meals)>::kind);
    if (meal == std::end(meals) || now < meal->begin || now > meal->end ||
        !GiveOnce(world, role, Meals, request.Type, Today(), mealGifts, answer))
        return NotOpen;
    TellEvents(world, role);
    return Done;
}

// ---- Weekly and monthly rewards

const Gifts weekGifts[] = {{{K::Gold, 0, 100}}, {{K::Item, PetStone, 10}}, {{K::Pebbles, 0, 2}},
                           {{K::Item, Horn}},   {{K::Item, GoldCard}},     {{K::Item, ExpCard}},
                           {{K::Gold, 0, 200}}},
            monthGift = {{K::Diamonds, 0, 10}, {K::Item, GiftBox}};
constexpr int monthDays[] = {1, 8, 15, 22, 28};
int DayIn(int round) { return round == Weekdays ? WeekDay() : LobbyNow().Day(); }

template <class Flags> void DescribeRound(World& world, Role role, int round, Flags& flags) {
    flags.ActId = round;
    if (!TimesTaken(world, role, round, DayIn(round), Today())) return;
    auto& flag = AddTo(flags.CompleteFlags);
    flag.Type = DayIn(round);
    flag.Flag = LoopFlagType::Received;
}

Code TakeRound(World& world, Connection& client, const RewardLoopActivityRequest& request,
               RewardLoopActivityResponse& answer) {
    const Role role = *client.role;
    const bool isWeekdays = request.ActId == Weekdays;
    if (!isWeekdays &&
        (request.ActId != MonthDays || std::ranges::find(monthDays, LobbyNow().Day()) == std::end(monthDays)))
        return NotYet;
    if (!GiveOnce(world, role, request.ActId, DayIn(request.ActId), Today(),
                  isWeekdays ? weekGifts[WeekDay() - 1] : monthGift, answer))
        return NotYet;
    TellEvents(world, role);
    return Done;
}

// ---- Battles, counted per month, and tasks for the key market

constexpr const char* kills = "SELECT total(kills) FROM fought WHERE role = ? AND day / 100 = ?";
constexpr const char* battles = "SELECT count(*) FROM fought WHERE role = ? AND day = ?";
constexpr const char* victories = "SELECT total(won) FROM fought WHERE role = ? AND day = ?";
constexpr const char* payments = "SELECT paid FROM roles WHERE id = ?";

struct Step {
    int target;
    Gifts gifts;
};

const Step hunts[] = {{5, {{K::Gold, 0, 200}}}, {25, {{K::Item, GiftBox}}}, {100, {{K::Diamonds, 0, 40}}}},
           paying[] = {{60, {{K::Pebbles, 0, 20}}},
                       {300, {{K::Item, GiftBox, 5}}},
                       {980, {{K::Item, SkinFragment, 30}}}};
constexpr int diamondsPerYuan = 10;   // claimed rewards are recorded by their price in yuan
using enum RewardFlagType;

template <class Detail> void DescribeHunt(World& world, Role role, Detail& list) {
    const int count = Number(world.database.Query(kills, role, ThisMonth()));
    for (int i = 0; i < int(std::size(hunts)); ++i) {
        auto& step = AddTo(list);
        step.Num = std::min(count, hunts[i].target);
        step.Flag = TimesTaken(world, role, Battles, i, ThisMonth()) ? Rewarded
                    : count >= hunts[i].target                       ? CanReward
                                                                     : NoDone;
    }
}

Code TakeHunt(World& world, Connection& client, const RewardLimitedCombatRequest& request,
              RewardLimitedCombatResponse& answer) {
    const Role role = *client.role;
    if (request.Inx < 0 || request.Inx >= int(std::size(hunts)) ||
        Number(world.database.Query(kills, role, ThisMonth())) < hunts[request.Inx].target ||
        !GiveOnce(world, role, Battles, request.Inx, ThisMonth(), hunts[request.Inx].gifts, answer))
        return NothingToDo;
    TellEvents(world, role);
    return Done;
}

template <class Flags> void DescribePaid(World& world, Role role, Flags& flags) {
    const int paid = Number(world.database.Query(payments, role));
    for (const Step& step : paying) {
        auto& flag = AddTo(flags);
        flag.Pay = step.target;
        flag.Flag = TimesTaken(world, role, Paying, step.target / diamondsPerYuan) ? PayFlagType::Rewarded
                    : paid >= step.target                                          ? PayFlagType::CanReward
                                                                                   : PayFlagType::NoDone;
    }
}

Code TakePaid(World& world, Connection& client, const RewardPayRequest& request, RewardPayResponse& answer) {
    const Role role = *client.role;
    const int paid = Number(world.database.Query(payments, role));
    const auto step = std::ranges::find(paying, request.Pay, &Step::target);
    if (step == std::end(paying) || paid < step->target ||
        !GiveOnce(world, role, Paying, step->target / diamondsPerYuan, 0, step->gifts, answer))
        return NothingToDo;
    TellEvents(world, role);
    return Done;
}

// These are reset each day.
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

// ---- Exchanges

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

// ---- The picture of the day

const Gifts shareGifts = {{K::Gold, 0, 100}, {K::Item, Horn}};
EShareFlag Shared(World& world, Role role) { return EShareFlag(TimesTaken(world, role, Share, 0, Today())); }

Code ShareStep(World& world, Role role) {
    RecordTaken(world, role, Share, 0, Today(), 1);
    TellEvents(world, role);
    return Done;
}

Code SharePicture(World& world, Connection& client, const LanternShareRequest&, LanternShareResponse&) {
    if (Shared(world, *client.role) != EShareFlag::None) return HasShared;
    CountShared(world, *client.role);
    return ShareStep(world, *client.role);
}

Code TakeShareReward(World& world, Connection& client, const GetLanternShareRewardRequest&,
                     GetLanternShareRewardResponse&) {
    if (Shared(world, *client.role) != EShareFlag::Shared) return NotShared;
    for (const Goods& gift : shareGifts) Give(world, *client.role, gift);
    return ShareStep(world, *client.role);
}

Code ShareTrade(World& world, Connection& client, const LanternShareExchangeItemRequest& request,
                LanternShareExchangeItemResponse& answer) {
    const Role role = *client.role;
    if (request.ItemId != GiftBox) return NotOpen;
    if (!Take(world, role, {K::Item, OldKey, 2})) return TooLittle;
    Give(world, role, {K::Item, GiftBox});
    RecordTaken(world, role, Share + Trading, GiftBox, 0, 1);
    answer.ItemId = GiftBox;
    answer.Num = 1;
    answer.HasItemId = answer.HasNum = true;
    PushLanternShareExchangeUpdate push;
    push.Clear();
    push.ItemId = GiftBox;
    push.Num = TimesTaken(world, role, Share + Trading, GiftBox);
    Push(world, role, push);
    return Done;
}

// ---- Gifts

const Gifts apology = {{K::Diamonds, 0, 20}, {K::Gold, 0, 500}};

Code TakeApology(World& world, Connection& client, const GetCompensationRewardRequest& request,
                 GetCompensationRewardResponse& answer) {
    if (request.ActId != Apology || !GiveOnce(world, *client.role, Apology, 0, 0, apology, answer))
        return NotOpen;
    PushCompensationUpdate push;
    push.Clear();
    push.ActId = Apology;
    push.Flag = 1;
    Push(world, *client.role, push);
    return Done;
}

constexpr int neverExpires = 99991231;

const struct GiftCode {
    std::string_view word;
    int lastDay;
    Gifts gifts;
} codes[] = {{"HARBOUR", neverExpires, {{K::Gold, 0, 1000}, {K::Item, GiftBox, 2}}},
             {"SUNRISE", 20260101, {{K::Gold, 0, 10}}}};

Code Redeem(World& world, Connection& client, const RedeemGiftRequest& request, RedeemGiftResponse& answer) {
    std::string word = request.GiftKey.value_or("");
    std::erase(word, ' ');   // spaces may have been copied with it
    for (char& letter : word) letter = char(std::toupper(std::uint8_t(letter)));
    const auto code = std::ranges::find(codes, word, &GiftCode::word);
    if (code == std::end(codes)) return CodeInvalid;
    if (code->lastDay < Today()) return CodeExpired;
    const int number = int(code - codes);
    if (TimesTaken(world, *client.role, GiftCodes, number)) return CodeUsed;
    RecordTaken(world, *client.role, GiftCodes, number, 0, 1);
    answer.HasGifts = true;
    GiveAll(world, *client.role, code->gifts, answer.Gifts);
    return Done;
}

// ---- All running activities

template <class Record> Record& Open(bool& has, Record& record) {
    has = true;
    if constexpr (requires {
                      record.StartTime;
                      record.EndTime;
                  }) {
        record.StartTime = YearBegin();
        record.EndTime = YearEnd();
    }
    return record;
}

template <class Record> Record& OpenThisMonth(bool& has, Record& record) {
    has = true;
    record.StartTime = MonthBegin();
    record.EndTime = MonthEnd();
    return record;
}

void TellDaily(World& world, Role role, QueryAllActivityResponse& answer) {
    DescribeDays(world, role, Login, OpenThisMonth(answer.HasLimitedLogin, answer.LimitedLogin));
    auto& firstDays = Open(answer.HasNewBirdSignIn, answer.NewBirdSignIn);
    DescribeDays(world, role, FirstDays, firstDays);
    firstDays.Day = days;
    firstDays.StartTime = FirstDay(world, role);

    auto& mealTimes = Open(answer.HasLimitedDateLogin, answer.LimitedDateLogin);
    mealTimes.LimitType = 1;
    mealTimes.LimitTime = "";
    mealTimes.Flag = TakenMeals(world, role);
    for (const auto& meal : meals) {
        auto& part = AddTo(mealTimes.DayPart);
        part.Des = meal.kind;
        part.Begin = meal.begin;
        part.End = meal.end;
        DescribeAll(mealGifts, AddTo(mealTimes.Rewards).Reward);
    }
    auto& income = Open(answer.HasLimitedIncome, answer.LimitedIncome);
    income.Week.assign(std::begin(goldenDays), std::end(goldenDays));
    auto& evening = AddTo(income.DayPart);
    evening.Begin = goldenFromHour * 10000;
    evening.End = goldenToHour * 10000;

    auto& loop = Open(answer.HasLoopActivity, answer.LoopActivity);
    loop.HasActivity = true;
    loop.Open = 1;
    for (const int round : {Weekdays, MonthDays}) {
        auto& activity = AddTo(loop.Activity);
        activity.ActId = round;
        activity.ActType = round == Weekdays ? 2 : 3;
        activity.StartTime = YearBegin();
        activity.EndTime = YearEnd();
        const auto add = [&](int day, const Gifts& gifts) {
            auto& reward = AddTo(activity.Rewards);
            reward.Day = day;
            DescribeAll(gifts, reward.Reward);
        };
        if (round == Weekdays)
            for (int day = 1; day <= 7; ++day) add(day, weekGifts[day - 1]);
        else
            for (const int day : monthDays) add(day, monthGift);
        DescribeRound(world, role, round, AddTo(loop.Flags));
    }
}

void TellBattles(World& world, Role role, QueryAllActivityResponse& answer) {
    auto& hunt = OpenThisMonth(answer.HasLimitedCombat, answer.LimitedCombat);
    hunt.ActId = Battles;
    for (const Step& step : hunts) {
        auto& reward = AddTo(hunt.Rewards);
        reward.KillNum = step.target;
        reward.Name = "Told.Hunt";
        DescribeAll(step.gifts, reward.Reward);
    }
    DescribeHunt(world, role, hunt.Detail);

    auto& payReward = Open(answer.HasPayReward, answer.PayReward);
    payReward.TotalPay = Number(world.database.Query(payments, role));
    for (const Step& step : paying) {
        auto& reward = AddTo(payReward.Rewards);
        reward.Pay = step.target;
        DescribeAll(step.gifts, reward.Reward);
    }
    DescribePaid(world, role, payReward.RewardFlags);
}

void TellExchanges(World& world, Role role, QueryAllActivityResponse& answer) {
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

void TellTrades(World& world, Role role, QueryAllActivityResponse& answer) {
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

void TellSharing(World& world, Role role, QueryAllActivityResponse& answer) {
    auto& picture = Open(answer.HasLanternShare, answer.LanternShare);
    DescribeAll(shareGifts, picture.ShareReward);
    constexpr int pictures = 3;   // in the client; each is shown for a day
    const DateTime firstPicture = LobbyNow() - std::chrono::days(DayCount() % pictures);
    picture.StartTime = DateNumber(firstPicture);
    picture.EndTime = DateNumber(firstPicture + std::chrono::days(pictures - 1));
    picture.Flag = Shared(world, role);
    picture.Num = TimesTaken(world, role, Share + Trading, GiftBox);
    picture.ExchangeItems.ItemId = GiftBox;
    picture.ExchangeItems.ItemNum = 1;
    picture.ExchangeItems.ReqType = OldKey;
    picture.ExchangeItems.ReqNum = 2;
    picture.ExchangeItems.LimitType = Infinite;
}

Code QueryAll(World& world, Connection& client, const QueryAllActivityRequest&,
              QueryAllActivityResponse& answer) {
    const Role role = *client.role;
    TellDaily(world, role, answer);
    TellBattles(world, role, answer);
    TellExchanges(world, role, answer);
    TellTrades(world, role, answer);
    TellSharing(world, role, answer);
    auto& compensation = Open(answer.HasCompensation, answer.Compensation);
    auto& entry = AddTo(compensation.Activity);
    entry.ActId = Apology;
    entry.StartTime = YearBegin();
    entry.EndTime = YearEnd();
    DescribeAll(apology, entry.Reward);
    auto& flag = AddTo(compensation.Flags);
    flag.ActId = Apology;
    flag.Flag = TimesTaken(world, role, Apology, 0);
    DescribeSignIn(world, role, answer);
    return Done;
}

Code QueryAllHeroes(World&, Connection&, const GetAllHerosAllSkinsActRequest&,
                    GetAllHerosAllSkinsActResponse& answer) {
    constexpr int sunday = 7;
    if (!IsWeekend()) return NothingToDo;
    answer.ActInfo.Id = 26;
    answer.ActInfo.StartTime = DateNumber(LobbyNow() - std::chrono::days(WeekDay() == sunday));
    answer.ActInfo.EndTime = DateNumber(LobbyNow() + std::chrono::days(WeekDay() != sunday));
    answer.ActInfo.Heros = AllHeroes();
    answer.ActInfo.GameType = {int(RoomType::Match5V5)};
    auto& evening = AddTo(answer.ActInfo.Times);
    evening.Start = freeHeroesFromHour * 10000;
    evening.End = freeHeroesToHour * 10000;
    return Done;
}

constexpr Service services[] = {
    On<QueryAll>(),        On<QueryAllHeroes>(), On<TakeLogin>(),   On<TakeFirstDay>(),
    On<TakeMeal>(),        On<TakeRound>(),      On<TakeHunt>(),    On<TakePaid>(),
    On<TakeTask>(),        On<ExchangeItem>(),   On<TradeItems>(),  On<SharePicture>(),
    On<TakeShareReward>(), On<ShareTrade>(),     On<TakeApology>(), On<Redeem>(),
};
}   // namespace

std::span<const Service> ActivitiesServices() { return services; }

// Also sent when a new day begins.
void TellEvents(World& world, Role role) {
    PushLimitedCombatUpdate hunt;
    hunt.Clear();
    DescribeHunt(world, role, hunt.Detail);
    PushNews(world, role, hunt);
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
    PushPayRewardUpdate payUpdate;
    payUpdate.Clear();
    payUpdate.TotalPay = Number(world.database.Query(payments, role));
    DescribePaid(world, role, payUpdate.RewardFlags);
    PushNews(world, role, payUpdate);
    TellDays<PushLimitedLoginUpdate>(world, role, Login);
    TellDays<PushNewBirdSignInUpdate>(world, role, FirstDays);
    PushLimitedDateLoginUpdate mealUpdate;
    mealUpdate.Clear();
    mealUpdate.LimitedDateLogin = TakenMeals(world, role);
    PushNews(world, role, mealUpdate);
    PushLoopRewardUpdate rounds;
    rounds.Clear();
    rounds.Time = int(StartOfToday());
    for (const int round : {Weekdays, MonthDays}) DescribeRound(world, role, round, AddTo(rounds.Flags));
    PushNews(world, role, rounds);
    PushLanternShareUpdate shareUpdate;
    shareUpdate.Clear();
    shareUpdate.Flag = Shared(world, role);
    PushNews(world, role, shareUpdate);
}
}   // namespace DevServer

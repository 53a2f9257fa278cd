/*
 * Hands out and describes four kinds of daily gifts: for days with a login, for a player's first
 * days, for meals, and for weekdays and fixed days of the month. The Take functions answer
 * requests: they check the server's own clock or login count, then let GiveOnce do the giving, and
 * call TellEvents only when it succeeded. DescribeDailyGifts fills in the full answer with times
 * and rewards, while TellDailyGifts pushes just the state that changes. Both build on the same
 * helpers, so a gift must be looked up with the same activity, key and period under which it was
 * given.
 */
#include "devserver/activities.h"
#include "devserver/progress.h"
#include "devserver/signin.h"
#include "devserver/tables.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/task_states.h"

// What players get for coming: on their first days, each month and weekday, and at meals.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// Unscoped, so that the values convert to the plain int that the functions here take as activity
// and compare with ActId.
enum Act {
    Login = int(EActivityType::LimitedLogin),
    FirstDays = int(EActivityType::NewBirdSignIn),
    Meals = int(EActivityType::LimitedDateLogin),
    Weekdays = int(EActivityType::WeekLoopActivity),
    MonthDays = int(EActivityType::MonthLoopActivity)
};

// ---- Rewards for days with a login: the first ones of each month, and the first ones ever

const Table<ActivityReward> loginGifts("configs/activity/Activity_2_2.json", "data.rewardDataList"),
    firstGifts("configs/activity/Activity_9_9.json", "data.rewardDataList");
// Caps the login days that count in a month, and sets the length of the flag text.
constexpr int days = 7;

// For a role without logins, min yields one row with NULL, which is read as 0.
int FirstDay(World& world, Role role) {
    return Number(world.database.Query("SELECT min(day) FROM logins WHERE role = ?", role));
}

// The month as period lets the login gifts be taken anew in the next one. The constant 0 makes
// those for the first days unique for good.
int PeriodOf(int activity) { return activity == Login ? ThisMonth() : 0; }

int DaysFor(World& world, Role role, int activity) {
    return activity == Login ? std::min(days, DaysThisMonth(world, role)) : RecordLogin(world, role);
}

// Writes one character for each of the seven days, starting with day 1: if only days 1 and 3 have
// been taken, LoginFlag is "1010000".
template <class Record> void DescribeDays(World& world, Role role, int activity, Record& record) {
    record.LoginNum = DaysFor(world, role, activity);
    std::string flags;
    for (int day = 1; day <= days; ++day)
        flags += TimesTaken(world, role, activity, day, PeriodOf(activity)) ? '1' : '0';
    record.LoginFlag = flags;
}

template <class Push> void TellDays(World& world, Role role, int activity) {
    Push push;
    DescribeDays(world, role, activity, push);
    PushNews(world, role, push);
}

template <class Request, class Answer>
Code TakeDay(World& world, Connection& client, const Request& request, Answer& answer, int activity,
             const std::vector<ActivityReward>& rewards) {
    const Role role = *client.role;
    const auto reward = std::ranges::find(rewards, request.Day, &ActivityReward::key);
    // GiveOnce must stay last, because it has effects: a day without a table entry, or one the
    // player hasn't reached yet, stops before it. With 3 login days, a request for day 4 ends
    // here.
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
    // Times are written as hhmmss, so 110000 is 11:00:00. Each kind is also a bit in the result of
    // TakenMeals, so another meal would need kind 4, not 3.
    int kind, begin, end;
} meals[] = {{1, 110000, 140000}, {2, 170000, 210000}};
const Table<Goods> mealGifts(prizeTable, "meals");

// Combines today's meals into one number: 0 for none, 1 or 2 for a single one, 3 for both.
int TakenMeals(World& world, Role role) {
    int eaten = 0;
    for (const auto& meal : meals)
        if (TimesTaken(world, role, Meals, meal.kind, Today())) eaten |= meal.kind;
    return eaten;
}

Code TakeMeal(World& world, Connection& client, const RewardLimitedDateLoginRequest& request,
              RewardLimitedDateLoginResponse& answer) {
    const Role role = *client.role;
    // Brings the clock into the form of the meal table: 12:34:56 becomes 123456. Both limits
    // belong to the meal, so 140000 is still accepted and 140001 isn't.
    const int now = LobbyNow().Hour() * 10000 + LobbyNow().Minute() * 100 + LobbyNow().Second();
    // The struct of the table has no name, so its member is reached through the type of the
    // array's elements.
    const auto meal = std::ranges::find(meals, request.Type, &std::remove_cvref_t<decltype(*meals)>::kind);
    if (meal == std::end(meals) || now < meal->begin || now > meal->end ||
        !GiveOnce(world, role, Meals, request.Type, Today(), *mealGifts, answer))
        return NotOpen;
    TellEvents(world, role);
    return Done;
}

// ---- Weekly and monthly rewards

const Table<Goods> weekdayGifts(prizeTable, "weekdays"), monthDayGifts(prizeTable, "monthDays");
// All of these days give the same gifts, unlike weekdays, which have one entry each in their
// table.
constexpr int monthDays[] = {1, 8, 15, 22, 28};
int DayIn(int round) { return round == Weekdays ? Weekday() : LobbyNow().Day(); }

// Reports only today's gift. If it hasn't been taken, the record keeps its ActId but gets no entry
// in CompleteFlags.
template <class Flags> void DescribeRound(World& world, Role role, int round, Flags& flags) {
    flags.ActId = round;
    if (!TimesTaken(world, role, round, DayIn(round), Today())) return;
    auto& flag = flags.CompleteFlags.emplace_back();
    flag.Type = DayIn(round);
    flag.Flag = LoopFlagType::Received;
}

Code TakeRound(World& world, Connection& client, const RewardLoopActivityRequest& request,
               RewardLoopActivityResponse& answer) {
    const Role role = *client.role;
    // The id comes from the client, so anything but the two known rounds is refused before DayIn
    // and GiveOnce use it. Monthly gifts also need today to be one of monthDays: on the 10th the
    // answer is NotYet.
    const bool isWeekdays = request.ActId == Weekdays;
    if (!isWeekdays &&
        (request.ActId != MonthDays || std::ranges::find(monthDays, LobbyNow().Day()) == std::end(monthDays)))
        return NotYet;
    // The day is taken from the server, not from the request. Weekdays count from 1 and the table
    // from 0, so weekday 3 gets the element at 2.
    if (!GiveOnce(world, role, request.ActId, DayIn(request.ActId), Today(),
                  isWeekdays ? Gifts{weekdayGifts->at(Weekday() - 1)} : *monthDayGifts, answer))
        return NotYet;
    TellEvents(world, role);
    return Done;
}

constexpr Service services[] = {On<TakeLogin>(), On<TakeFirstDay>(), On<TakeMeal>(), On<TakeRound>()};
}   // namespace

std::span<const Service> DailyGiftsServices() { return services; }

void DescribeDailyGifts(World& world, Role role, QueryAllActivityResponse& answer) {
    DescribeDays(world, role, Login, OpenThisMonth(answer.HasLimitedLogin, answer.LimitedLogin));
    auto& firstDays = Open(answer.HasNewBirdSignIn, answer.NewBirdSignIn);
    DescribeDays(world, role, FirstDays, firstDays);
    firstDays.Day = days;
    firstDays.StartTime = FirstDay(world, role);

    auto& mealTimes = Open(answer.HasLimitedDateLogin, answer.LimitedDateLogin);
    mealTimes.LimitType = 1;
    mealTimes.Flag = TakenMeals(world, role);
    for (const auto& meal : meals) {
        auto& part = mealTimes.DayPart.emplace_back();
        part.Des = meal.kind;
        part.Begin = meal.begin;
        part.End = meal.end;
        DescribeAll(*mealGifts, mealTimes.Rewards.emplace_back().Reward);
    }

    auto& loop = Open(answer.HasLoopActivity, answer.LoopActivity);
    loop.HasActivity = true;
    loop.Open = 1;
    for (const int round : {Weekdays, MonthDays}) {
        auto& activity = loop.Activity.emplace_back();
        activity.ActId = round;
        activity.ActType = round == Weekdays ? 2 : 3;
        activity.StartTime = YearBegin();
        activity.EndTime = YearEnd();
        const auto add = [&](int day, const Gifts& gifts) {
            auto& reward = activity.Rewards.emplace_back();
            reward.Day = day;
            DescribeAll(gifts, reward.Reward);
        };
        if (round == Weekdays)
            for (int day = 1; day <= 7; ++day) add(day, {weekdayGifts->at(day - 1)});
        else
            for (const int day : monthDays) add(day, *monthDayGifts);
        // Adds a record for each round, even when nothing has been taken today.
        DescribeRound(world, role, round, loop.Flags.emplace_back());
    }
}

void TellDailyGifts(World& world, Role role) {
    TellDays<PushLimitedLoginUpdate>(world, role, Login);
    TellDays<PushNewBirdSignInUpdate>(world, role, FirstDays);
    PushLimitedDateLoginUpdate mealUpdate;
    mealUpdate.LimitedDateLogin = TakenMeals(world, role);
    PushNews(world, role, mealUpdate);
    PushLoopRewardUpdate rounds;
    rounds.Time = int(StartOfToday());
    for (const int round : {Weekdays, MonthDays})
        DescribeRound(world, role, round, rounds.Flags.emplace_back());
    PushNews(world, role, rounds);
}
}   // namespace DevServer

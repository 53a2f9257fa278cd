/*
 * Keeps track of the days on which players come and hands out what they earn by it: a sign-in
 * reward per day, rewards for login days in a month, a hero for a full week's streak, and monthly
 * eggs. Logins are rows per role and day; rewards taken are recorded under an activity id, a
 * number within it and a period. As the period is part of the key, a new day, week or month starts
 * afresh without any cleanup. The handlers check, record and give, then the Describe templates
 * build the same view for answers and pushes, so they must run after the recording.
 */
#include "devserver/activities.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "devserver/signin.h"
#include "devserver/tasks.h"
#include "protocol/limits.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"
#include "protocol/messages/role.h"
#include "protocol/messages/task_states.h"

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using K = GoodsKind;

// Ids under which rewards are recorded among the activities.
enum { Week = int(EActivityType::PerWeekSignIn), Month = 2001, LoginStreak, Eggs };

// A row of the login table, which mixes two kinds of rewards; ReadDays separates them by type.
struct DayReward {
    int type = 0;   // 1: for a day of the week; 2: for having come on so many days of a month
    int day = 0, item = 0, count = 0;
    int extraTimesForVip = 0;
    HAS_FIELDS;
};

struct LoginAward {
    int vipLevel = 0;   // from here on, players get the reward more than once
    HAS_FIELDS;
};
FIELDS(DayReward, COLUMN(type), COLUMN_AS("id", day), COLUMN_AS("propsID", item),
       COLUMN_AS("rewardNumber", count), FIELD_AS("vipMultiNum", extraTimesForVip))
FIELDS(LoginAward, COLUMN(vipLevel))

std::vector<DayReward> ReadDays(int type) {
    auto days = ReadTable<DayReward>("configs/Item/WeeklyLogin/WeeklyLogin.json", "weeklyLoginData");
    std::erase_if(days, [=](const DayReward& day) { return day.type != type; });
    return days;
}

// SignIn takes entries of week by position, so their order in the file is the order of the
// rewards. Entries of month are looked up by day and may stand in any order.
const Table<DayReward> week([] { return ReadDays(1); }), month([] { return ReadDays(2); });
const Table<LoginAward> vipAwards("configs/Item/VipPrivilege/VipLevelHasLoginAward.json", "hasLoginAward");

constexpr int wholeWeek = 7;

// Keeps two records: number 0 under today's date says that today is done, number 1 under Monday's
// date counts the week. The reward depends on how many sign-ins came before, not on the weekday:
// after two of them, the player gets the entry at index 2 and the answer says 3.
Code SignIn(World& world, Connection& client, const RewardPerWeekSignInRequest&,
            RewardPerWeekSignInResponse& answer) {
    const Role role = *client.role;
    const int signIns = SignInsThisWeek(world, role);
    // The second condition also keeps the index below within the table.
    if (TimesTaken(world, role, Week, 0, Today()) || signIns >= int(week->size())) return Already;
    RecordTaken(world, role, Week, 0, Today(), 1);
    RecordTaken(world, role, Week, 1, DateNumber(Monday()), 1);
    const DayReward& reward = week->at(signIns);
    const int vipLevel = FindPlayer(world.database, role)->vipLevel;
    // It's enough to reach the lowest level in the table; if the table is empty, nobody counts as
    // VIP.
    const bool isVip =
        std::ranges::any_of(*vipAwards, [=](const LoginAward& award) { return vipLevel >= award.vipLevel; });
    // Gives the whole reward repeatedly: with extraTimesForVip at 1, a VIP gets it twice and
    // others once.
    for (int times = isVip ? 1 + reward.extraTimesForVip : 1; times > 0; --times)
        Give(world, role, GoodsOf(reward.item, reward.count));
    answer.HasSignIn = answer.HasWeekLoginNum = true;
    answer.SignIn = 1;
    answer.WeekLoginNum = signIns + 1;
    return Done;
}

// Record is either part of the answer about all activities or a push. LoginFlag has one character
// for each login day so far: after four login days with the first two rewards taken it is "1100".
template <class Record> void DescribeMonth(World& world, Role role, Record& record) {
    record.LoginNum = DaysThisMonth(world, role);
    std::string flags;
    for (int day = 1; day <= record.LoginNum; ++day)   // rewards of later days aren't available yet
        flags += TimesTaken(world, role, Month, day, ThisMonth()) ? '1' : '0';
    record.LoginFlag = flags;
}

Code TakeMonth(World& world, Connection& client, const RewardMonthLoginRequest& request,
               RewardMonthLoginResponse& answer) {
    const Role role = *client.role;
    const auto reward = std::ranges::find(*month, request.Day, &DayReward::day);
    // The day is a number of login days within the month, not a date: the reward for 5 is due on
    // the fifth day the player comes.
    if (reward == month->end() || DaysThisMonth(world, role) < reward->day) return NotYet;
    if (!GiveOnce(world, role, Month, reward->day, ThisMonth(), {GoodsOf(reward->item, reward->count)},
                  answer))
        return Already;
    // Described after the reward has been recorded, so that the push already shows it as taken.
    PushMonthLoginUpdate push;
    DescribeMonth(world, role, push);
    Push(world, role, push);
    return Done;
}

// Walks back from today until a day without a login, or until seven days are found. Today has to
// be recorded first, or the walk could end at once with 0. Logins today and yesterday but not the
// day before give 2.
int LoginStreakDays(World& world, Role role) {   // up to today
    RecordLogin(world, role);
    int days = 0;
    for (DateTime day = LobbyNow(); days < wholeWeek; ++days, day = day - std::chrono::days(1))
        if (!world.database.Query("SELECT 1 FROM logins WHERE role = ? AND day = ?", role, DateNumber(day))
                 .Next())
            break;
    return days;
}

template <class Record> void DescribeLoginStreak(World& world, Role role, Record& record) {
    const bool isTaken = TimesTaken(world, role, LoginStreak, loginStreakHero);
    // Once the hero has been taken, the streak is shown as complete for good, even if the player
    // later misses days.
    record.LastTimes = isTaken ? wholeWeek : LoginStreakDays(world, role);
    // Without a full week there is no entry in RewardFlag at all.
    if (record.LastTimes < wholeWeek) return;
    auto& flag = record.RewardFlag.emplace_back();
    flag.LoginDay = wholeWeek;
    flag.Flag = isTaken ? RewardFlagType::Rewarded : RewardFlagType::CanReward;
}

Code TakeLoginStreak(World& world, Connection& client, const RewardLastLoginRequest& request,
                     RewardLastLoginResponse& answer) {
    const Role role = *client.role;
    // Checked before GiveOnce, so a player who has the hero but whose streak has since broken gets
    // NotYet, not Already.
    if (request.LoginDay != wholeWeek || LoginStreakDays(world, role) < wholeWeek) return NotYet;
    // The period is 0, so this reward can be had once ever, unlike those of a month.
    if (!GiveOnce(world, role, LoginStreak, loginStreakHero, 0, {{K::Hero, loginStreakHero}}, answer))
        return Already;
    PushLastLoginUpdate push;
    DescribeLoginStreak(world, role, push);
    Push(world, role, push);
    return Done;
}

// ---- Eggs, new ones each month. Each has a task, except the last one, which can be opened at once.

constexpr const char* battles = "SELECT count(*) FROM fought WHERE role = ?1 AND day / 100 = ?2";
// Days are numbers whose last two digits are the day of the month, so dividing by 100 leaves the
// month. Unlike sum, total gives 0 if the player hasn't fought.
constexpr const char* victories = "SELECT total(won) FROM fought WHERE role = ?1 AND day / 100 = ?2";

struct EggTask : Task {
    HAS_FIELDS;
};
FIELDS(EggTask, COLUMN(id), COLUMN_AS("max", target))

const Table<EggTask> eggTasks([] {
    // The query for 4 yields 1 as long as role and month aren't 0. It names both parameters
    // because DescribeEgg binds both for every task.
    return WithQueries(
        ReadTable<EggTask>("configs/EasterEggActive/EasterEggSerializedData.json", "taskDatas"),
        {{1, battles}, {2, battles}, {3, victories}, {4, "SELECT 1 WHERE ?1 AND ?2"}});
});

// Here task is a position in eggTasks, counted from 1. Eggs may share a task, as 2 and 4 do, and
// are still opened separately, since the record is kept by egg id.
constexpr struct Egg {
    int id, task;
    const EggTask& Task() const { return eggTasks->at(task - 1); }
} eggs[] = {{1, 1}, {2, 2}, {3, 3}, {4, 2}, {5, 4}};
// Indexed by egg id less 1, so its order must follow the ids above.
const Table<Goods> inEggs(prizeTable, "eggs");

// Progress is capped at the target: 13 battles for a target of 10 are told as 10. Having opened
// the egg takes precedence over having reached the target.
template <class Record> void DescribeEgg(World& world, Role role, const Egg& egg, Record& record) {
    using enum EActiveSubjectState;
    const EggTask& task = egg.Task();
    record.EggId = egg.id;
    record.TaskId = task.id;
    record.Num = std::min(task.target, Number(world.database.Query(task.progress, role, ThisMonth())));
    record.EggFlag = TimesTaken(world, role, Eggs, egg.id, ThisMonth()) ? HadGot
                     : record.Num >= task.target                        ? CanGot
                                                                        : Active;
    record.Flag = record.EggFlag;
}

Code QueryEggs(World& world, Connection& client, const QueryEasterEggInfoRequest&,
               QueryEasterEggInfoResponse& answer) {
    answer.HasEasterEgg = true;
    answer.EasterEgg.StartTime = MonthBegin();
    answer.EasterEgg.EndTime = MonthEnd();
    for (const auto& egg : eggs) {
        auto& task = answer.EasterEgg.Tasks.emplace_back();
        DescribeEgg(world, *client.role, egg, task);
        task.Target = egg.Task().target;
    }
    return Done;
}

Code OpenEgg(World& world, Connection& client, const RewardEasterEggTaskRequest& request,
             RewardEasterEggTaskResponse& answer) {
    const Role role = *client.role;
    const auto egg = std::ranges::find(eggs, request.EggId, &Egg::id);
    if (egg == std::end(eggs)) return NotYet;
    // A record used only to learn the state of the egg by the same rules that the client is shown.
    PushEasterEggTaskUpsert::TaskUpsertMsg task;
    DescribeEgg(world, role, *egg, task);
    if (task.EggFlag != EActiveSubjectState::CanGot) return NotYet;
    // Must precede TellEggs, which reads this record to show the egg as opened.
    RecordTaken(world, role, Eggs, egg->id, ThisMonth(), 1);
    answer.HasReward = true;
    GiveAll(world, role, {inEggs->at(egg->id - 1)}, answer.Reward);
    TellEggs(world, role);
    return Done;
}

constexpr Service services[] = {On<SignIn>(), On<TakeMonth>(), On<TakeLoginStreak>(), On<QueryEggs>(),
                                On<OpenEgg>()};
}   // namespace

std::span<const Service> SigninServices() { return services; }

// Can be called any number of times a day, as a day already recorded is ignored. The result counts
// all login days ever, whether or not they follow each other, up to 7.
int RecordLogin(World& world, Role role) {
    constexpr int week = 7;
    world.database.Do("INSERT OR IGNORE INTO logins (role, day) VALUES (?, ?)", role, Today());
    return std::min(week, Number(world.database.Query("SELECT count(*) FROM logins WHERE role = ?", role)));
}

int DaysThisMonth(World& world, Role role) {
    // Counts today even if nothing has recorded it yet, so the result is at least 1.
    RecordLogin(world, role);
    return Number(world.database.Query("SELECT count(*) FROM logins WHERE role = ? AND day / 100 = ?", role,
                                       ThisMonth()));
}

int SignInsThisWeek(World& world, Role role) {
    return TimesTaken(world, role, Week, 1, DateNumber(Monday()));
}

void DescribeSignIn(World& world, Role role, QueryAllActivityResponse& answer) {
    answer.HasPerWeekSignIn = answer.HasMonthLogin = answer.HasLastLogin = true;
    answer.PerWeekSignIn = TimesTaken(world, role, Week, 0, Today());
    DescribeMonth(world, role, answer.MonthLogin);
    DescribeLoginStreak(world, role, answer.LastLogin);
}

// Sends the state that DescribeSignIn puts in an answer as separate pushes, plus the number of
// sign-ins this week.
void TellSignIn(World& world, Role role) {
    PushRoleUpdate days;
    days.WeekLoginNum = SignInsThisWeek(world, role);
    days.HasWeekLoginNum = true;   // set even if 0
    Push(world, role, days);
    PushPerWeekSignInUpdate week;
    week.PerWeekSignIn = TimesTaken(world, role, Week, 0, Today());
    Push(world, role, week);
    PushMonthLoginUpdate thisMonth;
    DescribeMonth(world, role, thisMonth);
    Push(world, role, thisMonth);
    PushLastLoginUpdate streak;
    DescribeLoginStreak(world, role, streak);
    Push(world, role, streak);
}

// Sends all eggs each time, marked by IsAll, rather than just the one that changed.
void TellEggs(World& world, Role role) {
    PushEasterEggTaskUpsert push;
    push.IsAll = 1;
    for (const auto& egg : eggs) DescribeEgg(world, role, egg, push.EasterEggTasks.emplace_back());
    PushNews(world, role, push);
}
}   // namespace DevServer

#include "devserver/activities.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"
#include "protocol/messages/lobby_msg_proto.h"
#include "protocol/messages/role.h"

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using Id = ELobbyMsgProto;
using K = GoodsKind;

// Ids under which rewards are recorded among the activities.
enum { Week = int(EActivityType::PerWeekSignIn), Month = 2001, LoginStreak, Eggs };

// As in the client's table.
const Gifts week[] = {{{K::Gold, 0, 200}},    {{K::Item, GoldCard}}, {{K::Pebbles, 0, 3}},
                      {{K::Item, ExpCard}},   {{K::Item, Horn, 2}},  {{K::Gold, 0, 600}},
                      {{K::Item, GiftBox, 2}}};

const struct {
    int days;
    Gifts gifts;
} month[] = {{5, {{K::Item, BagOfGold, 2}}}, {12, {{K::Item, GiftBox, 3}}}, {20, {{K::Item, Chest}}}};
// Seven days in a row earn the hero shown by the client.
constexpr int wholeWeek = 7, loginStreakHero = 1012;

int Monday() {
    const DateTime now = LobbyNow();
    return DateNumber(now - std::chrono::days((now.DayOfWeek() + 6) % 7));
}

Code SignIn(World& world, Connection& client, const RewardPerWeekSignInRequest&,
            RewardPerWeekSignInResponse& answer) {
    const Role role = *client.role;
    const int signIns = SignInsThisWeek(world, role);
    if (TimesTaken(world, role, Week, 0, Today()) || signIns >= int(std::size(week))) return Already;
    RecordTaken(world, role, Week, 0, Today(), 1);
    RecordTaken(world, role, Week, 1, Monday(), 1);
    constexpr int vip = 3;   // from this level on, the first and the sixth day give twice as much
    const bool isDoubled =
        (signIns == 0 || signIns == 5) && FindPlayer(world.database, role)->vipLevel >= vip;
    for (int times = isDoubled ? 2 : 1; times > 0; --times)
        for (const Goods& gift : week[signIns]) Give(world, role, gift);
    answer.HasSignIn = answer.HasWeekLoginNum = true;
    answer.SignIn = 1;
    answer.WeekLoginNum = signIns + 1;
    return Done;
}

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
    const auto chest = std::ranges::find(month, request.Day, &std::remove_cvref_t<decltype(*month)>::days);
    if (chest == std::end(month) || DaysThisMonth(world, role) < chest->days) return NotYet;
    if (!GiveOnce(world, role, Month, chest->days, ThisMonth(), chest->gifts, answer)) return Already;
    PushMonthLoginUpdate push;
    push.Clear();
    DescribeMonth(world, role, push);
    Push(world, role, Id::PushMonthLoginUpdate, push);
    return Done;
}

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
    enum { CanGet = 1, Taken };
    const bool isTaken = TimesTaken(world, role, LoginStreak, loginStreakHero);
    record.LastTimes = isTaken ? wholeWeek : LoginStreakDays(world, role);
    if (record.LastTimes < wholeWeek) return;
    auto& flag = AddTo(record.RewardFlag);
    flag.LoginDay = wholeWeek;
    flag.Flag = isTaken ? Taken : CanGet;
}

Code TakeLoginStreak(World& world, Connection& client, const RewardLastLoginRequest& request,
                     RewardLastLoginResponse& answer) {
    const Role role = *client.role;
    if (request.LoginDay != wholeWeek || LoginStreakDays(world, role) < wholeWeek) return NotYet;
    if (!GiveOnce(world, role, LoginStreak, loginStreakHero, 0, {{K::Hero, loginStreakHero}}, answer))
        return Already;
    PushLastLoginUpdate push;
    push.Clear();
    DescribeLoginStreak(world, role, push);
    Push(world, role, Id::PushLastLoginUpdate, push);
    return Done;
}

// ---- Eggs, new ones each month. Each has a task, except the last one, which can be opened at once.

constexpr const char *battles = "SELECT count(*) FROM fought WHERE role = ?1 AND day / 100 = ?2",
                     *victories = "SELECT total(won) FROM fought WHERE role = ?1 AND day / 100 = ?2";

const struct {
    int id, task, target;
    const char* progress;
    Gifts gifts;
} eggs[] = {{1, 1, 1, battles, {{K::Item, GoldCard}}},
            {2, 2, 3, battles, {{K::Item, Horn, 2}}},
            {3, 3, 1, victories, {{K::Item, GiftBox}}},
            {4, 2, 3, battles, {{K::Item, ExpCard}}},
            {5, 4, 1, "SELECT 1 WHERE ?1 AND ?2", {{K::Item, BagOfGold}}}};

template <class Record>
void DescribeEgg(World& world, Role role, const std::remove_cvref_t<decltype(*eggs)>& egg, Record& record) {
    enum { Active = 1, CanGot, HadGot };
    record.EggId = egg.id;
    record.TaskId = egg.task;
    record.Num = std::min(egg.target, Number(world.database.Query(egg.progress, role, ThisMonth())));
    record.EggFlag = TimesTaken(world, role, Eggs, egg.id, ThisMonth()) ? HadGot
                     : record.Num >= egg.target                         ? CanGot
                                                                        : Active;
    record.Flag = record.EggFlag;
}

Code QueryEggs(World& world, Connection& client, const QueryEasterEggInfoRequest&,
               QueryEasterEggInfoResponse& answer) {
    answer.HasEasterEgg = true;
    answer.EasterEgg.StartTime = YearBegin();
    answer.EasterEgg.EndTime = YearEnd();
    for (const auto& egg : eggs) {
        auto& task = AddTo(answer.EasterEgg.Tasks);
        DescribeEgg(world, *client.role, egg, task);
        task.Target = egg.target;
    }
    return Done;
}

Code OpenEgg(World& world, Connection& client, const RewardEasterEggTaskRequest& request,
             RewardEasterEggTaskResponse& answer) {
    const Role role = *client.role;
    const auto egg = std::ranges::find(eggs, request.EggId, &std::remove_cvref_t<decltype(*eggs)>::id);
    if (egg == std::end(eggs)) return NotYet;
    PushEasterEggTaskUpsert::TaskUpsertMsg task;
    DescribeEgg(world, role, *egg, task);
    constexpr int canGot = 2;
    if (task.EggFlag != canGot) return NotYet;
    RecordTaken(world, role, Eggs, egg->id, ThisMonth(), 1);
    answer.HasReward = true;
    GiveAll(world, role, egg->gifts, answer.Reward);
    TellEggs(world, role);
    return Done;
}

constexpr Service services[] = {On<SignIn>(Id::PerWeekSignIn), On<TakeMonth>(Id::RewardMonthLogin),
                                On<TakeLoginStreak>(Id::RewardLastLogin),
                                On<QueryEggs>(Id::QueryEasterEggInfo), On<OpenEgg>(Id::RewardEasterEggTask)};
}   // namespace

std::span<const Service> SigninServices() { return services; }

int DaysThisMonth(World& world, Role role) {
    RecordLogin(world, role);
    Rows days = world.database.Query("SELECT count(*) FROM logins WHERE role = ? AND day / 100 = ?", role,
                                     ThisMonth());
    days.Next();
    return int(days.Number(0));
}

int SignInsThisWeek(World& world, Role role) { return TimesTaken(world, role, Week, 1, Monday()); }

void DescribeSignIn(World& world, Role role, QueryAllActivityResponse& answer) {
    answer.HasPerWeekSignIn = answer.HasMonthLogin = answer.HasLastLogin = true;
    answer.PerWeekSignIn = TimesTaken(world, role, Week, 0, Today());
    DescribeMonth(world, role, answer.MonthLogin);
    DescribeLoginStreak(world, role, answer.LastLogin);
}

void TellSignIn(World& world, Role role) {
    PushRoleUpdate days;
    days.WeekLoginNum = SignInsThisWeek(world, role);
    days.HasWeekLoginNum = true;   // set even if 0
    Push(world, role, Id::PushRoleUpdate, days);
    PushPerWeekSignInUpdate week;
    week.PerWeekSignIn = TimesTaken(world, role, Week, 0, Today());
    Push(world, role, Id::PushPerWeekSignInUpdate, week);
    PushMonthLoginUpdate thisMonth;
    thisMonth.Clear();
    DescribeMonth(world, role, thisMonth);
    Push(world, role, Id::PushMonthLoginUpdate, thisMonth);
    PushLastLoginUpdate streak;
    streak.Clear();
    DescribeLoginStreak(world, role, streak);
    Push(world, role, Id::PushLastLoginUpdate, streak);
}

void TellEggs(World& world, Role role) {
    PushEasterEggTaskUpsert push;
    push.Clear();
    push.IsAll = 1;
    for (const auto& egg : eggs) DescribeEgg(world, role, egg, AddTo(push.EasterEggTasks));
    PushNews(world, role, Id::EasterEggTaskUpsert, push);
}
}   // namespace DevServer

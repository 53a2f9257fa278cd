#pragma once
#include "base/date_time.h"
#include "devserver/goods.h"
#include "devserver/service.h"
#include <atomic>

// What players claim from activities and for signing in.
namespace GameMsg {
struct QueryAllActivityResponse;
}
namespace DevServer {

using Gifts = std::vector<Goods>;

// A row in the table of an activity.
struct ActivityReward {
    int key = 0;   // the day or the level that it is for
    Gifts gifts;
    HAS_FIELDS;
};

// The lobby's time zone, which decides when its days begin: hours from UTC. The program sets it to that of
// its machine before it creates a server.
inline std::atomic<int> lobbyUtcOffsetHours = 8;
int LocalUtcOffsetHours();   // the machine's current one
DateTime LobbyNow();
int DayCount();                // days since 1970
int WeekCount();               // weeks since 1970; they begin on Mondays
std::int64_t StartOfToday();   // seconds since 1970-01-01 00:00 UTC
// Permanent activities are reported as running from the first day of the year to the last; in December, to
// the last day of the next year, as players who are online at New Year get no update.
int YearBegin();
int YearEnd();
int MonthBegin();   // for activities that are reset each month
int MonthEnd();
int DateNumber(DateTime day);   // like 20261224
int ThisMonth();                // like 202612
bool IsGoldenHour();            // battles give more
bool AreAllHeroesFree();        // in the evening on weekends

// How often an entry of an activity was claimed. For entries that return every day, the day counts, too.
int TimesTaken(World& world, Role role, int activity, int entry, int day = 0);
void RecordTaken(World& world, Role role, int activity, int entry, int day, int times);

template <class List> void DescribeAll(const Gifts& gifts, List& list) {
    for (const Goods& gift : gifts) Describe(gift, AddTo(list));
}

// Gives the gifts, and lists what the player got: a substitute for anything they already have.
template <class List> void GiveAll(World& world, Role role, const Gifts& gifts, List& list) {
    for (const Goods& gift : gifts) Describe(Give(world, role, gift), AddTo(list));
}

// Gives the gifts once. Returns false if the player already has them.
template <class Answer>
bool GiveOnce(World& world, Role role, int activity, int entry, int day, const Gifts& gifts, Answer& answer) {
    if (TimesTaken(world, role, activity, entry, day)) return false;
    RecordTaken(world, role, activity, entry, day, 1);
    answer.HasRewards = true;
    GiveAll(world, role, gifts, answer.Rewards);
    return true;
}

int RecordLogin(World& world, Role role);   // returns the days with a login, at most a week
int DaysThisMonth(World& world, Role role);
int SignInsThisWeek(World& world, Role role);
void RewardShooters(World& world);   // gives prizes to the best of a finished month, and clears the list
void DescribeSignIn(World& world, Role role, GameMsg::QueryAllActivityResponse& answer);
}   // namespace DevServer

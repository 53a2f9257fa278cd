#pragma once
#include "base/date_time.h"
#include "devserver/goods.h"
#include "devserver/service.h"
#include <atomic>

// What players take from activities, and from signing in.
namespace GameMsg {
struct QueryAllActivityResponse;
}
namespace DevServer {

using Gifts = std::vector<Goods>;

// The time zone in which the lobby's days begin: hours from universal time. The program takes those of its
// machine before it has a server.
inline std::atomic<int> lobbyZone = 8;
int ZoneHere();   // the machine's, now
DateTime LobbyNow();
int DayCount();               // since 1970
int WeekCount();              // since 1970; weeks begin on Mondays
std::int64_t TodaysBegin();   // in seconds since 1970-01-01 00:00 UTC
// What always runs is told to run from the year's first day to its last, in December to that of the next:
// whoever is there at New Year isn't told again.
int YearBegin();
int YearEnd();
int NumberOf(DateTime day);   // 20261224
int ThisMonth();              // 202612
bool IsGoldenHour();          // battles bring half as much again
bool EverybodyHasAll();       // heroes: at weekends, in the evening

// How often an entry of an activity was taken. Of what comes again each day, the day counts, too.
int TimesTaken(World& world, Role role, int activity, int entry, int day = 0);
void Note(World& world, Role role, int activity, int entry, int day, int times);

template <class List> void DescribeAll(const Gifts& gifts, List& list) {
    for (const Goods& gift : gifts) Describe(gift, AddTo(list));
}
// Gives it, and puts what he has got into the list: something else in place of what he has already.
template <class List> void GiveAll(World& world, Role role, const Gifts& gifts, List& list) {
    for (const Goods& gift : gifts) Describe(Give(world, role, gift), AddTo(list));
}

// Gives it once. False: he has it already.
template <class Answer>
bool GiveOnce(World& world, Role role, int activity, int entry, int day, const Gifts& gifts, Answer& answer) {
    if (TimesTaken(world, role, activity, entry, day)) return false;
    Note(world, role, activity, entry, day, 1);
    answer.HasRewards = true;
    GiveAll(world, role, gifts, answer.Rewards);
    return true;
}

int DaysHere(World& world, Role role);   // on which he came, today as well; a week at most
int DaysThisMonth(World& world, Role role);
int SignedInThisWeek(World& world, Role role);
void RewardShooters(World& world);   // who has scored most in a month that is over; the list begins anew
void DescribeSignIn(World& world, Role role, GameMsg::QueryAllActivityResponse& answer);
}   // namespace DevServer

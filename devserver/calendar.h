#pragma once
#include "base/date_time.h"
#include <atomic>
#include <cstdint>

// The server's days, by which it counts rewards, purchases and battles.
namespace DevServer {

// The lobby's time zone, which decides when its days begin: hours from UTC. The program sets it to that of
// its machine before it creates a server.
inline std::atomic<int> lobbyUtcOffsetHours = 8;
int LocalUtcOffsetHours();   // the machine's current one
DateTime LobbyNow();

int DateNumber(DateTime day);   // like 20261224
int Today();                    // the same for today; daily counts are stored together with it
int ThisMonth();                // like 202612
int DayCount();                 // days since 1970
int WeekCount();                // weeks since 1970; they begin on Mondays
int Weekday();                  // from 1, Monday, to 7
DateTime Monday();              // of this week, at midnight
std::int64_t StartOfToday();    // seconds since 1970-01-01 00:00 UTC

// Permanent activities are reported as running from the first day of the year to the last; in December, to
// the last day of the next year, as players who are online at New Year get no update.
int YearBegin();
int YearEnd();
int MonthBegin();   // for activities that are reset each month
int MonthEnd();
}   // namespace DevServer

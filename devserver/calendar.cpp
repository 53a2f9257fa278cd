/*
 * Derives the server's dates and periods from UTC shifted by the lobby's offset, so everything
 * that goes through LobbyNow changes day at the same moment.
 */
#include "devserver/calendar.h"
#include "base/system_time.h"

namespace DevServer {

// Uses whole seconds, so that zones between two hours are always rounded the same way.
int LocalUtcOffsetHours() {
    const std::int64_t now = SystemTime::UtcSeconds();
    // Halves go to the even hour: a zone of +5:30 gives 6, one of +4:30 gives 4.
    const auto ahead = DateTime::FromStamp(now) - (DateTime(1970, 1, 1) + std::chrono::seconds(now));
    return int(std::chrono::round<std::chrono::hours>(ahead).count());
}

DateTime LobbyNow() {
    return DateTime(1970, 1, 1) + std::chrono::milliseconds(SystemTime::Utc()) +
           std::chrono::hours(lobbyUtcOffsetHours.load());
}

int DateNumber(DateTime day) { return day.Year() * 10000 + day.Month() * 100 + day.Day(); }
int Today() { return DateNumber(LobbyNow()); }
int ThisMonth() { return Today() / 100; }
int DayCount() { return int((LobbyNow() - DateTime(1970, 1, 1)) / std::chrono::days(1)); }
int WeekCount() { return (DayCount() + 3) / 7; }   // 1970 began on a Thursday
int Weekday() { return (LobbyNow().DayOfWeek() + 6) % 7 + 1; }
std::int64_t StartOfToday() { return std::int64_t(DayCount()) * 24 * 3600 - lobbyUtcOffsetHours * 3600; }
int YearBegin() { return LobbyNow().Year() * 10000 + 101; }
int YearEnd() { return (LobbyNow() + std::chrono::days(31)).Year() * 10000 + 1231; }
int MonthBegin() { return ThisMonth() * 100 + 1; }

DateTime Monday() {
    const DateTime today = LobbyNow().Date();
    // DayOfWeek counts from Sunday as 0, so this goes back 0 days on a Monday and 6 on a Sunday.
    return today - std::chrono::days((today.DayOfWeek() + 6) % 7);
}

int MonthEnd() {
    // Always lands on one of the first days of the next month: 10 February 2026 leads to 4 March,
    // and four days less is 28 February.
    const DateTime today = LobbyNow(), next = today + std::chrono::days(32 - today.Day());
    return DateNumber(next - std::chrono::days(next.Day()));
}
}   // namespace DevServer

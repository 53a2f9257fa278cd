/*
 * Converts between DateTime and the activities' packed numbers, such as 20260921 for a day and
 * 183000 for a time of day, and formats these for the player. Parts does the splitting for both
 * kinds; the current day and time come from the lobby's clock.
 */
#include "lobby/activities/activity_dates.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/time_helper.h"
#include "engine/text/localization.h"
#include <stdexcept>

namespace {
struct Parts {   // the three parts of a day or a time of day
    // 20260921 gives 2026, 9 and 21; 183000 gives 18, 30 and 0. Nothing is checked here, so 0
    // gives three zeros.
    explicit Parts(int number) : first(number / 10000), second(number / 100 % 100), third(number % 100) {}
    int first, second, third;
};
}   // namespace

int ActivityHelper::Number(DateTime day) { return day.Year() * 10000 + day.Month() * 100 + day.Day(); }
int ActivityHelper::WeekDay(DateTime day) { return LobbyTimerFormat::GetDayId(day.DayOfWeek()); }
int ActivityHelper::Today() { return Number(TimeHelper::LobbyNow()); }

// Leading zeros vanish, so 00:00:01 is 1 and 09:30:00 is 93000, but the numbers still sort by
// time.
int ActivityHelper::TimeOfDay() {
    const DateTime now = TimeHelper::LobbyNow();
    return now.Hour() * 10000 + now.Minute() * 100 + now.Second();
}

// 183000 becomes 18 * 3600 + 30 * 60 = 66600. Subtract such seconds, not packed times, to get a
// duration.
int ActivityHelper::SecondsOfDay(int time) {
    const Parts clock(time);
    return clock.first * 3600 + clock.second * 60 + clock.third;
}

// Reads text like 20260921_183000. Without an underscore, find returns the largest size, min cuts
// it to the length, and the time is midnight. An unreadable day becomes 0, whose month 0 leads to
// the fallback of 1970.
DateTime ActivityHelper::ParseTime(std::string_view text) {
    const std::size_t end = std::min(text.find('_'), text.size());
    const Parts day(ParseNumber<int>(text.substr(0, end)).value_or(0)),
        time(end < text.size() ? ParseNumber<int>(text.substr(end + 1)).value_or(0) : 0);
    try {
        return {day.first, day.second, day.third, time.first, time.second, time.third};
    } catch (const std::out_of_range&) {
        return {1970, 1, 1};
    }
}

// Unlike ParseTime, logs a date it can't convert and falls back to 1979.
DateTime ActivityHelper::ConvertToDateTime(int day) {
    const Parts date(day);
    try {
        return {date.first, date.second, date.third};
    } catch (const std::out_of_range&) {
        GameLogging::Error("An activity has an invalid date: {0}-{1}-{2}", date.first, date.second,
                           date.third);
        return {1979, 1, 1};
    }
}

std::string ActivityHelper::FormatActivityTime(int day) {
    const Parts date(day);
    return Format("{0}-{1:D2}-{2:D2}", date.first, date.second, date.third);
}

std::string ActivityHelper::FormatChineseTime(int day) {
    return Format("{0}{1}", day / 10000, LocalText("Common.Year")) + FormatActivityTimeWithoutYear(day);
}

std::string ActivityHelper::FormatActivityTimeWithoutYear(int day) {
    const Parts date(day);
    return Format("{0:D2}{1}{2:D2}{3}", date.second, LocalText("Common.Month"), date.third,
                  LocalText("Common.Day"));
}

// 93000 becomes 09:30, or 09:30:00 with seconds.
std::string ActivityHelper::FormatDayPartTime(int time, bool showSeconds) {
    const Parts clock(time);
    return showSeconds ? Format("{0:D2}:{1:D2}:{2:D2}", clock.first, clock.second, clock.third)
                       : Format("{0:D2}:{1:D2}", clock.first, clock.second);
}

// Shows the first day alone if the last is the same or earlier.
std::string ActivityHelper::FormatDays(int first, int last) {
    return first < last
               ? LocalText("TaskBindActiveDateText", FormatActivityTime(first), FormatActivityTime(last))
               : FormatActivityTime(first);
}

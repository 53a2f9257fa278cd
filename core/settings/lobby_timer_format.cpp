/*
 * Turns lengths in seconds and server times into texts for display. Lengths are split by
 * TimeParts, then put into a fixed pattern or into one that Text fetches by key. Countdowns are
 * measured against Clocks::Lobby(), whereas the current week follows services.serverTime. Init has
 * to come first, because until then the texts fetched by key are empty.
 */
#include "core/settings/lobby_timer_format.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/game_time.h"
#include "base/numbers.h"
#include "base/string_helper.h"
#include "base/system_time.h"
#include "core/settings/time_helper.h"

namespace {
LobbyTimerFormat::Services services;

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;

// The text of a key with its placeholders filled in.
template <class... A> std::string Text(const char* key, const A&... args) {
    // Calling an empty std::function would throw, so an unset service gives an empty text instead.
    return services.text ? StringHelper::Format(services.text(key), args...) : "";
}

// In some languages, parts of a time end with a blank to separate them. Removes it from the last part.
std::string WithoutLastBlank(std::string part) {
    // Removes a single blank at most. An empty part doesn't end with one, so pop_back isn't
    // reached for it.
    if (part.ends_with(' ')) part.pop_back();
    return part;
}

struct Week {   // times on its first and last day
    std::int64_t monday, sunday;
};

Week CurrentWeek() {
    const std::int64_t now = services.serverTime ? services.serverTime() : 0;
    // Goes back by whole days, so the time of day stays that of `now`. On a Wednesday the id is 3
    // and 2 days are subtracted; on a Sunday it is 7 and 6 days are subtracted.
    const std::int64_t monday = now - (LobbyTimerFormat::GetDayId(TimeHelper::At(now).DayOfWeek()) - 1) * day;
    return {monday, monday + 6 * day};
}
}   // namespace

// Replaces all the functions together, so one that isn't set in `next` is unset afterwards.
void LobbyTimerFormat::Init(Services next) { services = std::move(next); }

std::string LobbyTimerFormat::GetCutDownTime(std::int64_t endTime) {
    // An end that has passed counts as 0 and shows 00:00:00.
    const std::int64_t left = std::max<std::int64_t>(endTime - Clocks::Lobby().NowSeconds(), 0);
    const TimeParts time(left);
    if (time.days == 0) return SetClockFormat(left);
    // Minutes are dropped once a full day is left: 88200 seconds, a day and 30 minutes, show just
    // the day.
    return time.hours != 0 ? Text("Msg_DayHourFormat", time.days, time.hours)
                           : Text("Msg_DayFormat", time.days);
}

int LobbyTimerFormat::GetSecondsToHour(std::int64_t startTime, int targetHour) {
    const DateTime start = TimeHelper::At(startTime);
    // From 13:15:10 to hour 15 this is 2 * 3600 - 15 * 60 - 10 = 6290. The result is negative if
    // the hour has already passed.
    return (targetHour - start.Hour()) * hour - start.Minute() * minute - start.Second();
}

// Hour 24 is the end of the current day, so the result runs from 86400 at midnight down to 1 and
// is never 0.
int LobbyTimerFormat::FirstWinResetTimes() { return GetSecondsToHour(Clocks::Lobby().NowSeconds(), 24); }

std::string LobbyTimerFormat::SetClockFormat(int mHours, int mMinutes, int mSeconds, bool mode) {
    if (!mode) return StringHelper::Format("{0:D2}:{1:D2}:{2:D2}", mHours, mMinutes, mSeconds);
    return StringHelper::Format("{0:D2}{1}{2:D2}{3}{4:D2}{5}", mHours, Text("Time.Hour"), mMinutes,
                                Text("Time.Minute"), mSeconds, Text("Time.Second"));
}

std::string LobbyTimerFormat::SetClockFormat(std::int64_t seconds) {
    const TimeParts time(seconds);
    // Days are folded into the hours: 100000 seconds are 1 day and 3:46:40, shown as 27:46:40.
    return SetClockFormat(time.AllHours(), time.minutes, time.seconds);
}

std::string LobbyTimerFormat::SetClockFormatMS(int seconds) {
    // Minutes aren't carried over into hours, so 3725 seconds give 62:05.
    return StringHelper::Format("{0:D2}:{1:D2}", seconds / minute, seconds % minute);
}

std::string LobbyTimerFormat::SetClockMMSSFormat(int seconds) {
    // The clocks of client and server differ by a few seconds.
    if (seconds < -10) GameLogging::Error("A clock can't show a negative time: {0} seconds", seconds);
    // Values from -10 to -1 also become 00:00, but without a log entry.
    return SetClockFormatMS(std::max(seconds, 0));
}

std::string LobbyTimerFormat::SetClockFormatHM(int seconds) {
    const TimeParts time(seconds);
    // Seconds are cut off, not rounded: 3599 gives 00:59.
    return StringHelper::Format("{0:D2}:{1:D2}", time.AllHours(), time.minutes);
}

std::string LobbyTimerFormat::SetClockFormat_InPropStatus(std::int64_t seconds) {
    const TimeParts time(seconds);
    // Hours and minutes appear in both forms, even when they are 0. Days go in front of them and
    // push out the seconds, which are shown only on the last day.
    const std::string rest =
        Text("PropStatusPanel.hour", time.hours) + Text("PropStatusPanel.minute", time.minutes);
    return WithoutLastBlank(time.days > 0 ? Text("PropStatusPanel.day", time.days) + rest
                                          : rest + Text("PropStatusPanel.second", time.seconds));
}

std::string LobbyTimerFormat::SetHoursMinutesFormat(std::int64_t seconds) {
    const TimeParts time(seconds);
    return SetHourAndMinuteFormat(time.AllHours(), time.minutes);
}

std::string LobbyTimerFormat::SetHourAndMinuteFormat(int mHours, int mMinutes) {
    // Below an hour, at least 1 minute is shown, so 30 seconds don't read as nothing. From an hour
    // on, the minutes may be 0.
    return mHours >= 1 ? Text("TimeHourAndMuniteFormat", mHours, mMinutes)
                       : WithoutLastBlank(Text("PropStatusPanel.minute", std::max(mMinutes, 1)));
}

std::string LobbyTimerFormat::SetSecondsFormat(std::int64_t seconds) {
    return Text("PropStatusPanel.second", seconds);
}

std::string LobbyTimerFormat::SetElapsedTimeFormat(int seconds) {
    // Months count as 30 days and years as 360, so the results are approximate.
    constexpr int month = 30 * day, year = 12 * month;
    if (seconds < -10) {
        GameLogging::Error("An elapsed time is negative: {0} seconds", seconds);
        return "";
    }
    // This text has no number to fill in, so it is used as it is. Slightly negative times, down to
    // -10, end up here too.
    if (seconds < hour) return services.text ? services.text("FriendTime.Minute") : "";
    if (seconds < day) return Text("FriendTime.Hours", seconds / hour);
    if (seconds < month) return Text("FriendTime.Day", seconds / day);
    // Months go on through the 12th, until 390 days have passed. Day 389 gives 389 / 30 = 12
    // months, and day 390 gives 1 year.
    if (seconds < year + month) return Text("FriendTime.Month", seconds / month);
    return Text("FriendTime.Year", seconds / year);
}

std::string LobbyTimerFormat::SetFriendToDateTime(DateTime time) { return time.ToString("yyyy.M.d  H:mm"); }

MaybeText LobbyTimerFormat::SetTimeFormat(std::int64_t time) {
    const std::string digits = std::to_string(time);
    // Leading zeros are lost in a number, so one whose first pair is below 10 has only nine digits
    // and gives no text.
    if (digits.size() < 10) return {};
    // The views point into `digits`, which stays alive until the label has been built. Digits
    // after the tenth are ignored.
    const auto twoDigits = [&](int start) { return std::string_view(digits).substr(start, 2); };
    return SetTimeFormatLabel(twoDigits(0), twoDigits(2), twoDigits(4), twoDigits(6), twoDigits(8));
}

std::string LobbyTimerFormat::SetTimeFormatLabel(std::string_view year, std::string_view month,
                                                 std::string_view day, std::string_view hour,
                                                 std::string_view minute) {
    return StringHelper::Format("20{0}.{1}.{2}  {3}:{4}", year, month, day, hour, minute);
}

std::string LobbyTimerFormat::GetOneWeek() {
    if (!services.date) return "";
    const Week week = CurrentWeek();
    return services.date(StampToDateTime(week.monday), "SignTime") + "~" +
           services.date(StampToDateTime(week.sunday), "SignTime");
}

// Milliseconds are rounded to the nearest second, and a tie goes to the even one: 1500 and 2500
// both give 2.
int LobbyTimerFormat::GetTimeStamp() { return RoundHalfEven(double(SystemTime::Utc()) / 1000); }

DateTime LobbyTimerFormat::StampToDateTime(std::int64_t timeStamp) {
    try {
        // FromStamp throws for a time outside its range. Catching that here lets callers that
        // build texts carry on with a default date.
        return DateTime::FromStamp(timeStamp);
    } catch (const std::out_of_range&) {
        GameLogging::Fatal(FatalDefine::DateTimeError, "Invalid timestamp: {0}", timeStamp);
        return {};
    }
}

// Sunday becomes 7 so that it ends the week that CurrentWeek counts from Monday. Values outside 0
// to 6 give 1.
int LobbyTimerFormat::GetDayId(int day) { return day == 0 ? 7 : day > 0 && day < 7 ? day : 1; }

std::string LobbyTimerFormat::DataFormatByCN(int year, int month, int day) {
    return StringHelper::Format("{0}年{1}月{2}日", year, month, day);
}

std::string LobbyTimerFormat::DateFormatByDot(int year, int month, int day) {
    return StringHelper::Format("{0}.{1}.{2}", year, month, day);
}

std::string LobbyTimerFormat::DateFormat(int year, int month, int day) {
    return StringHelper::Format("{0}-{1}-{2}", year, month, day);
}

std::string LobbyTimerFormat::SetTimeServerStandard(int time) {
    // Each division drops the pairs to the right and % 100 drops those to the left: 2101050903 /
    // 1000000 is 2101, which leaves month 1. Being numbers, the parts lose their leading zeros.
    return StringHelper::Format("20{0}.{1}.{2}  {3}:{4}", time / 100000000, time / 1000000 % 100,
                                time / 10000 % 100, time / 100 % 100, time % 100);
}

std::string LobbyTimerFormat::GetOneWeekByCN() {
    const Week week = CurrentWeek();
    // Formats in the lobby's time zone with a fixed pattern, so it doesn't need services.date.
    return TimeHelper::At(week.monday).ToString("yyyy年M月d日~") +
           TimeHelper::At(week.sunday).ToString("yyyy年M月d日");
}

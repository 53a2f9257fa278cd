#pragma once
#include "base/date_time.h"
#include "base/text.h"
#include <functional>

// The parts of a length of time: 90061 seconds are 1 day, 1 hour, 1 minute and 1 second.
struct TimeParts {
    explicit TimeParts(std::int64_t length)
        : days(int(length / 86400)),
          hours(int(length / 3600 % 24)),
          minutes(int(length / 60 % 60)),
          seconds(int(length % 60)) {}

    int AllHours() const { return 24 * days + hours; }

    int days, hours, minutes, seconds;
};

// Formats times for the lobby's panels: clocks, countdowns, ages, dates. Server times are whole seconds since
// 1970-01-01 00:00:00 UTC.
class LobbyTimerFormat {
public:
    struct Services {   // where texts come from; empty texts if not set
        std::function<std::string(const std::string& key)> text;   // in the player's language
        // Formats a time with the date pattern of a key.
        std::function<std::string(DateTime time, const std::string& key)> date;
        std::function<std::int64_t()> serverTime;   // the lobby's time now
    };

    static void Init(Services services);

    // 01:02:05, or with the language's unit after each number.
    static std::string SetClockFormat(int mHours, int mMinutes, int mSeconds, bool mode = false);
    static std::string SetClockFormat(std::int64_t seconds);
    static std::string SetClockFormatMS(int seconds);
    static std::string SetClockFormatHM(int seconds);
    static std::string SetClockMMSSFormat(int seconds);
    // Days, hours and minutes; on the last day hours, minutes and seconds.
    static std::string SetClockFormat_InPropStatus(std::int64_t seconds);
    // Hours and minutes, never less than a minute.
    static std::string SetHourAndMinuteFormat(int mHours, int mMinutes);
    static std::string SetHoursMinutesFormat(std::int64_t seconds);
    static std::string SetSecondsFormat(std::int64_t seconds);

    static std::string GetCutDownTime(std::int64_t endTime);
    // Seconds from a server time until an hour of the same day in the lobby's time zone.
    static int GetSecondsToHour(std::int64_t startTime, int targetHour);
    static int FirstWinResetTimes();   // seconds until the lobby's next midnight
    static std::string SetElapsedTimeFormat(int seconds);

    static int GetTimeStamp();   // the device's time
    // Converts a server time to the device's time zone. An invalid time is logged, and becomes the earliest
    // date; the next two functions throw std::out_of_range instead.
    static DateTime StampToDateTime(std::int64_t timeStamp);
    static DateTime ConvertToServerDateTime(std::int64_t timeStamp) { return DateTime::FromStamp(timeStamp); }

    static DateTime LobbyTimerToDataTimeFormat(std::int64_t lobbyTime) {
        return DateTime::FromStamp(lobbyTime);
    }

    static std::string SetFriendToDateTime(DateTime time);
    static std::string DataFormatByCN(int year, int month, int day);
    static std::string DateFormatByDot(int year, int month, int day);
    static std::string DateFormat(int year, int month, int day);
    // Format a number with the digits YYMMDDhhmm, or its parts. SetTimeServerStandard omits leading zeros.
    static MaybeText SetTimeFormat(std::int64_t time);
    static std::string SetTimeFormatLabel(std::string_view year, std::string_view month, std::string_view day,
                                          std::string_view hour, std::string_view minute);
    static std::string SetTimeServerStandard(int time);

    // Monday and Sunday of the server's current week.
    static std::string GetOneWeek();
    static std::string GetOneWeekByCN();
    // Converts Sunday 0 to Saturday 6 into Monday 1 to Sunday 7.
    static int GetDayId(int day);
};

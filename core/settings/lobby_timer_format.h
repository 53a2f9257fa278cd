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

// Texts for the times on the lobby's screens, each with a sample in English. Server times are whole seconds
// since 1970-01-01 00:00:00 UTC. Battles have a clock of their own: UIToolsOld::GetTime.
class LobbyTimerFormat {
public:
    struct Services {   // where texts come from; empty texts if not set
        std::function<std::string(const std::string& key)> text;   // in the player's language
        // Formats a time with the date pattern of a key.
        std::function<std::string(DateTime time, const std::string& key)> date;
        std::function<std::int64_t()> serverTime;   // the lobby's time now
    };

    static void Init(Services services);

    // For a countdown to a server time: "1 d 2 h", on the last day "02:03:04".
    static std::string GetCutDownTime(std::int64_t endTime);
    // Seconds from a server time until an hour of the same day in the lobby's time zone.
    static int GetSecondsToHour(std::int64_t startTime, int targetHour);
    static int FirstWinResetTimes();   // seconds until the lobby's next midnight

    // How long something takes. The samples are for 93784 seconds: 1 day, 2 hours, 3 minutes and 4 seconds.
    static std::string SetClockFormat(std::int64_t seconds);   // 26:03:04
    // The same; with `mode`, "26h03m04s".
    static std::string SetClockFormat(int mHours, int mMinutes, int mSeconds, bool mode = false);
    static std::string SetClockFormatMS(int seconds);     // 1563:04
    static std::string SetClockMMSSFormat(int seconds);   // the same, but 00:00 if it is negative
    static std::string SetClockFormatHM(int seconds);     // 26:03; also for times of day
    // "1 d 2 h 3 min"; on the last day "2 h 3 min 4 s".
    static std::string SetClockFormat_InPropStatus(std::int64_t seconds);
    static std::string SetHoursMinutesFormat(std::int64_t seconds);        // 26 h 3 min; at least 1 min
    static std::string SetHourAndMinuteFormat(int mHours, int mMinutes);   // the same
    static std::string SetSecondsFormat(std::int64_t seconds);             // 93784 s
    static std::string SetElapsedTimeFormat(int seconds);   // 1 d; in the first hour "under 1 h"

    // Dates. The samples are for 9:03 on 5 January 2021.
    static std::string SetFriendToDateTime(DateTime time);   // 2021.1.5  9:03
    // "2021.01.05  09:03" for 2101050903, or for its parts; none for fewer digits.
    static MaybeText SetTimeFormat(std::int64_t time);
    static std::string SetTimeFormatLabel(std::string_view year, std::string_view month, std::string_view day,
                                          std::string_view hour, std::string_view minute);
    static std::string GetOneWeek();   // 1/4~1/10: Monday and Sunday of the server's current week

    static int GetTimeStamp();   // the device's time
    // Converts a server time to the device's time zone. An invalid time is logged, and becomes the earliest
    // date; the next function throws std::out_of_range instead.
    static DateTime StampToDateTime(std::int64_t timeStamp);
    static DateTime ConvertToServerDateTime(std::int64_t timeStamp) { return DateTime::FromStamp(timeStamp); }
    // Converts Sunday 0 to Saturday 6 into Monday 1 to Sunday 7.
    static int GetDayId(int day);

    // Not used yet.
    static DateTime LobbyTimerToDataTimeFormat(std::int64_t time) { return ConvertToServerDateTime(time); }
    static std::string DataFormatByCN(int year, int month, int day);    // 2021年1月5日
    static std::string DateFormatByDot(int year, int month, int day);   // 2021.1.5
    static std::string DateFormat(int year, int month, int day);        // 2021-1-5
    static std::string SetTimeServerStandard(int time);                 // 2021.1.5  9:3 for 2101050903
    static std::string GetOneWeekByCN();                                // 2021年1月4日~2021年1月10日
};

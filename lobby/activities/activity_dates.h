#pragma once
#include "base/date_time.h"
#include <string>

// Converts days and times of day from the way the lobby's server writes them, 20261224 and 183000, to dates
// and text. They are in the server's time zone, wherever the player is.
struct ActivityHelper {
    static int Today();       // 20261224
    static int TimeOfDay();   // 183000

    static int Number(DateTime day);     // 20261224
    static int WeekDay(DateTime day);    // Monday 1 to Sunday 7
    static int SecondsOfDay(int time);   // 183000 is 66600

    // Parses a time like 20261224_183000. Returns 1 January 1970 if that fails.
    static DateTime ParseTime(std::string_view text);
    static DateTime ConvertToDateTime(int day);   // 1 January 1979 and logged if there is no such day

    static std::string FormatActivityTime(int day);   // 2026-12-24
    static std::string FormatEnglishTime(int day) { return FormatActivityTime(day); }
    static std::string FormatChineseTime(int day);   // with the language's words for year, month and day
    static std::string FormatActivityTimeWithoutYear(int day);
    static std::string FormatDayPartTime(int time, bool showSeconds);   // 18:30, 18:30:00
    static std::string FormatDays(int first, int last);                 // 2026-12-24 to 2026-12-26
};

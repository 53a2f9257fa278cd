/*
 * Converts between calendar fields, Unix seconds and text. The C library supplies the rules of the
 * local time zone in both directions, while the constructor checks every set of fields, including
 * those that come from a stamp. ToString consumes its pattern from the front, one quoted part or
 * one run of equal characters at a time.
 */
#include "base/date_time.h"
#include "base/format.h"
#include "base/system_time.h"
#include <ctime>

using namespace std::chrono;

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    const year_month_day date{std::chrono::year{year}, std::chrono::month{unsigned(month)},
                              std::chrono::day{unsigned(day)}};
    const bool time = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    // The plain ranges are needed besides ok(), because the chrono types hold only small numbers:
    // month 257 could turn into 1 and pass.
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > 31 || !date.ok() || !time)
        throw std::out_of_range(
            ::Format("invalid time: {0}-{1}-{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
    time_ = local_days(date) + hours(hour) + minutes(minute) + seconds(second);
}

DateTime DateTime::FromStamp(std::int64_t stamp) {
    const std::time_t time = stamp;
    std::tm localTime;
    // localtime_r returns null if the year doesn't fit into an int.
    if (!localtime_r(&time, &localTime)) throw std::out_of_range(::Format("invalid time: {0}", stamp));
    // tm counts years from 1900 and months from 0. Its seconds may be 60 for a leap second, which
    // the constructor would reject.
    return {localTime.tm_year + 1900, localTime.tm_mon + 1, localTime.tm_mday,
            localTime.tm_hour,        localTime.tm_min,     std::min(localTime.tm_sec, 59)};
}

DateTime DateTime::Now() {
    const milliseconds now(SystemTime::Utc());
    // Rounds down, so the remaining milliseconds are never negative, even before 1970.
    const auto wholeSeconds = floor<seconds>(now);
    return FromStamp(wholeSeconds.count()) + (now - wholeSeconds);
}

std::int64_t DateTime::Stamp() const {
    std::tm localTime{};
    localTime.tm_year = Year() - 1900;
    localTime.tm_mon = Month() - 1;
    localTime.tm_mday = Day();
    localTime.tm_hour = Hour();
    localTime.tm_min = Minute();
    localTime.tm_sec = Second();
    // Lets mktime find out whether daylight saving applies; with 0, summer times would be taken as
    // standard time.
    localTime.tm_isdst = -1;
    return std::mktime(&localTime);
}

std::string DateTime::ToString(std::string_view pattern) const {
    std::string text;
    while (!pattern.empty()) {
        const char c = pattern[0];
        if (c == '\'') {
            // Without a closing quote, the rest of the pattern is copied: "'h" gives "h".
            const auto end = std::min(pattern.find('\'', 1), pattern.size());
            text += pattern.substr(1, end - 1);
            pattern.remove_prefix(std::min(end + 1, pattern.size()));
            continue;
        }
        const auto length = std::min(pattern.find_first_not_of(c), pattern.size());
        const auto number = [&](int value) { text += ::Format(length > 1 ? "{0:D2}" : "{0}", value); };
        switch (c) {
        case 'y':
            if (length > 2)
                text += ::Format("{0:D4}", Year());
            else
                number(Year() % 100);
            break;
        case 'M': number(Month()); break;
        case 'd': number(Day()); break;
        case 'H': number(Hour()); break;
        // Maps 0 to 12, 12 to 12 and 13 to 1.
        case 'h': number((Hour() + 11) % 12 + 1); break;
        case 'm': number(Minute()); break;
        case 's': number(Second()); break;
        // Cuts digits off without rounding: 45 ms is "045", so "ff" gives "04".
        case 'f': text += ::Format("{0:D3}", Clock().subseconds().count()).substr(0, length); break;
        // Multibyte UTF-8 characters also pass through here byte by byte, and come out unchanged.
        default: text += pattern.substr(0, length);
        }
        pattern.remove_prefix(length);
    }
    return text;
}

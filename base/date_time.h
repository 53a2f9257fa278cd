#pragma once
#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>

// A calendar date and time of day, to the millisecond, without a time zone.
// Calculate with the durations of std::chrono: day + std::chrono::days(6), end - now < 24h.
class DateTime {
public:
    using Duration = std::chrono::milliseconds;

    DateTime() : DateTime(1, 1, 1) {}   // the earliest
    // Throws std::out_of_range if that date or time doesn't exist, or the year has more than four digits.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime Latest() { return {9999, 12, 31, 23, 59, 59}; }

    // The device's local time: now, or a number of seconds after 1970-01-01 00:00 UTC. Stamp() converts back
    // to these seconds.
    static DateTime Now();
    static DateTime FromStamp(std::int64_t seconds);   // throws std::out_of_range
    std::int64_t Stamp() const;

    int Year() const { return int(Calendar().year()); }
    int Month() const { return int(unsigned(Calendar().month())); }
    int Day() const { return int(unsigned(Calendar().day())); }
    int Hour() const { return int(Clock().hours().count()); }
    int Minute() const { return int(Clock().minutes().count()); }
    int Second() const { return int(Clock().seconds().count()); }
    int DayOfWeek() const { return int(std::chrono::weekday(Midnight()).c_encoding()); }   // 0 is Sunday
    DateTime Date() const { return DateTime(Midnight()); }                                 // without the time

    DateTime operator+(Duration duration) const { return DateTime(time_ + duration); }
    DateTime operator-(Duration duration) const { return DateTime(time_ - duration); }
    Duration operator-(DateTime other) const { return time_ - other.time_; }
    auto operator<=>(const DateTime&) const = default;

    // Formats it by a pattern of yyyy yy MM M dd d HH H hh h (12 hours) mm m ss s fff. Anything else is
    // copied, and so are letters between single quotes.
    std::string ToString(std::string_view pattern) const;

private:
    using Time = std::chrono::local_time<Duration>;
    explicit DateTime(Time time) : time_(time) {}
    std::chrono::local_days Midnight() const { return std::chrono::floor<std::chrono::days>(time_); }
    std::chrono::year_month_day Calendar() const { return std::chrono::year_month_day(Midnight()); }
    std::chrono::hh_mm_ss<Duration> Clock() const { return std::chrono::hh_mm_ss(time_ - Midnight()); }

    Time time_;
};

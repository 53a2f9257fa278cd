/*
 * Checks conversion to and from local time, arithmetic across month and year ends, formatting, and
 * the rejection of impossible dates. The zone and the clock are replaced by fakes, so the results
 * don't depend on the machine.
 */
#include "base/date_time.h"
#include "base/fake_zone.h"
#include "base/system_time.h"
#include <gtest/gtest.h>

namespace {
using namespace std::chrono_literals;

TEST(DateTime, UsesTheDevicesTimeZoneAndDaylightSaving) {
    const FakeZone berlin("CET-1CEST,M3.5.0,M10.5.0/3");
    constexpr const char* all = "yyyy-MM-dd HH:mm:ss";
    // Both stamps are 12:00 UTC; the zone adds one hour in January and two in July.
    EXPECT_EQ(DateTime::FromStamp(1704110400).ToString(all), "2024-01-01 13:00:00");
    EXPECT_EQ(DateTime::FromStamp(1719835200).ToString(all), "2024-07-01 14:00:00");
    EXPECT_EQ(DateTime::FromStamp(1719835200).Stamp(), 1719835200);
    // The fake clock counts milliseconds, so this is the July stamp plus 250 ms.
    const FakeTime time(1719835200'250);
    EXPECT_EQ(DateTime::Now(), DateTime(2024, 7, 1, 14) + 250ms);
}

TEST(DateTime, CalendarArithmetic) {
    const DateTime sunday(2024, 2, 25, 23, 59);
    EXPECT_EQ(sunday.DayOfWeek(), 0);
    // Four days lead to 29 February, as 2024 is a leap year, and the extra minute crosses midnight
    // into March.
    EXPECT_EQ(sunday + 4 * 24h + 1min, DateTime(2024, 3, 1));
    EXPECT_EQ((sunday - std::chrono::days(60)).Year(), 2023);
    EXPECT_EQ(sunday.Date(), DateTime(2024, 2, 25));
    EXPECT_LT(DateTime(), sunday);
    EXPECT_EQ(DateTime(2024, 3, 1) - sunday, 96h + 1min);
}

TEST(DateTime, Patterns) {
    const DateTime time = DateTime(2021, 1, 5, 13, 3, 9) + 45ms;
    struct {
        const char *pattern, *text;
    } rows[] = {{"yyyy/M/d H:m:s", "2021/1/5 13:3:9"},
                {"yy.MM.dd hh:mm:ss.fff", "21.01.05 01:03:09.045"},
                {"yyyy年M月d日", "2021年1月5日"},
                {"'day' d 'h", "day 5 h"}};
    for (const auto& row : rows) EXPECT_EQ(time.ToString(row.pattern), row.text);
    // Midnight is 12 on a 12-hour clock.
    EXPECT_EQ(DateTime().ToString("yyyy h"), "0001 12");
}

TEST(DateTime, RejectsInvalidDates) {
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
    EXPECT_THROW(DateTime(2023, 257, 1), std::out_of_range);
    EXPECT_THROW(DateTime(2023, 1, 1, 24), std::out_of_range);
    // This stamp lies beyond the year 9999 and fails in the constructor; the next one already
    // fails in localtime_r.
    EXPECT_THROW(DateTime::FromStamp(300000000000), std::out_of_range);
    EXPECT_THROW(DateTime::FromStamp(INT64_MAX), std::out_of_range);
}
}   // namespace

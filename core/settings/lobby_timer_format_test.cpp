/*
 * Checks the exact texts and the values at which they change from one form to another. The fixture
 * installs made-up services before each test and removes them afterwards, so the expected strings
 * show which key was chosen and which numbers went into it. Tests that depend on the current time
 * set the lobby's clock or the fixture's serverTime first, and some also move the device to
 * another time zone.
 */
#include "base/fake_zone.h"
#include "base/game_time.h"
#include "base/log.h"
#include "base/system_time.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/time_helper.h"
#include <gtest/gtest.h>

namespace {
using Format = LobbyTimerFormat;

// A language whose texts are their keys, followed by the numbers.
struct LobbyTimerFormatTest : testing::Test {
    // Read through `this` at each call, so a test can change it after Init.
    std::int64_t serverTime = 0;

    LobbyTimerFormatTest() {
        Format::Init(
            {.text =
                 [](const std::string& key) {
                     // Reduces "Time.Hour" to "H", which keeps the expected clock texts short.
                     if (key.starts_with("Time.")) return key.substr(5, 1);
                     const bool hasTwoNumbers =
                         key == "Msg_DayHourFormat" || key == "TimeHourAndMuniteFormat";
                     // The semicolon marks where each part ends when several are joined.
                     return key + (hasTwoNumbers ? " {0} {1};" : key == "FriendTime.Minute" ? "" : " {0};");
                 },
             .date =
                 [](DateTime time, const std::string& key) {
                     // Goes back to the timestamp and formats it in the lobby's time zone,
                     // whatever zone the device has.
                     return key + TimeHelper::At(time.Stamp()).ToString(" M/d");
                 },
             .serverTime = [this] { return serverTime; }});
    }

    // The serverTime function holds a pointer to this fixture, so it mustn't stay installed after
    // the fixture is gone.
    ~LobbyTimerFormatTest() override { Format::Init({}); }
};

TEST_F(LobbyTimerFormatTest, Clocks) {
    EXPECT_EQ(Format::SetClockFormat(3725), "01:02:05");
    EXPECT_EQ(Format::SetClockFormat(100000), "27:46:40");
    EXPECT_EQ(Format::SetClockFormat(1, 2, 5, true), "01H02M05S");
    EXPECT_EQ(Format::SetClockFormatMS(6000), "100:00");
    EXPECT_EQ(Format::SetClockFormatHM(3725), "01:02");
    // 90061 seconds are one of each unit; the second is missing from the text because there is a
    // day.
    EXPECT_EQ(Format::SetClockFormat_InPropStatus(90061),
              "PropStatusPanel.day 1;PropStatusPanel.hour 1;PropStatusPanel.minute 1;");
    EXPECT_EQ(Format::SetClockFormat_InPropStatus(59),
              "PropStatusPanel.hour 0;PropStatusPanel.minute 0;PropStatusPanel.second 59;");
    EXPECT_EQ(Format::SetHoursMinutesFormat(5400), "TimeHourAndMuniteFormat 1 30;");
    EXPECT_EQ(Format::SetHoursMinutesFormat(30), "PropStatusPanel.minute 1;");
    EXPECT_EQ(Format::SetSecondsFormat(90), "PropStatusPanel.second 90;");
}

TEST_F(LobbyTimerFormatTest, AgesAndNegativeTimes) {
    struct {
        int seconds;
        // Apart from -10, the lowest value without an error, the rows sit at the limits: 3600 is
        // the first full hour, and 33696000 is 390 days, where years take over from months.
        const char* text;
    } rows[] = {{-10, "FriendTime.Minute"},       {3599, "FriendTime.Minute"},
                {3600, "FriendTime.Hours 1;"},    {86400, "FriendTime.Day 1;"},
                {2592000, "FriendTime.Month 1;"}, {33695999, "FriendTime.Month 12;"},
                {33696000, "FriendTime.Year 1;"}};
    for (const auto& row : rows)
        EXPECT_EQ(Format::SetElapsedTimeFormat(row.seconds), row.text) << row.seconds;
    const LogCapture log;
    EXPECT_EQ(Format::SetClockMMSSFormat(-5), "00:00");
    // -5 is within the tolerated difference between clocks; -11 is the first value outside it.
    EXPECT_EQ(log.Lines().size(), 0u);
    EXPECT_EQ(Format::SetClockMMSSFormat(-11), "00:00");
    EXPECT_EQ(Format::SetElapsedTimeFormat(-11), "");
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{"A clock can't show a negative time: -11 seconds",
                                                     "An elapsed time is negative: -11 seconds"}));
}

TEST_F(LobbyTimerFormatTest, CountdownsGoByTheLobbyClock) {
    const DateTime evening(2024, 2, 25, 22, 59, 30);
    const std::int64_t now = evening.Stamp();
    // The extra 999 milliseconds must not count as a further second, or the countdowns below would
    // be one lower.
    Clocks::Lobby().Calibration(now * 1000 + 999);
    EXPECT_EQ(Format::GetCutDownTime(now - 5), "00:00:00");
    EXPECT_EQ(Format::GetCutDownTime(now + 86399), "23:59:59");
    EXPECT_EQ(Format::GetCutDownTime(now + 86400), "Msg_DayFormat 1;");
    EXPECT_EQ(Format::GetCutDownTime(now + 90000), "Msg_DayHourFormat 1 1;");
    // From 22:59:30 to midnight it is 1 hour and 30 seconds.
    EXPECT_EQ(Format::FirstWinResetTimes(), 3630);
    // 20:00 was 2:59:30 earlier, hence the negative result.
    EXPECT_EQ(Format::GetSecondsToHour(now, 20), -10770);

    const FakeZone zone("EST5");
    TimeHelper::Instance().SetLobbyUtcOffset(8);
    // 10:00 at five hours behind UTC is 15:00 UTC, and 23:00 in the lobby at UTC+8, so one hour is
    // left.
    Clocks::Lobby().Calibration(DateTime(2024, 2, 25, 10).Stamp() * 1000);
    EXPECT_EQ(Format::FirstWinResetTimes(), 3600) << "in the lobby it is 23 o'clock";
}

TEST_F(LobbyTimerFormatTest, Dates) {
    EXPECT_EQ(Format::SetTimeFormat(2101050903), "2021.01.05  09:03");
    EXPECT_EQ(Format::SetTimeServerStandard(2101050903), "2021.1.5  9:3");
    // Nine digits are one too few for five pairs.
    EXPECT_EQ(Format::SetTimeFormat(123456789), std::nullopt);
    EXPECT_EQ(Format::SetFriendToDateTime(DateTime(2021, 1, 5, 9, 3)), "2021.1.5  9:03");
    EXPECT_EQ(Format::DateFormatByDot(2021, 1, 5) + Format::DateFormat(2021, 1, 5), "2021.1.52021-1-5");
    // Both lie exactly between two seconds; ordinary rounding up would turn 2500 into 3.
    for (int halfway : {1500, 2500}) {
        const FakeTime time(halfway);
        EXPECT_EQ(Format::GetTimeStamp(), 2);
    }

    const LogCapture log;
    // The same value is tried on both conversions: this one logs it and returns a default date,
    // the other one throws.
    EXPECT_EQ(Format::StampToDateTime(INT64_MAX), DateTime());
    EXPECT_EQ(log.Lines()[0], "1022:->Invalid timestamp: 9223372036854775807");
    EXPECT_THROW(Format::ConvertToServerDateTime(INT64_MAX), std::out_of_range);
}

TEST_F(LobbyTimerFormatTest, WeeksBeginOnMonday) {
    for (int day : {26, 28, 32}) {   // Monday, Wednesday, Sunday
        // Adding days to 1 February carries over the month's end: day 32 is 3 March, as 2024 has a
        // 29 February.
        serverTime = (DateTime(2024, 2, 1, 12) + std::chrono::days(day - 1)).Stamp();
        EXPECT_EQ(Format::GetOneWeek(), "SignTime 2/26~SignTime 3/3") << day;
    }
    // In the player's time zone it is still Sunday.
    const FakeZone zone("EST5");
    TimeHelper::Instance().SetLobbyUtcOffset(8);
    // 19:00 on the device is midnight UTC and 8:00 on Monday 26 February in the lobby. Going by
    // the device's day would give the week before.
    serverTime = DateTime(2024, 2, 25, 19).Stamp();
    EXPECT_EQ(Format::GetOneWeek(), "SignTime 2/26~SignTime 3/3");
    EXPECT_EQ(Format::GetOneWeekByCN(), "2024年2月26日~2024年3月3日");
    // 9 is no day of the week, so it falls back to Monday.
    EXPECT_EQ(Format::GetDayId(9), 1);
}
}   // namespace

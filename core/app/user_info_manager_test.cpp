/*
 * Tests how UserInfoManager takes over the server's messages, using messages built by hand and a
 * clock that moves only when told. Role and Rule fill in the few fields that the tests look at,
 * and Player adds the fake time and the manager to the App fixture. The tests of opening times set
 * the lobby clock first, then send a rule and ask the mode's ModuleOpenData whether it is open.
 */
#include "base/game_time.h"
#include "base/system_time.h"
#include "base/test_listener.h"
#include "core/app/events.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "core/start/app_fixture.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/server_config.h"

namespace {
struct Role : GameMsg::EnterEnterResponse {
    Role() {
        auto& role = Res.RoleInfo;
        role.Money = 10;
        role.ServerTime = 1000000;
        role.WeekPower = 5;
        role.HasWeekPower = true;
        role.MonthPower = 6;   // ignored without HasMonthPower
        role.CreateTime = 9;   // ignored without HasCreateTime
        role.VipLevRewardFlag = 4;
        // Must be the number of PlatFormType::Ios, which the first test expects.
        role.Platform = 1002;
    }
};

// When a mode is open.
struct Rule : GameMsg::QueryServerConfigResponse {
    // Builds an answer with one limit. Each pair in parts is the begin and end of a time span,
    // passed on as text, so that malformed times can be tested, too.
    Rule(int gameType, int limitType, const char* time,
         const std::vector<std::pair<const char*, const char*>>& parts) {
        auto& limit = GameLimitlist.emplace_back();
        limit.GameType = gameType;
        // For the ranked mode, two players select RankOpenData; the other modes ignore the number.
        limit.PlayerNum = 2;
        limit.LimitType = limitType;
        limit.LimitTime = time;
        for (const auto& [begin, end] : parts) {
            auto& part = limit.Time.emplace_back();
            part.Begin = begin;
            part.End = end;
        }
    }
};

class Player : public App {
protected:
    FakeTime time{1000000};
    UserInfoManager& user = UserInfoManager::Instance();
};

TEST_F(Player, InitializesFromTheServersData) {
    user.InitUserData(Role());
    EXPECT_EQ(user.WeekActPoint.Value(), 5);
    EXPECT_EQ(user.MonthActPoint.Value(), -1);   // it wasn't sent
    // The 4 that was sent, with the lowest bit added.
    EXPECT_EQ(user.vipLevRewardFlag.Value(), 5);
    // Role sets no voice package, so this is the default, GoodsId::Herald.
    EXPECT_EQ(user.voicePackage.Value(), 1001);
    EXPECT_EQ(user.platform, PlatFormType::Ios);
    EXPECT_EQ(user.CreateTime, 0);
    time.Pass(50);
    Clocks::Lobby().Update();
    // 1,000,000 seconds from the server are 1,000,000,000 milliseconds, and 50 have passed since.
    EXPECT_EQ(Clocks::Lobby().Now(), 1000000050);
}

TEST_F(Player, GoesBackToTheLogin) {
    int resets = 0;
    const TestListener onReset = [&] { ++resets; };
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_LOGIN_RESET, onReset);
    user.InitUserData(Role());
    // Creating a role counts as being in the lobby, as every state does that is neither the login,
    // a battle nor its result.
    user.UserState.SetValue(UIEnum::UserState::Lobby_CreateRole);
    EXPECT_TRUE(user.IsInLobby());
    user.UserState.SetValue(UIEnum::UserState::BattleResult);
    EXPECT_FALSE(user.IsInLobby());
    user.Clear();
    EXPECT_TRUE(user.IsInLogin());
    // Clear() leaves the role's values alone.
    EXPECT_EQ(user.Money.Value(), 10);
    EXPECT_EQ(resets, 1);
}

TEST_F(Player, ChatCooldownDependsOnLevel) {
    GameMsg::QueryServerConfigResponse config;
    config.HasChat = true;
    config.Chat.LimitSpeak = 4;
    for (const auto& [from, to, seconds] : {std::array{1, 10, 30}, {11, 20, 10}}) {
        auto& band = config.Chat.Cd.emplace_back();
        band.Level1 = from;
        band.Level2 = to;
        band.Sec = seconds;
    }
    user.SetLimitConfig(config);
    EXPECT_EQ(user.limitSpeak, 5);
    // Level 10 is the upper end of the first band, 15 lies within the second, and 25 is above both
    // and so has no pause.
    for (const auto& [level, seconds] : {std::pair(10, 30), {15, 10}, {25, 0}}) {
        user.Level.SetValue(level);
        EXPECT_EQ(user.GetChatCd(), seconds);
    }
    // The loop has left the level at 25, and LevelExp falls back to it.
    EXPECT_EQ(user.NextLevelExp(), 25);   // without a table of levels
}

// The timestamp at which the server's clock shows this time.
std::int64_t StampOf(DateTime time) {
    // Subtracting the time shown for stamp 0 removes the offset between the shown time and the
    // stamps.
    return std::chrono::duration_cast<std::chrono::seconds>(time - TimeHelper::At(0)).count();
}

TEST_F(Player, GameModesOpenByTheServersRules) {
    const auto isOpen = [&](const Rule& rule, DateTime now) {
        // Set before the rule, so that the check timer starts at the time under test.
        Clocks::Lobby().Calibration(StampOf(now) * 1000);
        user.SetModuleOpenData(rule);
        return user.RankOpenData->IsOpen();
    };
    // The rules cover a range of dates, a list of weekdays with a repeated 3 and an unusual 9,
    // spans that aren't in order, and spans that make no sense.
    const Rule january(900, 2, "20260101;20260131", {{"10:00:00", "12:00:00"}}),
        someDays(900, 3, "1;3;5;3;9", {{"00:00:00", "24:00:00"}}),
        closedAtNoon(900, 4, "", {{"20:00:00", "22:00:00"}, {"12:00:00", "14:00:00"}}),
        nonsense(900, 2, "20260101;20260131",
                 {{"25:00:00", "26:00:00"}, {"10:00:00", "09:00:00"}, {"x:00:00", "9:00:00"}});
    struct Case {
        const Rule& rule;
        DateTime now;
        bool open;
    };
    // The end of a span still belongs to it: 12:00:00 is open, one second later is closed. January
    // 6 is a Tuesday, day 2, which someDays doesn't list. 9:30 lies between the swapped ends of
    // the second nonsense span, so the case would fail if they were put in order.
    for (const Case& c : {Case{january, {2026, 1, 31, 12, 0, 0}, true},
                          {january, {2026, 1, 31, 12, 0, 1}, false},
                          {january, {2026, 2, 1, 11, 0, 0}, false},
                          {someDays, {2026, 1, 5, 1, 0, 0}, true},   // a Monday
                          {someDays, {2026, 1, 6, 1, 0, 0}, false},
                          {closedAtNoon, {2026, 1, 6, 13, 0, 0}, false},
                          {closedAtNoon, {2026, 1, 6, 21, 0, 0}, true},
                          {nonsense, {2026, 1, 6, 9, 30, 0}, false}})
        EXPECT_EQ(isOpen(c.rule, c.now), c.open) << c.now.ToString("yyyy-MM-dd HH:mm:ss");
    EXPECT_EQ(user.RankOpenData->OpenTip(), "ModuleOpen.TimeLimit");
}

// It checks again after half of the remaining time, and so notices the change in time.
TEST_F(Player, AGameModeOpensByItself) {
    // Ten seconds before the mode opens.
    const DateTime before(2026, 1, 6, 9, 59, 50);
    Clocks::Lobby().Calibration(StampOf(before) * 1000);
    user.SetModuleOpenData(Rule(800, 2, "20260101;20260131", {{"10:00:00", "12:00:00"}}));
    EXPECT_FALSE(user.SingleOpenData->IsOpen());
    int seconds = 0;
    // Each round is one second, for the clock and for the timers alike; both must advance, as the
    // timer triggers the check and the clock decides it. The limit of 20 ends the loop if the mode
    // never opens.
    for (; !user.SingleOpenData->IsOpen() && seconds < 20; ++seconds) {
        time.Pass(1000);
        Clocks::Lobby().Update();
        TimerManagerBase::StaticUpdate(1);
    }
    // After ten rounds the clock shows 10:00:00, so fewer would be too early. Two more are allowed
    // for a check that comes late.
    EXPECT_GE(seconds, 10);
    EXPECT_LE(seconds, 12);
}
}   // namespace

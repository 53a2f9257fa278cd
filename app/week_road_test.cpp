/*
 * Takes one player through seven days of sign-ins, with battles and task rewards on the first two,
 * up to the hero given on the last. The clock is moved instead of waited for: she is online across
 * the first midnight, and on days 3 to 7 she returns after a day's absence. StayUp and
 * ComeBackNextDay change the day, and SignIn then has to follow, as the next change is recognised
 * by the sign-in being open again.
 */
#include "app/battle_road.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "lobby/activities/events.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/signin/weekly_login.h"
#include "lobby/tasks/daily_tasks.h"

namespace {
// Ann starts with little, and plays every evening.
struct WeekRoadThreadsTest : BattleRoad {
    WeekRoadThreadsTest() : BattleRoad("127.0.0.1", true) {
        PrefsDataManager::WriteData(PrefsDefine::GuideIsOpen, false);
        // The clock thus starts at 22:13, and eight minutes remain until midnight for the first
        // day's events.
        time.Pass(99 * minute);   // until 23:52
    }

    // In milliseconds. A day is 86,400,000, so an int holds 24 of them but not 25.
    static constexpr int minute = 60 * 1000, day = 24 * 60 * minute;
    static WeeklyLoginMgr& Days() { return WeeklyLoginMgr::Instance(); }
    static int Level() { return UserInfoManager::Instance().Level.Value(); }

    // Ann stays online until after midnight.
    void StayUp() {
        // Returns at once if the hour isn't 23, so call it only in the last hour of a day. She
        // must have signed in before, or the next wait proves nothing.
        HurryUntil([] { return DevServer::LobbyNow().Hour() != 23; });
        ASSERT_TRUE(Until([] { return Days().PerWeekSignIn != WeeklyLoginMgr::SignIn; }));
    }

    // Ann's client has been idle all day, and the server has forgotten her.
    void ComeBackNextDay() {
        // Without her token and her open session she can't simply continue, but has to enter
        // through the start button again.
        server.Do([](DevServer::World& world) {
            world.database.Do("DELETE FROM tokens");
            world.Find(world.accounts.RoleOf("ann"))->closed = true;
        });
        time.Pass(day);
        ASSERT_TRUE(Until([&] {
            // Either button may be the one that closes the window, so both are tried at each check
            // until the start screen is free.
            for (const char* const button : {"AlertButton", "OkButton"})
                TryPress("WindowConfirmPanel", button);
            return Visible("LobbyHomePanel", "btnStartGame");
        }));
        Press("LobbyHomePanel", "btnStartGame");
        ASSERT_TRUE(Until([&] { return InLobby() && Shown("LobbyPerWeekOnPanel"); }));
    }

    void SignIn() {
        const std::string panel = "LobbyPerWeekOnPanel";
        // On days when the panel has opened by itself, it is used as it is.
        if (!Shown("LobbyPerWeekOnPanel")) Raise(LobbyEvent::SHOW_PER_WEEK_SIGNIN);
        Press(panel, "SignInBtn");
        ASSERT_TRUE(Until([&] { return Days().PerWeekSignIn == WeeklyLoginMgr::SignIn; }));
    }

    void Fight() {
        PlayFromLobby();
        server.Do([](DevServer::World& world) { world.battles.EndAll(); });
        ReturnToLobby();
    }

    // Takes the first tasks in the list, where the waiting rewards are.
    void TakeTasks(int count) {
        const std::string today = "LobbyTaskDayPanel";
        AwaitMenu("TaskButton");
        Press("LobbyMainNewPanel", "TaskButton");
        Await(today, "Content");
        Wait(20);
        Picture("tasks");
        // A reference, so it follows the rewards as they arrive, while `before` keeps a copy to
        // compare with.
        const auto& activity = TaskDataMgr::Instance().activityExp;
        while (count-- > 0) {
            // Fetched anew in each round, because the list changes once a reward is taken.
            const auto* const row = In(today, "Content")->Get<GameUI::UIList>()->GetListItemAtIndex(0);
            const int before = activity;
            finger.Tap(MiddleOf(*row->Owner().Find("GetButton")->Get<GameUI::UIButton>()));
            ASSERT_TRUE(Until([&] { return activity > before; }));
            Wait(20);
        }
        if (activity >= 30) {
            Press(today, "Item1");
            CloseRewards();
        }
        GameUI::UIHelper::HidePanel("LobbyTaskPanel");
    }
};

TEST_F(WeekRoadThreadsTest, EachDayGivesRewards) {
    const std::string panel = "LobbyPerWeekOnPanel";
    constexpr int heroOfTheWeek = 1012;
    AwaitLobby();
    SignIn();
    AwaitMenu("5V5Button");
    Fight();
    TakeTasks(3);
    EXPECT_GT(Level(), 4);

    // This battle lasts past midnight, so the new day begins while she is away from the lobby.
    PlayFromLobby();
    StayUp();
    server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    SeeResults();
    Await(panel);   // it opens by itself
    // Yesterday's activity must be gone first, as TakeTasks measures its growth.
    ASSERT_TRUE(Until([] { return TaskDataMgr::Instance().activityExp == 0; }));
    SignIn();
    TakeTasks(1);
    // Days 1 and 2 are done, which leaves five returns. This `day` hides the fixture's constant of
    // the same name.
    for (int day = 3; day <= 7; ++day) {
        ComeBackNextDay();
        if (day == 7) EXPECT_TRUE(Visible(panel, "RewardLastBtn"));
        SignIn();
    }
    // Signing in on day 7 doesn't give the hero yet; she has to take him with the button.
    EXPECT_FALSE(SummonerUserHeroManager::Instance().HasSummonerHero(heroOfTheWeek));
    Press(panel, "RewardLastBtn");
    CloseRewards();
    Picture("day7");
    EXPECT_TRUE(SummonerUserHeroManager::Instance().HasSummonerHero(heroOfTheWeek));
}
}   // namespace

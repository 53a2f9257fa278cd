/*
 * Plays through the sign-in screens like a user, pressing controls by name against a development
 * server, and checks the managers, the visible controls and the player's gold. Each test waits for
 * the lobby before it does anything else with it. Answers arrive some time after a press, so
 * results are awaited with Until instead of being read at once. Where the screens are not enough,
 * a test reaches into the server's world or sends a request itself.
 */
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "lobby/activities/activity.h"
#include "lobby/activities/events.h"
#include "lobby/road_test.h"
#include "lobby/signin/events.h"
#include "lobby/signin/task_bound.h"
#include "lobby/signin/weekly_login.h"
#include "lobby/tournaments/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// Adds nothing to RoadTest and only gives these tests a suite name of their own.
class SigninThreadsTest : public RoadTest {
protected:
};

// Afterwards nothing is left, and the screen closes.
TEST_F(SigninThreadsTest, SigningInWorksOnceADay) {
    const std::string panel = "LobbyPerWeekOnPanel";
    AwaitLobby();
    const int gold = UserInfoManager::Instance().Money.Value();
    Raise(LobbyEvent::CHEEK_WEEK_REWARD);
    Await(panel);
    Raise(LobbyEvent::CHEEK_WEEK_REWARD);   // the lobby announces the day again after a lost connection
    // One press must be enough: had the second announcement queued another panel, it would still
    // be shown.
    Press(panel, "closeBtn");
    EXPECT_TRUE(Until([&] { return !Shown(panel.c_str()); }));
    for (const char* const open : {"LobbyMainFriendPanel", "LobbyEasterEggActivePanel"}) {   // page, window
        // The previous round ends with the panel shown, so it has to go before the next one
        // starts.
        GameUI::UIHelper::HidePanel(panel);
        GameUI::UIHelper::ShowPanel(open);
        Raise(LobbyEvent::CHEEK_WEEK_REWARD);
        // Gives the panel time to appear wrongly; checked at once, its absence would prove
        // nothing.
        Wait(5);
        EXPECT_FALSE(Shown(panel.c_str())) << open;   // nobody is interrupted
        GameUI::UIHelper::HidePanel(open);
        // The announcement was put off, not lost: the panel appears as soon as the lobby is ready
        // for it.
        Raise(LobbyEvent::LOBBY_POP_READY);
        ASSERT_TRUE(Until([&] { return Shown(panel.c_str()); })) << open;
    }
    Await(panel, "SignInBtn");
    Picture("signin");
    EXPECT_FALSE(Visible(panel, "RewardLastBtn"));   // needs a week
    // Asks for the red point of the weekly sign-in, which must be on before signing in and off
    // afterwards.
    const auto isWaiting = [] {
        return ActivityManager::Instance().SetActivityDayIndexRedPointState(
            int(EActivityType::PerWeekSignIn));
    };
    EXPECT_TRUE(isWaiting());
    Press(panel, "SignInBtn");
    ASSERT_TRUE(Until([] { return WeeklyLoginMgr::Instance().WeekLoginNum == 1; }));
    ASSERT_TRUE(Until([&] { return !Shown(panel.c_str()); }));
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(UserInfoManager::Instance().Money.Value(), gold + 200);
    // Goes past the client's screen and asks the server directly for a second sign-in on the same
    // day. The gold is compared once more below, as this must not pay again.
    server.Do([](DevServer::World& world) {
        DevServer::Connection* const ann = world.Find(world.accounts.RoleOf("ann"));
        EXPECT_NE(ann->Answer(Id::PerWeekSignIn, "{}").find("8861"), std::string::npos);
    });
    EXPECT_EQ(UserInfoManager::Instance().Money.Value(), gold + 200);

    time.Sleep(9 * 60 * 60 * 1000);   // the computer sleeps overnight
    // Late means that the lobby's clock is more than a minute, 60,000 milliseconds, behind the
    // system's.
    const auto isLate = [] { return SystemTime::Utc() - Clocks::Lobby().Now() > 60'000; };
    // Both are needed: the clock has to catch up with the nine hours slept, and the new day has to
    // offer a sign-in.
    ASSERT_TRUE(Until([&] { return !isLate() && isWaiting(); }));
    Raise(LobbyEvent::SHOW_PER_WEEK_SIGNIN);
    Picture("signin_morning");
    Press(panel, "SignInBtn");
    // The count goes on to 2, so the night has not started the week again.
    ASSERT_TRUE(Until([] { return WeeklyLoginMgr::Instance().WeekLoginNum == 2; }));
}

// Players who have signed in on five days of the month can open the first chest.
TEST_F(SigninThreadsTest, AChestOpensWhenItsPictureIsPressed) {
    const std::string panel = "LobbyPerWeekOnPanel";
    AwaitLobby();
    server.Do([](DevServer::World& world) {
        // The four days are written straight to the database and, together with today's login,
        // make the five that the first chest needs.
        for (int day = 20260901; day <= 20260904; ++day)
            world.database.Do("INSERT INTO logins (role, day) VALUES (?, ?)", world.accounts.RoleOf("ann"),
                              day);
    });
    auto& signIn = WeeklyLoginMgr::Instance();
    // The client has not heard of the added rows and still counts only today.
    ASSERT_TRUE(Until([&] { return signIn.MonthLoginNum() == 1; }));
    // Brings the client's count to the same five days, so that it lets the chest be pressed.
    signIn.InitMonthLoginData(5, std::string(31, '0'));
    Raise(LobbyEvent::SHOW_PER_WEEK_SIGNIN);
    // The second chest needs 12 days, so with five this press must do nothing; the last line of
    // the test confirms it.
    PressAnyway(panel, "ChestImg2");   // not yet
    PressAnyway(panel, "ChestImg1");
    CloseRewards();
    EXPECT_TRUE(signIn.IsMonthReceived(5));
    EXPECT_FALSE(signIn.IsMonthReceived(12));
}

TEST_F(SigninThreadsTest, ACardIsTornOpenOnce) {
    const std::string panel = "LobbyBestWizardActivePanel";
    AwaitLobby();
    auto& cards = TaskBindActiveDataMgr::Instance();
    // The subjects come from the lobby, so neither they nor the red point can be relied on before
    // this state.
    ASSERT_TRUE(Until([&] { return cards.ActiveState.Value() == TaskBindActiveDataMgr::Open; }));
    EXPECT_TRUE(cards.RedPoint.Value());
    GameUI::UIHelper::ShowPanel(panel);
    // The last card can be torn immediately, the others need battles.
    Picture("wizards");
    Press(panel, "BtnGet");
    const auto* const list = In(panel, "BrocastList")->Get<GameUI::UIList>();
    ASSERT_TRUE(Until([&] { return cards.Subjects()[4].state == EActiveSubjectState::HadGot; }));
    // The lobby's update has already arrived here, but moving the selection now would tear the
    // next card instead of this one.
    EXPECT_EQ(list->SelectedIndex(), 4);   // until it is torn
    CloseRewards();
    EXPECT_EQ(cards.Subjects()[4].state, EActiveSubjectState::HadGot);
    // The other cards cannot be opened yet, so nothing is left to point out.
    EXPECT_FALSE(cards.RedPoint.Value());
    GameUI::UIHelper::HidePanel(panel);
    GameUI::UIHelper::ShowPanel("LobbyEasterEggActivePanel");
    Picture("eggs");
    GameUI::UIHelper::HidePanel("LobbyEasterEggActivePanel");
}

TEST_F(SigninThreadsTest, TheFirstDaysSayWhatTheyBring) {
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyNewBirdSignInPanel");
    // The count appears because it is not 1; a single item is shown by its name alone.
    EXPECT_TRUE(Until([&] { return Saying("Gold × 300"); }));
    EXPECT_TRUE(Saying("Gold card"));
    Picture("first_days");
}

TEST_F(SigninThreadsTest, ATornCardHasItsName) {
    AwaitLobby();
    auto& cards = TaskBindActiveDataMgr::Instance();
    ASSERT_TRUE(Until([&] { return cards.ActiveState.Value() == TaskBindActiveDataMgr::Open; }));
    // Ids count from 1, so egg 5 is Subjects()[4]. The request goes out without the screen, which
    // therefore finds the card already torn when it is first shown.
    AskLobbyInTurn<&GameMsg::RewardEasterEggTaskRequest::EggId>(5);
    ASSERT_TRUE(Until([&] { return cards.Subjects()[4].state == EActiveSubjectState::HadGot; }));
    GameUI::UIHelper::ShowPanel("LobbyBestWizardActivePanel");
    EXPECT_TRUE(Until([&] { return Saying("Sun wizard"); }));
}
}   // namespace

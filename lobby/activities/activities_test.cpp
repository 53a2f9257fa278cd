/*
 * Tests activities at two levels: one test sets the lobby's clock and asks a single activity
 * whether it is open, the others run the client with a development server and work through
 * LobbyActivityPanel or the activities' events. These others share a fixture that keeps the latest
 * window text in hint and finds a page's controls by names such as LimitedLoginContent_2. A claim
 * is judged by the player's gold before and after it, and in some tests also by the activity's own
 * IsReceived. Through server.Do a test changes the server's world while the client is running.
 */
#include "base/fake_zone.h"
#include "base/game_time.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/settings/time_helper.h"
#include "core/ui/lists/ui_list.h"
#include "devserver/connection.h"
#include "devserver/heroes.h"
#include "devserver/mail.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/activities/events.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/screens/lobby_activity_panel.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"
#include "net/message_args.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/events.h"
#include "protocol/messages/named_goods.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// ---- The lobby's day is the same for everybody

TEST(Activities, EndAtServerMidnightInEveryTimeZone) {
    // Shanghai shares the server's offset of eight hours, while Berlin and Honolulu are behind it.
    // At the second calibration both still have 21 September, so a date taken from the device's
    // own zone would keep the activity open there.
    for (const char* const place : {"Asia/Shanghai", "Europe/Berlin", "Pacific/Honolulu"}) {
        SCOPED_TRACE(place);
        TimeHelper::Instance().SetLobbyUtcOffset(8);
        const FakeZone zone(place);
        Clocks::Lobby().Calibration(1'790'006'398'000);   // 21 September 2026, 23:59:58 in the server's zone
        GameMsg::QueryAllActivityResponse::_LimitedLogin answer;
        answer.StartTime = answer.EndTime = 20260921;
        const Ref<LimitedLoginActivity> activity =
            make<LimitedLoginActivity>(std::make_shared<const LimitedLoginData>());
        activity->OnDetailData(EventArg::Record(answer));
        EXPECT_TRUE(activity->IsOpen());
        EXPECT_EQ(ActivityHelper::TimeOfDay(), 235958);
        // Three seconds on, it is 00:00:01 on 22 September, and the last day, 20260921, is over.
        Clocks::Lobby().Calibration(1'790'006'401'000);
        EXPECT_FALSE(activity->IsOpen());
        EXPECT_EQ(ActivityHelper::Today(), 20260922);
    }
    // The offset was set on a shared instance and would outlast this test.
    ResetSingletons();
}

// ---- Through the panel

const std::string panel = "LobbyActivityPanel";

class ActivitiesThreadsTest : public RoadTest {
protected:
    ActivitiesThreadsTest() {
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
        SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion = false;
    }

    // Both callbacks are static, and reader holds a pointer to this fixture, so they must not
    // outlive it. The player is cleared here too because a failed ASSERT can leave a test before
    // it does so itself.
    ~ActivitiesThreadsTest() override {
        GameUI::Window::reader = nullptr;
        GameUI::Window::player = nullptr;
    }

    // Uses the number of the type as the activity's id. Null if that id is unknown or its activity
    // is not an A.
    template <class A> static A* Running(EActivityType type) {
        return ActivityManager::Instance().GetActivity<A>(int(type));
    }

    // Waits for the panel's content first and then a little longer, so that the page has time to
    // settle before a test presses anything on it.
    void Open(EActivityType type) {
        GameUI::UIHelper::ShowPanel(panel, {shownActivityId = int(type)});
        Await(panel, "ActivityContent");
        Wait(20);
    }

    // Returns a control of the panel's current page.
    GameUI::UIComponent* Shown(const std::string& content, std::string_view control) {
        // The name of a page ends in the activity's id. A missing page, a missing control and an
        // object without a UIComponent all give null.
        SceneObject* const object = In(panel, content);
        SceneObject* const found = object ? object->Find(control) : nullptr;
        return found ? found->Get<GameUI::UIComponent>() : nullptr;
    }

    // Passes the search as a function, so that the control is looked up when PressFound asks for
    // it and not before.
    void Tap(const std::string& content, std::string_view control, const Line& line = Line::current()) {
        PressFound(Format("{0} {1}", content, control), line, [&] { return Shown(content, control); });
    }

    // Hides the method of RoadTest to add the wait. Without it, a check of IsReceived right after
    // the window closes could come too early.
    void CloseRewards(const Line& line = Line::current()) {
        RoadTest::CloseRewards(line);
        AwaitAnswers();   // the news about the activity may come later
    }

    int Gold() const { return UserInfoManager::Instance().Money.Value(); }

    std::string hint;
};

// Claims the gift of day 1, fails to claim another that day, then reconnects on the next day and
// claims that of day 2. IsReceived takes the number of the day here, whereas for the novice gifts
// it takes an index from 0.
TEST_F(ActivitiesThreadsTest, DailyGiftsCanBeClaimedOnce) {
    AwaitLobby();
    // Looks the activity up on each call instead of keeping the pointer. The manager owns the
    // object, and a pointer kept across the reconnection below could dangle.
    const auto login = [] { return Running<LimitedLoginActivity>(EActivityType::LimitedLogin); };
    ASSERT_TRUE(Until([&] { return login(); }));
    const int gold = Gold();
    Open(EActivityType::LimitedLogin);
    Picture("login");
    const std::string content = "LimitedLoginContent_2";
    Tap(content, "ReceiveBtn");
    CloseRewards();
    EXPECT_EQ(Gold(), gold + 200);
    EXPECT_TRUE(login()->IsReceived(1));

    // The next gift has to wait until tomorrow. A repeated request grants nothing more.
    hint.clear();
    Tap(content, "ReceiveBtn");
    EXPECT_EQ(hint, "Activity.ReceiveLimit");
    // Puts the request to Ann's connection directly, without the panel, so that the server's own
    // answer is tested. The gold must stay at gold + 200 after it.
    server.Do([](DevServer::World& world) {
        DevServer::Connection* const ann = world.Find(world.accounts.RoleOf("ann"));
        EXPECT_NE(ann->Answer(Id::RewardLimitedLogin, R"({"day":1})").find("8860"), std::string::npos);
    });
    EXPECT_EQ(Gold(), gold + 200);

    // Ann's connection breaks, and she returns at 11:13 the next day. If the client first notices that the
    // server was silent for hours, it asks her, and she agrees.
    GameUI::Window::player = [](const GameUI::WindowConfirmStruct& question) {
        if (question.okCallback) question.okCallback(true);
    };
    // The connection is closed before the hero and the mail are given, so Ann has to find them on
    // her return. The clock moves on by 13 hours, which takes it past midnight, and her token is
    // extended only after that jump.
    server.Do([this](DevServer::World& world) {
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        world.Find(ann)->closed = true;
        time.Pass(13 * 60 * 60 * 1000);
        world.accounts.ExtendToken(ann);
        Give(world, ann, {DevServer::GoodsKind::Hero, DevServer::LadderHero()});
        SendMail(world, ann, {.title = "A prize"});
    });
    // login() may be null while the client loads its activities again, hence the first half of the
    // condition. A LoginNum of 2 shows that the server has counted the new day.
    ASSERT_TRUE(Until([&] { return login() && login()->LoginNum == 2; }));
    GameUI::Window::player = nullptr;
    EXPECT_TRUE(Until([] {   // what arrived in the meantime
        const auto& letters = EmailDataMgr::Instance().GetEmailList();
        return SummonerUserHeroManager::Instance().HasSummonerHero(DevServer::LadderHero()) &&
               !letters.empty() && letters.front()->title == "A prize";
    }));
    GameUI::UIHelper::HidePanel(panel);
    Open(EActivityType::LimitedLogin);
    Tap(content, "ReceiveBtn");
    CloseRewards();
    EXPECT_TRUE(login()->IsReceived(2));

    const int before = Gold();
    GameUI::UIHelper::HidePanel(panel);
    Open(EActivityType::LimitedDateLogin);
    Tap("LimitedDateLoginContent_10", "RecvBtn");
    CloseRewards();
    EXPECT_EQ(Gold(), before + 150);
}

// The state is set to Battle by hand, which makes ActivityController skip its update. The two
// horns therefore stay in battleRewards, and no window may appear until the old state is back.
TEST_F(ActivitiesThreadsTest, RewardsFromABattleAreShownInTheLobby) {
    AwaitLobby();
    UserInfoManager& user = UserInfoManager::Instance();
    const UIEnum::UserState lobby = user.UserState.Value();
    user.UserState.SetValue(UIEnum::UserState::Battle);
    BattleEndExchangeItemArgs horns{GoodsId::Horn, 2};
    Raise(UILogicEventDefine::UILogicEvent_LobbyEnd_ExchangeItem, horns);
    Wait(10);
    EXPECT_FALSE(RoadTest::Shown("WindowGetItemPanel"));
    user.UserState.SetValue(lobby);
    CloseRewards();
}

TEST_F(ActivitiesThreadsTest, ANewLevelUnlocksItsGift) {
    // The account is registered and put at level 1 before the client logs in, so that the 2000
    // experience points given later cause a rise that the client sees while running.
    server.Do([](DevServer::World& world) {
        world.accounts.Register("ann", "secret1");
        world.database.Do("UPDATE roles SET level = 1 WHERE id = ?", world.accounts.RoleOf("ann"));
    });
    AwaitLobby();
    const int gold = Gold();
    server.Do([](DevServer::World& world) {
        Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Exp, 0, 2000});
    });
    // The rise has to reach the client before the page is opened, since the gift depends on the
    // level.
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().Level.Value() > 1; }));
    Open(EActivityType::NoviceGift);
    Tap("NoviceGiftContent_5", "ReceiveBtn");
    CloseRewards();
    EXPECT_EQ(Gold(), gold + 500);
    EXPECT_TRUE(Running<NoviceGiftActivity>(EActivityType::NoviceGift)->IsReceived(0));
}

TEST_F(ActivitiesThreadsTest, GiftCodesWorkOnce) {
    AwaitLobby();
    const int gold = Gold();
    Open(EActivityType::CDKey);
    const std::string content = "CDKeyContent_4";
    // Clears the hint first. Otherwise the text left by the previous code would end the wait at
    // once, and the check after it would read an old answer.
    const auto enter = [&](const std::string& code) {
        hint.clear();
        Tap(content, "InputKey");
        engine.Input().PostText(code);
        Wait(3);
        Tap(content, "ExchangeBtn");
        ASSERT_TRUE(Until([&] { return !hint.empty(); }));
    };
    Tap(content, "ExchangeBtn");
    EXPECT_EQ(hint, "Activity.CDKeyInputKey");
    // Small letters and a space at the end are accepted. HARBOUR then counts as the same code,
    // already used, so the gold rises by 1000 just once.
    enter("harbour ");
    EXPECT_EQ(hint, "Tip.GetSuccess");
    CloseRewards();
    EXPECT_EQ(Gold(), gold + 1000);
    Picture("code");
    enter("HARBOUR");
    EXPECT_EQ(hint, "CDKey.UsedSingle");
    enter("S");
    EXPECT_EQ(hint, "CDKey.Invalid");
    EXPECT_EQ(Gold(), gold + 1000);
}

// Closing the sign-in screen must bring back the page it was opened from. Once the activity panel
// itself has been closed, showing it without an id must not return to that page.
TEST_F(ActivitiesThreadsTest, ReturningFromAnotherScreenShowsTheSameEvent) {
    AwaitLobby();
    Open(EActivityType::PerWeekSignIn);
    const std::string content = "PerWeekSignInContent_14";
    Tap(content, "SignInBtn");
    ASSERT_TRUE(Until([] { return RoadTest::Shown("LobbyPerWeekOnPanel"); }));
    Wait(20);
    GameUI::UIHelper::HidePanel("LobbyPerWeekOnPanel");
    Await(panel, content);
    Press(panel, "CloseBtn");
    Wait(20);
    GameUI::UIHelper::ShowPanel(panel);
    Await(panel, "ActivityContent");
    EXPECT_FALSE(Visible(panel, content));
}

TEST_F(ActivitiesThreadsTest, EveryKindHasItsPage) {
    AwaitLobby();
    // Builds the answer by hand with today as its first and last day, so that the activity is open
    // on whatever day the test runs.
    GameMsg::GetAllHerosAllSkinsActResponse answer;   // the server only sends it on weekends
    answer.ActInfo.StartTime = answer.ActInfo.EndTime = ActivityHelper::Today();
    ActivityDataMgr::Instance().CheckAllHeroAndSkin(answer);
    EXPECT_TRUE(ActivityManager::Instance().IsOpenActivity(int(EActivityType::AllHeroAndSkin)));
    for (const int id : ActivityManager::Instance().GetOpenActivities(EActivityFamily::All)) {
        const Activity* const activity = ActivityManager::Instance().GetActivity(id);
        // Activities of an unknown family are open but are not expected to have a page.
        if (activity->Data().family == EActivityFamily::Unknown) continue;
        GameUI::UIHelper::HidePanel(panel);
        // The cast only carries the id through Open, which turns it back into the same number.
        Open(EActivityType(id));
        Picture("activity_" + std::to_string(id));
        EXPECT_TRUE(Visible(panel, Format("{0}_{1}", ActivityDataMgr::ContentOf(activity->Data().type), id)));
    }
    // An open page updates when the list for the next month arrives.
    GameUI::UIHelper::HidePanel(panel);
    Open(EActivityType::LimitedCombat);
    // Changes the last day in the client alone and raises the event of a new list. The panel stays
    // open, so 2030 can only show up in the heading if the page refreshes itself.
    Running<Activity>(EActivityType::LimitedCombat)->EndTime = 20301231;
    Raise(LobbyEvent::ACTIVITY_QUERY_RESPONSE);
    auto* const head = dynamic_cast<GameUI::UIText*>(Shown("LimitedCombatContent_16", "HeadText"));
    ASSERT_TRUE(head);
    EXPECT_NE(head->text().find("2030"), std::string::npos) << head->text();
    EXPECT_FALSE(Logged("Can't create the page"));
}
}   // namespace

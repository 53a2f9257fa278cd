/*
 * Plays the training lessons from the lobby to their end, with touch controls or the keyboard, and
 * checks that the steps advance, also when the line breaks or the login expires. The fixture
 * starts a lesson by its row in the training panel and reads the progress from the end of the
 * title, such as "2/4". Tests follow the same path: await the lobby, set the training state if an
 * advanced lesson is wanted, open the training panel, begin, then act and wait for the next step.
 * Whether a victory counted is read from the training id.
 */
#include "app/battle_road.h"
#include "battle/world/server_commands.h"
#include "core/settings/setting_mgr.h"
#include "net/battle/events.h"

namespace {
struct LessonsRoad : BattleRoad {
    // `lesson` is the row in the list, from 0. Returns once the first step is shown, the hero
    // exists and neither the loading panel nor the one that blocks touches is in the way. A failed
    // assertion here ends only this method, not the test that called it.
    void Begin(int lesson = 0) {
        const auto isFree = [] { return !Shown("LoadingPanel") && !Shown("AutoHideableRaycastPanel"); };
        ASSERT_TRUE(Until([&] { return Shown("LobbyTrainingPanel") && isFree(); }));
        PressRow("LobbyTrainingPanel", "Trainings", lesson);
        Press("WindowConfirmPanel", "OkButton");
        ASSERT_TRUE(Until([&] { return Step("1/4"); }));
        ASSERT_TRUE(Until([&] { return Own() && isFree(); }));
    }

    // `number`: "2/4".
    bool Step(const char* number) { return Text("NoviceProgressPanel", "txtTitle").ends_with(number); }

    // Players can travel in practice, so they needn't walk all the way to the soldiers.
    static void TravelToMiddle() {
        PMHelper::PM(PMDefine::uplevel, "5");
        Travel(TerrainDataMgr::Instance().GetWorldSize() / 2);
    }

    // Tries up to eight rounds of Until and stops at the first that succeeds. The condition is
    // called many times, so it may also do things on the way, such as attacking now and then.
    template <class Condition> bool Patiently(Condition condition) {   // a battle takes its time
        for (int i = 0; i < 8; ++i)
            if (Until(condition)) return true;
        return false;
    }
};

TEST_F(LessonsRoad, CanBeLeftAndRestarted) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "xunlianButton");
    // The second round shows that a lesson which was left can be started again from its first
    // step.
    for (int i = 0; i < 2; ++i) {
        Begin();
        Await("NoviceTouchPanel");
        // After a lost connection the lesson repeats its instructions, and they can be followed with the
        // keyboard.
        Raise(UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
        ASSERT_TRUE(Until([&] { return Shown("NoviceTouchPanel") && Step("1/4"); }));
        // The key stays down until the step is done, as the hero has to walk for it.
        engine.Input().PostKey({"d"}, true);
        ASSERT_TRUE(Until([&] { return Step("2/4"); }));
        engine.Input().PostKey({"d"}, false);
        Press("NoviceExitBattlePanel", "btnExit");
        Press("WindowConfirmPanel", "OkButton");
        ASSERT_TRUE(Until(InLobby));
    }
}

// What the player does before being told to counts, and so does a victory.
TEST_F(LessonsRoad, EarlyStepsCountInTheAdvancedLesson) {
    AwaitLobby();
    // The client and the server's database get the same training state, so that both take the
    // first lesson as done.
    UserInfoManager::Instance().TrainingId.SetValue(1);
    server.Do([](DevServer::World& world) { world.database.Query("UPDATE roles SET training = 1").Next(); });
    Press("LobbyMainNewPanel", "xunlianButton");
    Begin(1);
    const Vector3 home = Own()->Position();
    Press("BattleShopButtonPanel", "firstItemRoot");
    // At the bridge the hero must no longer count as near the shop, or the way home is skipped as done.
    Travel({home.x - 25, home.z});
    Wait(80);
    Travel(TerrainDataMgr::Instance().GetWorldSize() / 2);
    ASSERT_TRUE(Patiently([&] { return Step("2/4"); }));
    Picture("advanced_home");
    Travel({home.x, home.z});
    // The title goes from 2/4 straight to 4/4, because the purchase made during the first step
    // already fulfils the third.
    ASSERT_TRUE(Patiently([&] { return Step("4/4"); }));   // something has already been bought
    Wait(20);
    Picture("advanced_tower");
    PMHelper::PM(PMDefine::win);
    EXPECT_TRUE(Patiently([] { return UserInfoManager::Instance().TrainingId.Value() == 2; }));
}

// They need no lobby, and it still hears of the victory.
TEST_F(LessonsRoad, GoOnWhenTheLoginExpires) {
    AwaitLobby();
    UserInfoManager::Instance().TrainingId.SetValue(1);
    server.Do([](DevServer::World& world) { world.database.Query("UPDATE roles SET training = 1").Next(); });
    Press("LobbyMainNewPanel", "xunlianButton");
    Begin(1);
    // Declared before the listener that writes to it, so it is destroyed after it.
    bool isRefused = false;
    const TestListener onRefused = [&] { isRefused = true; };
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_BeKickedByServer, onRefused);
    server.Do([](DevServer::World& world) {
        // The tokens have to expire before the connections are cut. Otherwise the client could
        // sign in again with a valid one and wouldn't be refused.
        world.database.Do("UPDATE tokens SET expires = 0");
        CutConnections(world);
    });
    ASSERT_TRUE(Until([&] { return isRefused; }));
    Wait(20);
    // The refusal has arrived by now, but it must neither end the battle nor cover it with a
    // message. That message is expected only in the lobby.
    EXPECT_TRUE(Own() && In(UIEnum::UserState::Battle));
    EXPECT_FALSE(Shown("WindowConfirmPanel"));
    PMHelper::PM(PMDefine::win);
    Press("BattleEndShowEffect", "continueBtn");
    ASSERT_TRUE(Until(InLobby));
    Await("WindowConfirmPanel", "AlertButton");
    EXPECT_EQ(Text("WindowConfirmPanel", "ContentText"), LocalText("Login.TokenError"));
    Picture("expired");
    Press("WindowConfirmPanel", "AlertButton");
    // The victory was won while the login was refused, so whether it counted is checked after a
    // new start.
    StartGame();
    EXPECT_TRUE(Until([] { return UserInfoManager::Instance().TrainingId.Value() == 2; }));
}

TEST_F(LessonsRoad, ShowKeysToKeyboardPlayers) {
    AwaitLobby();
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();   // as on a desktop
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    settings.ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    UserInfoManager::Instance().GuideStep = 2;   // beginners are told more
    Press("LobbyMainNewPanel", "xunlianButton");
    Begin();
    const auto key = [&](const char* name, bool down) {
        engine.Input().PostKey({name}, down);
        Wait(3);
    };
    // Visibility is tested first, so the text of a hidden control isn't read. The picture is taken
    // even if the text never came, and bears the text's id as its name.
    const auto says = [&](const char* panel, const char* control, const std::string& text) {
        const bool shown =
            Until([&] { return Visible(panel, control) && Text(panel, control) == LocalText(text); });
        Picture(text);
        return shown;
    };
    EXPECT_TRUE(says("NoviceNoticePanel", "ContentText", "Lesson.WalkHow.Keys"));
    key("d", true);
    ASSERT_TRUE(Until([&] { return Step("2/4"); }));
    key("d", false);
    EXPECT_TRUE(says("NoviceTouchPanel", "txtNotice", "Lesson.LearnHow.Keys"));
    key("f1", true);
    key("f1", false);
    ASSERT_TRUE(Until([&] { return Step("3/4"); }));
    EXPECT_TRUE(says("NoviceTouchPanel", "txtNotice", "Lesson.SoldiersHow.Keys"));
    TravelToMiddle();
    key("space", true);   // nothing else is needed
    ASSERT_TRUE(Patiently([&] { return Step("4/4"); }));
    key("space", false);
    EXPECT_TRUE(says("NoviceTouchPanel", "txtNotice", "Lesson.CastHow.Keys"));
    // The key stays down while the mouse aims and the low life is announced. Letting go comes
    // last, and the closing talk is expected after it.
    key("q", true);
    // To the right of the middle: on a screen of 1280x720 this is (760, 360).
    engine.Input().PostHover(Size() / 2 + Vector2(120, 0));
    Wait(5);
    Picture("aims with the mouse");
    PMHelper::PM(PMDefine::life, "25");
    EXPECT_TRUE(says("NoviceNoticePanel", "ContentText", "Lesson.LowLife.Keys"));
    key("q", false);
    EXPECT_TRUE(Until([] { return Shown("NoviceTalkPanel"); }));
    EXPECT_FALSE(Shown("NoviceNoticePanel")) << "nothing covers the last words";
}

TEST_F(LessonsRoad, TeachMovingAndFightingOffline) {
    AwaitLobby();
    // Stays in force until the empty settings near the end, so the whole lesson is played without
    // the network.
    server.Set({.lose = 1});
    Press("LobbyMainNewPanel", "xunlianButton");
    Begin();
    Picture("lesson1");
    WalkToCenter();
    ASSERT_TRUE(Until([&] { return Step("2/4"); }));
    finger.Lift();
    Picture("lesson2");
    Press("JoystickPanel", "LevelUp");
    ASSERT_TRUE(Until([&] { return Step("3/4"); }));
    Picture("lesson3");
    TravelToMiddle();
    // Lives outside the condition, so it counts on through all rounds of Patiently. The attack
    // button is pressed at the calls 50, 100, 150 and so on, not at each one.
    int frame = 0;
    ASSERT_TRUE(Patiently([&] {
        if (++frame % 50 == 0) Press("JoystickPanel", "SK_ATTACK");
        return Step("4/4");
    }));
    Picture("lesson4");
    EXPECT_TRUE(Visible("NoviceExitBattlePanel", "btnExit"));
    Await("NoviceTouchPanel");
    Press("JoystickPanel", "SK_SKILL_1");
    Picture("lesson5");
    Press("NoviceTalkPanel", "NextBtn");
    ASSERT_TRUE(Until(InLobby));
    server.Set({});   // the lobby learns of it once the network is back
    EXPECT_TRUE(Patiently([] { return UserInfoManager::Instance().TrainingId.Value() == 1; }));
}
}   // namespace

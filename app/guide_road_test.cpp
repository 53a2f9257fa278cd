#include "app/battle_road.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/world/server_commands.h"
#include "core/behavior/events.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/game_event_manager.h"
#include "core/settings/events.h"
#include "lobby/guide/events.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/training/training_item_data.h"
#include "net/message_args.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/training_rooms.h"

namespace {
// A player who plays for the first time.
struct GuideRoadThreadsTest : BattleRoad {
    GuideRoadThreadsTest() : BattleRoad("127.0.0.1", true) {}
    static int Step() { return UserInfoManager::Instance().GuideStep; }

    void Listen(const char* text) {
        ASSERT_TRUE(Until([&] {
            return Text("NoviceTalkPanel", "ContentText") == text && Visible("NoviceTalkPanel", "NextBtn");
        })) << text;
        Press("NoviceTalkPanel", "NextBtn");
    }
};

// From the creation of the role into the first lesson. Ann leaves it when the guide lets her, and the guide
// goes on.
TEST_F(GuideRoadThreadsTest, ANewPlayerIsGuidedToTheFirstBattles) {
    AwaitLobby();
    Picture("guide_ability");
    Press("NoviceAbilityPanel", "ConfirmBtn");
    Picture("guide_hello");
    Listen("Good to see you, Ann! I am Vitta, and I'll show you around.");
    engine.Input().PostAxis("DoubleClick", 1);   // this must not skip the next text
    Press("NoviceTalkPanel", "NextBtn");
    engine.Input().PostAxis("DoubleClick", 0);
    Listen("First a short lesson: how to walk, to attack and to use your skills.");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Shown("NoviceExitBattlePanel"); }));
    EXPECT_EQ(Step(), 1);
    Wait(60);
    Picture("guide_lesson");
    EXPECT_FALSE(Visible("NoviceExitBattlePanel", "btnExit"));

    Raise(NoviceEvent::Novice_GuideExitable, std::string("True"));   // the lesson does this near its end
    Press("NoviceExitBattlePanel", "btnExit");
    Press("WindowConfirmPanel", "OkButton");
    ASSERT_TRUE(Until(InLobby));
    EXPECT_EQ(Step(), 2);
    EXPECT_EQ(MobaRoom::RoomMgr::Instance().RoomCount(), 0);   // so that she can enter other rooms
    Listen("Now a whole battle, with a team beside you. Don't worry: the computer plays all the others.");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
    EXPECT_EQ(Step(), 4);

    // Players who win it have passed that training as well.
    server.Do([](DevServer::World& world) { world.database.Query("UPDATE roles SET training = 4").Next(); });
    ASSERT_TRUE(Until([] { return BattleDataManager::Instance().bIsInsStart(); }));
    BattleInsEndArgs result{.WinCamp = 1};
    Raise(LevelEventDefine::BATTLE_INS_END, result);
    EXPECT_TRUE(Until([] { return UserInfoManager::Instance().TrainingId.Value() == 5; }));
    LocalServerMgr::Instance().StopServer();
    EXPECT_TRUE(Until([] { return !BSModule::Instance().IsRunning(); }));
}

// The lobby only hears of it after the login.
TEST_F(GuideRoadThreadsTest, ALessonFinishedWithoutTheLobbyIsntRepeated) {
    AwaitLobby();
    Await("NoviceAbilityPanel", "ConfirmBtn");
    server.Set({.lose = 1});
    const auto finished = make<GameMsg::CompleteNewbieTeachStepRequest>();
    finished->Step = 2;
    LocalServerMgr::Instance().AddLSCommand(GameMsg::ELobbyMsgProto::CompleteNewbieTeachStep, finished);
    Wait(10);
    NetManager::Instance().DisconnectServer(RemoteType::LOBBY);
    Wait(10);
    server.Do([](DevServer::World& world) { world.database.Do("UPDATE roles SET teachStep = 1"); });
    server.Set({.delayMs = 300});
    Restart();
    Listen("Now a whole battle, with a team beside you. Don't worry: the computer plays all the others.");
    EXPECT_GE(Step(), 2);
}

// Players who know such games aren't guided, and the guide doesn't return.
TEST_F(GuideRoadThreadsTest, ExperiencedPlayersSkipTheGuide) {
    AwaitLobby();
    Press("NoviceAbilityPanel", "Master");
    Press("NoviceAbilityPanel", "ConfirmBtn");
    Listen("From here on you know your way, Ann. The training camp has more lessons, whenever you like.");
    EXPECT_TRUE(NoviceGuideManager::IsGuideFinished());
    ASSERT_TRUE(Until([&] {
        int kept = 0;
        server.Do([&](DevServer::World& world) {
            DevServer::Rows role = world.database.Query("SELECT teachStep FROM roles WHERE name = 'Ann'");
            if (role.Next()) kept = int(role.Number(0));
        });
        return kept == 10;
    }));
}

// Ann has finished her first lesson. She gets its reward and her first victory, even if she goes elsewhere,
// buys before she is told how, and leaves when she likes.
struct OwnWayThreadsTest : GuideRoadThreadsTest, testing::WithParamInterface<bool> {
    bool Points(const char* panel, const char* control, const char* key) {
        return Until([&] {
            return Visible("NoviceTouchPanel", "txtNotice") && Visible("NoviceTouchPanel", "Effect") &&
                   Visible(panel, control) && Text("NoviceTouchPanel", "txtNotice") == LocalText(key);
        });
    }

    // With the keyboard, or else with a finger.
    void Do(const char* key, const char* panel, const char* control) {
        if (!GetParam()) return Press(panel, control);
        engine.Input().PostKey({key}, true);
        Wait(3);
        engine.Input().PostKey({key}, false);
        Wait(3);
    }

    int Count(const char* column) {   // in the server's table of her battles
        int count = 0;
        server.Do([&](DevServer::World& world) {
            DevServer::Rows rows =
                world.database.Query(std::string("SELECT total(") + column + ") FROM fought");
            if (rows.Next()) count = int(rows.Number(0));
        });
        return count;
    }
};

TEST_P(OwnWayThreadsTest, LeadsToRewardsAndAVictory) {
    AwaitLobby();
    Await("NoviceAbilityPanel", "ConfirmBtn");
    NoviceBehaviorPlayer::Focused()->StopBehaviorAll();
    NoviceGuideManager::CloseAllNoviceUI();
    if (GetParam())
        SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    const auto lesson = make<GameMsg::TeachRoomLocalInsSettleRequest>();
    lesson->TrainingId = lesson->Winner = 1;
    LocalServerMgr::Instance().AddLSCommand(GameMsg::ELobbyMsgProto::TeachRoomLocalInsSettle, lesson);
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().TrainingId.Value() == 1; }));
    UserInfoManager::Instance().GuideStep = 2;
    Raise(NormalEvent::CheckGuideEvent, 2);

    ASSERT_TRUE(Points("LobbyMainNewPanel", "xunlianButton", "Novice.Reward"));
    Picture("own_way_reward");
    Press("LobbyMainNewPanel", "zidingyiButton");
    ASSERT_TRUE(
        Until([&] { return Shown("LobbyArenaCreatePanel") && !Visible("NoviceTouchPanel", "Effect"); }));
    Picture("own_way_elsewhere");
    Press("LobbyArenaCreatePanel", "BackButton");
    ASSERT_TRUE(Points("LobbyMainNewPanel", "xunlianButton", "Novice.Reward"));
    Press("LobbyMainNewPanel", "xunlianButton");
    ASSERT_TRUE(Points("LobbyTrainingPanel", "GetButton", "Training.RewardWaits"));
    Press("LobbyTrainingPanel", "GetButton");
    Await("WindowGetItemPanel", "BtnOk");
    Picture("own_way_got");
    EXPECT_TRUE(Until([] { return UserInfoManager::Instance().Level.Value() == 2; }));
    Press("WindowGetItemPanel", "BtnOk");
    Await("LobbyMainNewPanel", "xunlianButton");
    Picture("own_way_level");
    Listen("Now a whole battle, with a team beside you. Don't worry: the computer plays all the others.");

    // The guide doesn't hold her back, and doesn't start again when she returns.
    ASSERT_TRUE(Until([&] { return Visible("NoviceExitBattlePanel", "btnExit") && Own(); }));
    EXPECT_EQ(Step(), 5);
    ASSERT_TRUE(
        Points("BattleShopButtonPanel", "Shop", GetParam() ? "Lesson.ShopHow.Keys" : "Lesson.ShopHow"));
    Picture("own_way_shop");
    Do("p", "BattleShopButtonPanel", "Shop");
    ASSERT_TRUE(Until([&] {
        return Shown("BattleShopPanel") && !Visible("NoviceExitBattlePanel", "btnExit") &&
               Text("NoviceTouchPanel", "txtNotice") == LocalText("Lesson.ChooseHow");
    }));
    Picture("own_way_in_shop");
    Press("BattleShopPanel", "Returnbtn");
    Await("BattleShopButtonPanel", "firstItemRoot");
    Do("n", "BattleShopButtonPanel", "firstItemRoot");
    EXPECT_TRUE(Until([&] { return !Visible("NoviceTouchPanel", "Effect"); }));
    // Now she is told where to go, and can read it when nothing covers it.
    Await("NoviceThreeMapDescPanel", "ContentText");
    Picture("own_way_lanes");
    Press("BattleShopButtonPanel", "Shop");
    Await("BattleShopPanel");
    Wait(450);
    EXPECT_FALSE(Visible("NoviceThreeMapDescPanel", "ContentText"));
    Press("BattleShopPanel", "Returnbtn");
    EXPECT_TRUE(Until([&] { return Visible("NoviceThreeMapDescPanel", "ContentText"); }));

    const SummonerInfo& info = *SummonerMgr::Instance().Player()->SummonerInfo;
    EXPECT_GT(info.LookFace, 0);   // a room on this device doesn't change her portrait
    PMHelper::PM(PMDefine::win);
    ASSERT_TRUE(Until([&] { return Visible("BattleEndShowEffect", "continueBtn"); }, 60));
    Press("BattleEndShowEffect", "continueBtn");
    ASSERT_TRUE(Until([&] { return InLobby() && Visible("WindowGetItemPanel", "BtnOk"); }, 60));
    Picture("own_way_won");
    Press("WindowGetItemPanel", "BtnOk");
    Listen("Your first victory, Ann! Now you are ready to play with others.");
    EXPECT_TRUE(TrainingItemDataMgr::Instance().Get(5)->Passed());
    EXPECT_EQ(TrainingItemDataMgr::FindRewardGuide(), -1);
    EXPECT_EQ(Count("1"), 1);
    EXPECT_EQ(Count("won"), 1);
}
INSTANTIATE_TEST_SUITE_P(ByFingerAndKeys, OwnWayThreadsTest, testing::Bool());

// Players who have lost the first battle, or left it, get no reward, but a kind word.
TEST_F(GuideRoadThreadsTest, PlayersAreEncouragedAfterLosingTheFirstBattle) {
    AwaitLobby();
    Await("NoviceAbilityPanel", "ConfirmBtn");
    NoviceBehaviorPlayer::Focused()->StopBehaviorAll();
    NoviceGuideManager::CloseAllNoviceUI();
    UserInfoManager::Instance().GuideStep = 5;
    Raise(NormalEvent::CheckGuideEvent, 5);
    Listen("That one was hard, Ann. The next one is yours.");
    EXPECT_TRUE(Until([&] { return Visible("NoviceTouchPanel", "txtNotice"); }));
    EXPECT_EQ(Text("NoviceTouchPanel", "txtNotice"), LocalText("Novice.Press5V5"));
}

// After the lessons, a finger points the way to the first match. It hinders nobody who knows the way, or who
// first does something else: these lessons of the training camp, each of which is left half-way.
struct FirstMatchThreadsTest : GuideRoadThreadsTest, testing::WithParamInterface<std::vector<int>> {
    void PlayLesson(int lesson) {
        const auto isFree = [] { return !Shown("LoadingPanel") && !Shown("AutoHideableRaycastPanel"); };
        Wait(60);   // until the lobby has appeared
        if (!Shown("LobbyTrainingPanel")) Press("LobbyMainNewPanel", "xunlianButton");
        ASSERT_TRUE(Until([&] { return Shown("LobbyTrainingPanel") && isFree(); }));
        PressRow("LobbyTrainingPanel", "Trainings", lesson);
        Press("WindowConfirmPanel", "OkButton");
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Shown("NoviceExitBattlePanel"); }));
        Wait(60);
        ASSERT_TRUE(In(UIEnum::UserState::Battle)) << "they may stay there";
        Raise(NoviceEvent::Novice_GuideExitable, std::string("True"));
        Press("NoviceExitBattlePanel", "btnExit");
        Press("WindowConfirmPanel", "OkButton");
        ASSERT_TRUE(Until(InLobby));
    }
};

TEST_P(FirstMatchThreadsTest, IsIntroducedByTheGuide) {
    AwaitLobby();
    Await("NoviceAbilityPanel", "ConfirmBtn");
    NoviceBehaviorPlayer::Focused()->StopBehaviorAll();
    NoviceGuideManager::CloseAllNoviceUI();
    UserInfoManager::Instance().GuideStep = 6;
    UserInfoManager::Instance().TrainingId.SetValue(4);
    server.Do([](DevServer::World& world) { world.database.Query("UPDATE roles SET training = 4").Next(); });
    Raise(NormalEvent::CheckGuideEvent, 6);
    const auto points = [&](const char* text) {
        return Until([&] {
            return Visible("NoviceTouchPanel", "txtNotice") && Text("NoviceTouchPanel", "txtNotice") == text;
        });
    };
    for (const int lesson : GetParam()) {
        PlayLesson(lesson);
    }
    if (Shown("LobbyTrainingPanel")) Press("LobbyTrainingPanel", "BackButton");
    EXPECT_TRUE(points("Your battles begin here: press \"5 v 5\"."));
    EXPECT_EQ(Step(), 6);
    Picture("guide_match");
    Press("LobbyMainNewPanel", "5V5Button");
    EXPECT_TRUE(points("Now look for a match."));
    Press("LobbyArenaMatchRoomPanel", "BackButton");   // the player looks around first
    EXPECT_TRUE(points("Your battles begin here: press \"5 v 5\"."));
    Press("LobbyMainNewPanel", "5V5Button");
    EXPECT_TRUE(points("Now look for a match."));
    Picture("guide_room");
    Press("LobbyArenaMatchRoomPanel", "StartButton");
    Press("LobbyRoomShrinkingPanel_Match", "MainButton");   // the player may wait anywhere
    Await("LobbyMainNewPanel", "5V5Button");
    Wait(20);
    EXPECT_FALSE(Visible("NoviceTouchPanel", "Effect"));
    Picture("guide_home");
    EXPECT_TRUE(points("A match! Accept it."));
    Picture("guide_accept");
    Press("LobbyMatchSurePanel", "AcceptButton");
    EXPECT_TRUE(Until([] { return Shown("NoviceSelectHeroNotice1Panel"); }));
    Picture("guide_heroes");
    PressRow("LobbyArenaSelectHeroPanel", "lstHero", 2);
    EXPECT_TRUE(Until([] { return Shown("NoviceSelectHeroNotice2Panel"); }));
    Wait(20);
    Picture("guide_confirm");
    ChooseHero();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Step() == 8; }));
}

INSTANTIATE_TEST_SUITE_P(AfterLessons, FirstMatchThreadsTest,
                         testing::Values(std::vector<int>{}, std::vector<int>{0, 0, 0},
                                         std::vector<int>{1, 3, 0}));

// A player who enters the lobby for the third time without any progress is taken to the guide's end.
TEST_F(GuideRoadThreadsTest, NobodyIsStuckInTheGuide) {
    AwaitLobby();
    for (int i = 0; i < 2; ++i) {
        Await("NoviceAbilityPanel", "ConfirmBtn");
        for (const SceneType scene : {SceneType::BattleResult, SceneType::Lobby}) {
            SceneUniverseMgr::Instance().RunWithScene(scene);
            Wait(5);
        }
    }
    UserInfoManager::Instance().Level.SetValue(3);   // its rewards are shown after the guide has spoken
    Listen("From here on you know your way, Ann. The training camp has more lessons, whenever you like.");
    EXPECT_TRUE(Until([] { return NoviceGuideManager::IsGuideFinished(); }));
    EXPECT_TRUE(Until([&] { return Shown("LobbyUserUpgradePanel"); }));
}
}   // namespace

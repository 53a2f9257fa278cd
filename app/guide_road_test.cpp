#include "app/battle_road.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/local_server_mgr.h"
#include "core/behavior/events.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/game_event_manager.h"
#include "core/settings/events.h"
#include "lobby/guide/events.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/rooms/room_mgr.h"
#include "net/message_args.h"

namespace {
// A player who comes for the first time.
struct GuideRoadThreadsTest : BattleRoad {
    GuideRoadThreadsTest() : BattleRoad("127.0.0.1", true) {}
    static int Step() { return UserInfoManager::Instance().GuideStep; }
    void Listen(const char* words) {
        ASSERT_TRUE(Until([&] {
            return Text("NoviceTalkPanel", "ContentText") == words && Visible("NoviceTalkPanel", "NextBtn");
        })) << words
            << Story();
        Wait(4);
        Press("NoviceTalkPanel", "NextBtn");
    }
};

// From the role's creation into the first lesson; she leaves it when the guide lets her, and is led on.
TEST_F(GuideRoadThreadsTest, ANewPlayerIsLedIntoHerFirstBattles) {
    StandInLobby();
    ASSERT_TRUE(Until([&] { return Visible("NoviceAbilityPanel", "ConfirmBtn"); })) << Story();
    Picture("guide_ability");
    Press("NoviceAbilityPanel", "ConfirmBtn");
    Picture("guide_hello");
    Listen("Good to see you, Ann! I am Vitta, and I'll show you around.");
    Listen("First a short lesson: how to walk, to attack and to use your skills.");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Shown("NoviceExitBattlePanel"); }))
        << Story();
    EXPECT_EQ(Step(), 1);
    Wait(60);
    Picture("guide_lesson");
    EXPECT_FALSE(Visible("NoviceExitBattlePanel", "btnExit"));

    Raise(NoviceEvent::Novice_GuideExitable, std::string("True"));   // as that lesson does near its end
    Press("NoviceExitBattlePanel", "btnExit");
    ASSERT_TRUE(Until([&] { return Visible("WindowConfirmPanel", "OkButton"); })) << Story();
    Press("WindowConfirmPanel", "OkButton");
    ASSERT_TRUE(Until(InLobby)) << Story();
    EXPECT_EQ(Step(), 2);
    EXPECT_EQ(MobaRoom::RoomMgr::Instance().RoomCount(), 0);   // so that she may enter others
    Listen("This is the lobby. From here you get to everything else.");
    Listen("Now a whole battle, with a team beside you. Don't worry: the computer plays all the others.");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); })) << Story();
    EXPECT_EQ(Step(), 4);

    // Who wins it has passed that training as well.
    server.Do([](DevServer::World& world) { world.database.Query("UPDATE roles SET training = 4").Next(); });
    ASSERT_TRUE(Until([] { return BattleDataManager::Instance().bIsInsStart(); })) << Story();
    BattleInsEndArgs won{.WinCamp = 1};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::BATTLE_INS_END, {}, EventArg::Record(won));
    EXPECT_TRUE(Until([] { return UserInfoManager::Instance().TrainingId.Value() == 5; })) << Story();
    LocalServerMgr::Instance().StopServer();
    EXPECT_TRUE(Until([] { return !BSModule::Instance().IsRunning(); }));
}

// Who knows such games isn't led, and the guide doesn't come again.
TEST_F(GuideRoadThreadsTest, WhoKnowsSuchGamesIsLeftAlone) {
    StandInLobby();
    ASSERT_TRUE(Until([&] { return Visible("NoviceAbilityPanel", "ConfirmBtn"); })) << Story();
    Press("NoviceAbilityPanel", "Master");
    Press("NoviceAbilityPanel", "ConfirmBtn");
    Listen("From here on you find your way, Ann. The training camp has more lessons, whenever you like.");
    EXPECT_TRUE(NoviceGuideManager::IsGuideFinished());
    ASSERT_TRUE(Until([&] {
        int kept = 0;
        server.Do([&](DevServer::World& world) {
            DevServer::Rows role = world.database.Query("SELECT teachStep FROM roles WHERE name = 'Ann'");
            if (role.Next()) kept = int(role.Number(0));
        });
        return kept == 10;
    })) << Story();
}

// After the lessons a finger points the way into the first match, and hinders nobody who knows it.
TEST_F(GuideRoadThreadsTest, TheFirstMatchIsPointedOut) {
    StandInLobby();
    ASSERT_TRUE(Until([&] { return Visible("NoviceAbilityPanel", "ConfirmBtn"); })) << Story();
    NoviceBehaviorPlayer::Focused()->StopBehaviorAll();
    NoviceGuideManager::CloseAllNoviceUI();
    UserInfoManager::Instance().GuideStep = 6;
    Raise(NormalEvent::CheckGuideEvent, 6);
    const auto points = [&](const char* words) {
        return Until([&] {
            return Visible("NoviceTouchPanel", "txtNotice") && Text("NoviceTouchPanel", "txtNotice") == words;
        });
    };
    EXPECT_TRUE(points("Here your battles begin. Tap it!")) << Story();
    Picture("guide_match");
    Press("LobbyMainNewPanel", "5V5Button");
    EXPECT_TRUE(points("Now look for a match.")) << Story();
    Picture("guide_room");
    Press("LobbyArenaMatchRoomPanel", "StartButton");
    EXPECT_TRUE(points("A match! Accept it.")) << Story();
    Picture("guide_accept");
    Press("LobbyMatchSurePanel", "AcceptButton");
    EXPECT_TRUE(Until([] { return Shown("NoviceSelectHeroNotice1Panel"); })) << Story();
    Picture("guide_heroes");
    ChooseHero();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Step() == 8; })) << Story();
}

// Who comes into the lobby for the third time and hasn't got on is taken to the guide's end.
TEST_F(GuideRoadThreadsTest, NobodyIsStuckInTheGuide) {
    StandInLobby();
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Until([&] { return Visible("NoviceAbilityPanel", "ConfirmBtn"); })) << Story();
        for (const SceneType scene : {SceneType::BattleResult, SceneType::Lobby}) {
            SceneUniverseMgr::Instance().RunWithScene(scene);
            Wait(5);
        }
    }
    Listen("From here on you find your way, Ann. The training camp has more lessons, whenever you like.");
    EXPECT_TRUE(Until([] { return NoviceGuideManager::IsGuideFinished(); })) << Story();
}
}   // namespace

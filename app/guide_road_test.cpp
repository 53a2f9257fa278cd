#include "app/battle_road.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/local_server_mgr.h"
#include "core/events/battle.h"
#include "lobby/guide/novice_guide_manager.h"

namespace {
// A player who comes for the first time.
struct GuideRoadThreadsTest : BattleRoad {
    GuideRoadThreadsTest() : BattleRoad("127.0.0.1", true) {}
    static int Step() { return UserInfoManager::Instance().GuideStep; }
    void Listen(const char* words) {
        ASSERT_TRUE(Until([&] { return Text("NoviceTalkPanel", "ContentText") == words && Visible("NoviceTalkPanel", "NextBtn"); }))
            << words << Story();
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
    Listen("Good to see you, Ann! I am Vitta, and I show you round.");
    Listen("First a short lesson: how to walk, to attack and to use your skills.");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Shown("NoviceExitBattlePanel"); })) << Story();
    EXPECT_EQ(Step(), 1);
    Wait(60);
    Picture("guide_lesson");
    EXPECT_FALSE(Visible("NoviceExitBattlePanel", "btnExit"));

    Raise(NoviceEvent::Novice_GuideExitable, std::string("True"));   // as that lesson does near its end
    Press("NoviceExitBattlePanel", "btnExit");
    ASSERT_TRUE(Until([&] { return Visible("WindowConfirmPanel", "OkButton"); })) << Story();
    Press("WindowConfirmPanel", "OkButton");
    EXPECT_TRUE(Until([] { return Step() == 2; })) << Story();   // she needn't come back for it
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
}   // namespace

/*
 * Tests achievements and medals at two levels. The first test writes small config files and feeds
 * one push to AchievementMgr directly. The second drives the real panels against a development
 * server: it changes the server's world through server.Do, then waits with Until for the client to
 * catch up before it checks anything.
 */
#include "core/assets/test_assets.h"
#include "core/panels/ui_universe.h"
#include "core/ui/lists/ui_list.h"
#include "devserver/connection.h"
#include "devserver/progress.h"
#include "lobby/achievements/achievements.h"
#include "lobby/achievements/medals.h"
#include "lobby/road_test.h"
#include "net/simulate_message.h"
#include "protocol/messages/tasks.h"

namespace {
// The manifest lists the item ids 210001 and 210002, whose files describe levels 1 and 2 of
// achievement 21000. The push then reports level 1 of the same achievement, and Steps must still
// return each of the two levels once.
TEST(Achievements, WithSeveralStepsAreListedOnce) {
    TestAssets assets;
    const std::string folder = "configs/Item/Achievement/";
    assets.Write(folder + "AchievementManifest.json",
                 R"({"achievementData": {"achievementLevelItemId": [{"id": [210001, 210002]}],)"
                 R"("achieveMaxLevelId": [{"id": 21000, "maxLevel": 3}]}})");
    // Level 3 gets a file as well, though the manifest doesn't list 210003: a file alone must not
    // add a step. In the format string doubled braces stand for single ones, so only {0} is
    // replaced.
    for (int level = 1; level <= 3; ++level)
        assets.Write(Format("{0}item_21000{1}.json", folder, level),
                     Format(R"({{"achieveData": {{"type": 1, "id": 21000, "level": {0}}}}})", level));
    AchievementMgr& achievements = AchievementMgr::Instance();
    // Checked before the push too, so that the later comparison shows that the push added nothing.
    EXPECT_EQ(achievements.Steps(AchievementType::GrowUp).size(), 2u);
    GameMsg::PushAchievementUpsert push;
    push.Deserialize(R"({"achievements": [{"id": 21000, "level": 1, "num": 1, "flag": 0}]})");
    achievements.PushAchievementData(push);
    EXPECT_EQ(achievements.Steps(AchievementType::GrowUp),
              (std::vector<AchievementStep>{{21000, 1}, {21000, 2}}));
}

class AchievementsThreadsTest : public RoadTest {
protected:
    // Records battles that Ann won without dying.
    static void Won(DevServer::World& world, int battles) {
        // The account must be registered before this lookup, as the test does in the same
        // server.Do call.
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        for (int i = 0; i < battles; ++i) {
            world.database.Do("INSERT INTO battles (record) VALUES ('{}')");
            // LastId refers to the battle inserted just above, so the two inserts must stay
            // together and in this order.
            world.database.Do("INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, "
                              "assists, atOnce, serial, honor, money, exp) "
                              "VALUES (?, ?, 100, 20261201, 1, 1004, 90, 7, 0, 5, 1, 4, 1, 0, 0)",
                              ann, world.database.LastId());
        }
    }

    int Count(const std::string& panel, const char* list) {
        return In(panel, list)->Get<GameUI::UIList>()->Count();
    }
};

// Ann takes one reward and then all others, and wears a medal that she earns meanwhile.
TEST_F(AchievementsThreadsTest, TakeRewardsAndWearAMedal) {
    const std::string achievements = "LobbyAchievementPanel", medals = "LobbyCustomMedalPanel";
    server.Do([](DevServer::World& world) {
        world.accounts.Register("ann", "secret1");
        // Nine wins stop one short of the achievement for ten battles, which the test completes
        // later.
        Won(world, 9);
    });
    AwaitLobby();
    GameUI::UIHelper::ShowPanel(achievements);
    // The rewards arrive from the server, so the count is read only after this wait. With more
    // than three waiting, taking one still leaves some for GetRewardBtn.
    ASSERT_TRUE(Until([&] { return AchievementMgr::Instance().ListAchievementNumbersCount() > 3; }));
    Picture("achievements");
    const int waiting = AchievementMgr::Instance().ListAchievementNumbersCount();
    PressRow(achievements, "Container", 0);   // a tap beside the button does nothing
    Press(achievements, "GetButton");
    ASSERT_TRUE(
        Until([&] { return AchievementMgr::Instance().ListAchievementNumbersCount() == waiting - 1; }));
    Press(achievements, "GetRewardBtn");
    ASSERT_TRUE(Until([&] { return AchievementMgr::Instance().ListAchievementNumbersCount() == 0; }));
    Press(achievements, "Arena");
    Picture("achievements_battles");
    GameUI::UIHelper::HidePanel(achievements);

    server.Do([](DevServer::World& world) {
        // This is the tenth win. It is recorded before TellAchievements runs, so that the battle
        // is already in the database by then.
        Won(world, 1);
        DevServer::TellAchievements(world, world.accounts.RoleOf("ann"));
    });
    ASSERT_TRUE(Until([] { return NamePlateMedalDataMgr::Instance().MedalBeGot(1001); }));
    EXPECT_EQ(AchievementMgr::Instance().ListAchievementNumbersCount(), 1);   // the one for ten battles
    const char* const medalWindow = "WindowGetMedalPanel";
    Press(medalWindow, "OKButton");
    SimulateMessage("PushMedalAdd", R"({"id":1001,"time":1})");   // the lobby may report a medal twice
    // Gives a second window time to appear; a check made at once could pass before it opened.
    Wait(20);
    EXPECT_FALSE(Shown(medalWindow));
    GameUI::UIHelper::ShowPanel("LobbyNamePlateMedalPanel");
    Picture("medals");
    Press("LobbyNamePlateMedalPanel", "CloseButton");
    GameUI::UIHelper::ShowPanel(medals);
    // Owned medals come first in AllMedalAfterSort, which puts medal 1001 in row 0. The tap sends
    // it to the lobby, so the nameplate changes only after a wait.
    PressRow(medals, "ListContent", 0);
    ASSERT_TRUE(Until([] { return NamePlateMedalDataMgr::GetCustomMedalData() == std::vector{1001}; }));
    Picture("medals_worn");
    Press(medals, "whatBtn");
    Picture("medal_detail");
}
}   // namespace

/*
 * Follows one player through the ladder on a development server, from an unclaimed reward to the
 * beginning of another season. The server's side is prepared with SQL and a shifted clock; the
 * client's side is worked by pressing controls and reading their texts. Answers arrive with a
 * delay, so Until and Await stand between an action and the checks that depend on it. The steps
 * build on one another and can't be reordered.
 */
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/ui/lists/ui_page.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "lobby/items/goods_look.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"
#include "lobby/seasons/ladder.h"
#include "lobby/seasons/new_season.h"
#include "lobby/seasons/screens/ladder_rows.h"

namespace {
class SeasonsThreadsTest : public RoadTest {
protected:
    // The offset is global and the test moves it. Restoring it in the destructor also works when
    // an ASSERT ends the test early, so later tests get the usual clock.
    ~SeasonsThreadsTest() override { DevServer::lobbyUtcOffsetHours = zone_; }

    // A battle that Ann fought on that day.
    static void Fought(DevServer::World& world, int day, bool won) {
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        world.database.Do(
            "INSERT INTO battles (record) VALUES (?)",
            Format(R"({{"rType":9,"startTime":1784000000,"expendTime":900,"winCamp":1,"recordId":"1",)"
                   R"("records":[{{"uid":"{0}","battleLevel":18,"camp":{1},"heroId":1004,"eval":90,)"
                   R"("money":9000,"kill":7,"dead":2,"assists":5,"honor":1,"killMonster":9}}]}})",
                   ann, won ? 1 : 2));
        // LastId refers to the battle inserted just above, so no other insert may come between.
        // Hero, score, kills, deaths and assists repeat the numbers of that record to keep the two
        // in agreement.
        world.database.Do(
            "INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, assists, "
            "atOnce, serial, honor, money, exp) VALUES (?, ?, 900, ?, ?, 1004, 90, 7, 2, 5, 3, 4, 1, "
            "0, 0)",
            ann, world.database.LastId(), day, int(won));
    }

private:
    const int zone_ = DevServer::lobbyUtcOffsetHours;
};

// Ann has climbed the ladder, collects the reward, and looks at the seasons.
TEST_F(SeasonsThreadsTest, ClaimRewardsAndViewHistory) {
    const std::string rank = "LobbyArenaRankInfoPanel", info = "LobbySeasonsInfoPanel",
                      history = "LobbyLadderHistoryPanel", news = "LobbyNewSeasonPanel";
    server.Do([](DevServer::World& world) {
        world.accounts.Register("ann", "secret1");
        // Three wins in four battles give the 75 expected as the rate below, and the two wins at
        // the end give the streak of 2.
        for (const bool won : {true, false, true, true}) Fought(world, 20260715, won);
        world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, 3, 1400, 1420)",
                          world.accounts.RoleOf("ann"));
        DevServer::CountRanked(world, world.accounts.RoleOf("ann"), true);
    });
    AwaitLobby();
    EXPECT_EQ(UserInfoManager::Instance().RankLevel.Value(), 2);
    server.Do([](DevServer::World& world) {   // players who own the season's skin get another reward
        world.database.Do("DELETE FROM owned WHERE kind = ?", int(DevServer::GoodsKind::Skin));
    });
    Raise(LobbyEvent::LOBBY_REQUEST_LADDER_REWARDINFO);
    // Waits for the answer to the request above. Without any rewards the loop below would pass
    // without checking anything.
    ASSERT_TRUE(Until([] { return LadderDataManager::Instance().NotReceiveLadderReward(); }));
    for (const LadderRewardInfo& reward : LadderDataManager::Instance().rewardItems)
        EXPECT_TRUE(LookOf(reward.rewardItems[0].type, reward.rewardItems[0].data)) << reward.ladderLevel;
    GameUI::UIHelper::ShowPanel("LobbyArenaRankInfoPanel");
    Await(news, "NewSeasonList");   // opens by itself once
    // An ASSERT, because the texts below belong to season 3 and mean nothing until it is known as
    // the last one.
    ASSERT_TRUE(Until([&] { return NewSeasonMgr::Instance().LastSeasonId == 3; }));
    Picture("new_season");
    EXPECT_EQ(Text("LobbyLastSeasonBaseInfoPanel", "DanGradeText"), "Silver II");
    EXPECT_EQ(Text("LobbyLastSeasonBaseInfoPanel", "SeasonRateText"), "75");
    EXPECT_EQ(Text("LobbyLastSeasonBaseInfoPanel", "WinningStreakText"), "2");
    // Pages count from 0, so this is the second of three.
    In(news, "UIPage")->Get<GameUI::UIPage>()->SetToPageNum(1);
    Wait(20);
    Picture("new_season_2");
    In(news, "UIPage")->Get<GameUI::UIPage>()->SetToPageNum(2);
    Picture("new_season_3");
    Press(news, "CloseBtn");
    // The ranked panel was opened before the news covered it; its buttons are used from here on.
    Await(rank, "ReceiveBtn");
    Picture("ranked");
    Press(rank, "RewardListBtn");
    Picture("rewards");
    Press("LobbyRankRewardPanel", "RightArrowBtn");
    Wait(30);
    Picture("rewards_2");
    EXPECT_FALSE(Visible("LobbyRankRewardPanel", "RightArrowBtn"));   // the fifth page is the last
    Press("LobbyRankRewardPanel", "BtnBack");
    Press(rank, "ReceiveBtn");
    Press("WindowGetItemPanel", "BtnCancel");
    // The same flag that was awaited as true after the request: collecting the reward has to clear
    // it.
    ASSERT_TRUE(Until([] { return !LadderDataManager::Instance().NotReceiveLadderReward(); }));
    Press(info, "SeasonsBtn");
    Picture("season");
    Press(info, "Title");
    Await(history, "Content");
    Picture("seasons");
    // Four seasons are listed, although the INSERT above covers only season 3.
    EXPECT_EQ(In(history, "Content")->Get<GameUI::UIList>()->Count(), 4);

    // It is New Year in the lobby.
    server.Do([](DevServer::World&) { DevServer::lobbyUtcOffsetHours += 102 * 24; });
    ASSERT_TRUE(Until([] { return UserInfoManager::Instance().CurrSeasonId == 5; }));
    // A season starts with the highest score equal to the score, so the 1420 reached before no
    // longer counts.
    EXPECT_EQ(UserInfoManager::Instance().RankScore.Value(), 1015);
    EXPECT_EQ(UserInfoManager::Instance().maxRankScore.Value(), 1015);
    EXPECT_EQ(NewSeasonMgr::Instance().LastSeasonId, 0);   // will be requested again
    ASSERT_TRUE(Until([] { return LadderDataManager::Instance().GetHistoryRank(5); }));
}
}   // namespace

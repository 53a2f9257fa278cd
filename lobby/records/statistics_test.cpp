/*
 * Seeds the small server with battles, logs in through the client, and compares what the record
 * screen shows with that data. The rows are written inside server.Do before the login, so the
 * statistics she asks for later already count them. From there RoadTest's helpers drive the client
 * by taps and poll until the wanted text or panel is there. Pictures are saved along the way if
 * SHOW is set.
 */
#include "core/panels/ui_universe.h"
#include "devserver/connection.h"
#include "devserver/ladder.h"
#include "lobby/profile/events.h"
#include "lobby/road_test.h"

namespace {
class StatisticsThreadsTest : public RoadTest {
protected:
    const std::string profile = "LobbyPersonalInfoPanel", page = "LobbyPersonalInfoRecordPanel";
};

// Ann looks at her statistics, her heroes, and her levels in past seasons.
TEST_F(StatisticsThreadsTest, ShowThePlayersOwnResults) {
    server.Do([](DevServer::World& world) {
        world.accounts.Register("ann", "secret1");
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        for (const int won : {1, 0, 1}) {
            // The battle goes in first, because LastId() then supplies its id for the row in
            // fought.
            world.database.Do("INSERT INTO battles (record) VALUES ('{}')");
            world.database.Do("INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, "
                              "assists, atOnce, serial, honor, money, exp) "
                              "VALUES (?, ?, 200, 20261201, ?, 1004, 90, 7, 2, 5, 3, 4, 1, 9000, 0)",
                              ann, world.database.LastId(), won);
        }
        DevServer::CountRanked(world, ann, true);
    });
    AwaitLobby();
    Press("LobbyMainNewPanel", "HeadButton");
    Press(profile, "Record");
    ASSERT_TRUE(
        Until([&] { return Visible(page, "Text_totalTimes") && Text(page, "Text_totalTimes") == "3"; }));
    // Two wins in three battles: 2 / 3 = 66.7%, shown rounded.
    EXPECT_EQ(Text(page, "Text_winRate"), "67%");
    Picture("statistics");
    Press(page, "BtnShowRecords");
    Wait(20);
    Picture("statistics_heroes");
    EXPECT_TRUE(Visible(page, "heroName"));
    // The response for ranked matches arrives after another kind was selected: it isn't shown.
    PressRow(page, "TypeToggle", 1);
    PressRow(page, "TypeToggle", 0);
    // Without this wait, the check below could pass merely because the late answer hadn't come
    // yet.
    AwaitAnswers();
    EXPECT_EQ(Text(page, "Text_totalTimes"), "3");
    PressRow(page, "TypeToggle", 1);
    EXPECT_TRUE(Until([&] { return Text(page, "Text_totalTimes") == "0"; }));
    Wait(20);
    GameUI::UIListItem* const ranked = In(page, "TypeToggle")->Get<GameUI::UIList>()->GetListItemAtIndex(1);
    // Taps at once, without the wait and the reach check that Press makes.
    const auto tapSeasons = [&] {
        finger.Tap(MiddleOf(*ranked->Owner().Find("uiSelectBar")->Get<GameUI::UIComponent>()));
        Wait(10);
    };
    tapSeasons();
    Picture("statistics_seasons");
    tapSeasons();
    Raise(LobbyEvent::LOBBY_PERSONAL_SHOW_HISTORYRANK);
    Await("LobbyPersonalInfoHistoryRankPanel", "Connect");
    Picture("statistics_history");
}
}   // namespace

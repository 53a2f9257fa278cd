#include "base/test_listener.h"
#include "core/panels/ui_universe.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "devserver/connection.h"
#include "devserver/ladder.h"
#include "devserver/progress.h"
#include "lobby/ranks/rank_lists.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"

namespace {
class RanksThreadsTest : public RoadTest {
protected:
    // Adds players to the ladder, each better than the one before. Ann is number `ann`.
    static void Populate(DevServer::World& world, int players, int ann) {
        const int season = DevServer::Seasons().back().id;
        world.accounts.Register("ann", "secret1");
        for (int i = 1; i <= players; ++i) {
            const std::string name = "player" + std::to_string(i);
            if (i != ann)   // the lists leave out those who have no password
                world.database.Do("INSERT INTO accounts (name, salt, digest) VALUES (?, '', 'any')", name);
            const DevServer::Role role = world.accounts.RoleOf(i == ann ? "ann" : name);
            if (i != ann) world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
            world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, ?, ?, ?)", role,
                              season, 1000 + 10 * i, 1000 + 10 * i);
            world.database.Do("INSERT INTO mastery (role, hero, points) VALUES (?, 1004, ?)", role, 100 * i);
            if (i % 50) continue;   // the others haven't played the first hero
            world.database.Do("INSERT INTO battles (record) VALUES ('{}')");
            world.database.Do("INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, "
                              "assists, atOnce, serial, honor, money, exp) "
                              "VALUES (?, ?, 900, ?, ?, 1003, 90, 7, 2, 5, 3, 4, 1, 0, 0)",
                              role, world.database.LastId(), DevServer::DaysOf(season).first, int(i == 100));
        }
    }

    int Count(const char* list) { return In(ranks, list)->Get<GameUI::UIList>()->Count(); }
    const std::string ranks = "LobbyRankListPanel";
};

// Ann looks for herself among 120 players, and opens the nameplate of the first one.
TEST_F(RanksThreadsTest, ShowThePlayersOwnRank) {
    server.Do([](DevServer::World& world) { Populate(world, 120, 110); });
    AwaitLobby();
    Await("WindowGetMedalPanel");   // for her progress
    finger.Tap(Size() / 2);
    ASSERT_TRUE(Until([] { return !Shown("WindowGetMedalPanel"); }));
    Press("LobbyMainNewPanel", "RankListButton");
    ASSERT_TRUE(Until([&] {
        return Visible(ranks, "ToggleGroup") && Count("PlayerRankInfoContent") == 1;
    }));   // she has no friends, so she is the first
    Picture("ranks_friends");
    Press(ranks, "SwitchButton");
    In(ranks, "SwitchButton")->Get<GameUI::UISwitch>()->SwitchBar()->SetToIndex(0);
    ASSERT_TRUE(Until([&] { return Count("ListScrollViewContent") == 100; }));
    Picture("ranks_all");
    const GameUI::UIListItem* const ownRow =
        In(ranks, "PlayerRankInfoContent")->Get<GameUI::UIList>()->GetListItemAtIndex(0);
    ASSERT_TRUE(ownRow);
    EXPECT_EQ(ownRow->Owner().Find("RankText")->Get<GameUI::UISpriteText>()->text(), "11");

    for (const char* const tab : {"Mastery", "UnlockHero", "NameplateScore", "GreatPlayer", "Legion"}) {
        Press(ranks, tab);
        Wait(60);
        Picture(std::string("ranks_") + tab);
    }
    Press(ranks, "GreatPlayer");
    const std::string experts = "LobbyRankListGreatPlayerPanel";
    Await(experts, "WinRateText");
    EXPECT_EQ(Text(experts, "WinRateText"), "100.00%");
    Press(experts, "Bar");
    Picture("ranks_seasons");
    PressRow(experts, "Options", 1);   // nobody played this hero in the previous season
    Await(experts, "NoMore");
    // She isn't among the first hundred by heroes, so her own row is requested.
    Press(ranks, "UnlockHero");
    ASSERT_TRUE(Until([&] {
        const GameUI::UIListItem* const row =
            In(ranks, "PlayerRankInfoContent")->Get<GameUI::UIList>()->GetListItemAtIndex(0);
        return row && row->Owner().Find("TxtNoRank")->Get<GameUI::UIText>()->Visiable();
    }));
    Picture("ranks_unlisted");
    Press(ranks, "DonRank");
    ASSERT_TRUE(Until([&] { return Count("ListScrollViewContent") == 100; }));
    Wait(60);
    std::string lookedAt;
    const TestListener onLook = [&](const std::string& uid) { lookedAt = uid; };
    UIEventManager::Instance().AddEventListener(SocialityEventDefine::ObserverNpInfoRequest, onLook);
    PressRow(ranks, "ListScrollViewContent", 0);
    EXPECT_EQ(lookedAt, "1120");

    // A new season begins while she reads the list.
    server.Do([](DevServer::World& world) {
        world.database.Do("DELETE FROM ladder");
        DevServer::TellSeason(world, world.accounts.RoleOf("ann"));
    });
    EXPECT_TRUE(Until([&] { return Count("ListScrollViewContent") == 0; }));
}
}   // namespace

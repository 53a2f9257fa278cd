#include "base/format.h"
#include "base/system_time.h"
#include "devserver/goods.h"
#include "devserver/runes.h"
#include "devserver/world.h"
#include "protocol/messages/battle_login.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
using namespace DevServer;

// Whatever players choose in their room, they fight only with what they own, and only referees can watch.
TEST(LobbyBattles, EquipPlayersOnlyWithWhatTheyOwn) {
    World world{{}};
    const auto create = [&](const char* name) {
        world.accounts.Register(name, "secret");
        const Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    };
    const Role ann = create("Ann"), bob = create("Bob");
    for (const int hole : {1, 4})
        world.database.Do(
            "INSERT INTO inlaid (role, page, hole, rune) SELECT role, 1, ?, id FROM items WHERE "
            "role = ? AND item = 600110",
            hole, ann);
    EXPECT_EQ(RunesOf(world, ann, 1).attack, 2 * 60);
    EXPECT_EQ(RunesOf(world, bob, 1).attack + RunesOf(world, ann, 2).attack, 0);
    EXPECT_TRUE(Take(world, ann, {GoodsKind::Item, AllHeroCard}));   // makes all heroes available
    world.database.Do("INSERT INTO mastery (role, hero, points) VALUES (?, 1012, 300)", ann);

    Room room{.id = 7, .type = RoomType::Custom5V5, .instance = 100000003};
    room.seats[0] = {.player = ann, .hero = 1012, .skin = 101201, .pet = 3};   // Ann lacks the skin and pet
    room.seats[5].isComputer = true;
    room.seats[Room::players].player = bob;
    ASSERT_TRUE(world.battles.Begin(room));
    const auto watch = [&](const std::string& ticket) {
        return world.battles.SpectatorFile(Format("/{0}/loadingInfo?sid=7", ticket));
    };
    EXPECT_FALSE(watch(""));
    EXPECT_FALSE(watch(world.battles.TicketOf(ann)));
    const auto file = watch(world.battles.TicketOf(bob));
    ASSERT_TRUE(file);
    constexpr std::size_t head = 12 + 4 + 4;   // header of the file, and of the package in it
    GameMsg::MsgLoginBSRate players;
    players.Deserialize(std::string_view(*file).substr(head));
    const auto& card = players.CampB[0];
    EXPECT_EQ(std::tuple(card.Skin, card.PetType, card.EyeSkin, card.HeroMastery),
              std::tuple(101200u, 1u, std::uint32_t(HandLamp), 300u));

    // Referees watch with a delay of minutes, and see the end even if the room has gone on with another
    // referee.
    world.battles.Forget(room.id);
    room.seats[Room::players].player = 0;
    room.seats[Room::players + 1].player = ann;
    room.seats[0] = {.isComputer = true};
    ASSERT_TRUE(world.battles.Begin(room));
    EXPECT_TRUE(watch(world.battles.TicketOf(bob)));
    EXPECT_TRUE(watch(world.battles.TicketOf(ann)));
}

// While a battle's thread writes its record and its result, the lobby's thread reads both.
TEST(LobbyBattleThreads, ARefereeWatchesUntilTheResultArrives) {
    FakeTime time;
    World world{{}};
    constexpr Role referee = 1;
    Room room{.id = 7, .type = RoomType::Custom5V5, .instance = 100000003};
    room.seats[0].isComputer = room.seats[5].isComputer = true;
    room.seats[Room::players].player = referee;
    ASSERT_TRUE(world.battles.Begin(room));
    const std::string ticket = world.battles.TicketOf(referee);
    constexpr const char* files[] = {"loadingInfo?sid=7", "warInfo?sid=7", "snapshot?sid=7&name=0",
                                     "frame?sid=7&name=0"};
    std::vector<Battles::Ended> ended;
    for (std::size_t turn = 0; turn < 10'000 && ended.empty(); ++turn) {
        if (turn == 100) world.battles.EndAll();
        // The thread sanitizer overlooks a missing lock right behind others: so there is one file in each
        // turn, and a pause before the result.
        EXPECT_TRUE(world.battles.SpectatorFile(Format("/{0}/{1}", ticket, files[turn % std::size(files)])));
        time.Pass(50);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        ended = world.battles.EndedBattles();
    }
    ASSERT_EQ(ended.size(), 1u);
    EXPECT_TRUE(ended[0].result);
}
}   // namespace

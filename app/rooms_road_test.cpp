/*
 * Tests two steps that players take before a battle: moving to a referee seat in a duel's room,
 * and choosing a rune skill before practice. Both press the buttons of the real screens. The first
 * then reads the client's own copy of the room, the second asks the server's database whether the
 * choice has arrived.
 */
#include "app/battle_road.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"

namespace {
using namespace MobaRoom;

// What players do on the way into a battle, besides playing.
struct RoomsRoadThreadsTest : BattleRoad {
    // Needs a current room, as it dereferences the pointer; the test waits for the room's panel
    // before using it.
    static Room& Current() { return *RoomMgr::Instance().CurRoom(); }
};

TEST_F(RoomsRoadThreadsTest, TheMasterOfADuelCanTakeARefereeSeat) {
    const std::string room = "LobbyArena1v1CustomRoomPanel";
    AwaitLobby();
    RoomHelper::CreateNewRoom(RoomType::Custom1V1, {.instanceType = 100000010, .allowWatch = 0});
    Await(room, "StartButton");
    // Row 0 of the observer list stands for the seat with index 10 in RoomInfo.
    constexpr int first = 10;
    PressRow(room, "Observer1v1List", 0, "UnlockBtn");
    // The seat must be known to be unlocked before the player can be moved to it.
    ASSERT_TRUE(Until([&] { return !Current().RoomInfo->SeatAt(first)->IsLock; }));
    PressRow(room, "Observer1v1List", 0, "SwitchBtn");
    Picture("menu");
    PressRow(room, "Observer1v1List", 0, "PlayerSwitchBtn");
    EXPECT_TRUE(Until([&] { return Current().RoomInfo->PlayerSeatIndex() == first; }));
}

// The buttons apply to the page that is shown.
TEST_F(RoomsRoadThreadsTest, ARunePageCanBeSetUpBeforePractice) {
    // Page 2 has six great runes and eight others, all of the highest level.
    server.Do([](DevServer::World& world) {
        // The player's role doesn't exist before the login, so a trigger fills its tables when the
        // role is inserted. The items come first, because the inlaid runes refer to them by their
        // row ids.
        world.database.Do(
            "CREATE TRIGGER runes AFTER INSERT ON roles BEGIN "
            "INSERT INTO items (role, kind, item, count) VALUES (new.id, 4, 603150, 6), (new.id, 4, 600150, "
            "8); "
            "INSERT OR IGNORE INTO pages (role, page, name) VALUES (new.id, 1, 'one'), (new.id, 2, 'two'); "
            "INSERT INTO inlaid (role, page, hole, rune) SELECT new.id, 2, column1, (SELECT id FROM items "
            "WHERE role = new.id AND item = 603150) FROM (VALUES (10), (14), (18), (22), (26), (30)); "
            "INSERT INTO inlaid (role, page, hole, rune) SELECT new.id, 2, column1, (SELECT id FROM items "
            "WHERE role = new.id AND item = 600150) FROM (VALUES (1), (4), (7), (11), (15), (19), (23), "
            "(27)); "
            "END");
    });
    AwaitLobby();
    Press("LobbyMainNewPanel", "xunlianButton");
    PressRow("LobbyTrainingPanel", "Trainings", 5);
    PressRow("LobbyArenaSelectHeroPanel", "lstHero", 2);
    Wait(50);
    const std::string runes = "LobbyArenaSelectRunePanel";
    Press("LobbyArenaInfoPanel", "btnRune");
    // Rows count from 0, so this is page 2, the one that "skill" reads below.
    PressRow(runes, "RunePageList", 1);
    Await(runes, "EsRuneSkill2");
    Picture("runes");
    // Reads the stored choice from the server, not from the screen; -1 means that the page has no
    // row.
    const auto skill = [&] {
        int used = -1;
        server.Do([&](DevServer::World& world) {
            if (auto rows = world.database.Query("SELECT skill FROM pages WHERE page = 2"); rows.Next())
                used = int(rows.Number(0));
        });
        return used;
    };
    // Any change from the earlier value is enough, so the test needn't know the ids of the skills.
    const int before = skill();
    Press(runes, "EsRuneSkill1");
    Press(runes, "EsRuneSkill2");
    EXPECT_TRUE(Until([&] { return skill() != before; }));
}
}   // namespace

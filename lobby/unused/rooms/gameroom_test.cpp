/*
 * Drives rooms with the events that the lobby would raise, and checks the seats, states and
 * current room that result. SecondRooms has no screens or server: events take effect at once, so
 * the next line can check them. SecondRoomsThreadsTest taps through the panels against a test
 * server, where results arrive later and have to be waited for.
 */
#include "core/app/app_universe.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/unused/rooms/competition.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_creators.h"
#include "lobby/unused/rooms/room_mgr.h"

namespace {
using namespace GameRoom;
using enum RoomStates;
namespace Event = GameRoomEventDefine;

// Rooms without a lobby. Ann (1) is the local player.
struct SecondRooms : testing::Test {
    SecondRooms() {
        SummonerMgr::Instance().PlayerUid = "1";
        GameLogging::SetReporter([this](auto& name, auto&, auto&) { reports += name + ' '; });
    }

    ~SecondRooms() override {
        RoomMgr::Instance().Clear();
        // The reporter captures this fixture, so it has to go before the fixture does.
        GameLogging::SetReporter({});
        ResetSingletons();
    }

    // The type has to be set before CreateRoom, as it decides which controllers the room gets.
    // With the view off, the controllers meant for shown rooms stay quiet.
    static Ref<Room> Open(RoomType type, int id = 7) {
        const Ref<RoomInfo> info = make<RoomInfo>();
        info->Type = type;
        info->Id = id;
        const Ref<Room> room = RoomCreatorFactory::CreateRoom(info);
        room->EnableRoom();
        room->EnableView(false);
        return room;
    }

    static void Seat(Room& room, int pos, const char* uid) {
        const Ref<SummonerInfo> info = make<SummonerInfo>();
        info->Uid = uid;
        room.RaiseEvent(Event::ROOM_MSG_ENTER, RoomEnterArgs{.pos = pos, .summonerInfo = info});
    }

    static std::string Seats(const Room& room) {
        std::string seats;
        // One character per seat works because the uids here have one digit.
        for (const SeatInfo& seat : room.RoomInfo->SeatsInfo)
            seats += seat.HasSummoner() ? seat.SummonerUid : ".";
        return seats;
    }

    std::string reports;
};

TEST_F(SecondRooms, PlayersChangeTheirSeats) {
    const Ref<Room> room = Open(RoomType::Custom5V5);
    Seat(*room, 0, "1");
    Seat(*room, 5, "2");
    // Each row starts from the seats that the row before left: 0 to 3 moves player 1, the next
    // three are refused, and 5 to 10 moves player 2.
    const struct {
        int from, to;
        const char* seats;
    } moves[] = {{0, 3, "...1.2......"},
                 {3, 5, "...1.2......"},    // taken
                 {0, 1, "...1.2......"},    // nobody sits there
                 {5, 99, "...1.2......"},   // no such seat
                 {5, 10, "...1......2."}};
    for (const auto& [from, to, seats] : moves) {
        room->RaiseEvent(Event::ROOM_MSG_SWITCH_POS, RoomSwitchPosArgs{from, to});
        EXPECT_EQ(Seats(*room), seats);
    }
    room->RaiseEvent(Event::ROOM_MSG_SWAP_POS_RESP, RoomSwapRespArgs{8, "1", "2", true});   // of another room
    room->RaiseEvent(Event::ROOM_MSG_SWAP_POS_RESP, RoomSwapRespArgs{7, "1", "2", false});
    EXPECT_EQ(Seats(*room), "...1......2.");
    // Room id and consent both fit now, so seats 3 and 10 trade players, which makes the local
    // player a referee.
    room->RaiseEvent(Event::ROOM_MSG_SWAP_POS_RESP, RoomSwapRespArgs{7, "1", "2", true});
    EXPECT_EQ(Seats(*room), "...2......1.");
    EXPECT_TRUE(room->RoomInfo->IsPlayerReferee());
    // Both requests ask for closing, but only seat 10, a referee's, can be locked.
    for (const int pos : {10, 3})
        room->RaiseEvent(Event::ROOM_MSG_LOCK_SEAT_RESP, RoomLockSeatArgs{pos, false});
    EXPECT_TRUE(room->RoomInfo->SeatsInfo[10].IsLock && !room->RoomInfo->SeatsInfo[3].IsLock);
    room->RaiseEvent(Event::ROOM_MSG_KICKOUT_OTHERS, RoomKickArgs{"2", 3});
    EXPECT_EQ(Seats(*room), "..........1.");
}

TEST_F(SecondRooms, OnlyValidStateChangesAreAllowed) {
    const Ref<Room> room = Open(RoomType::Rank5V5);
    const auto after = [&](int event) {
        room->RaiseEvent(event);
        return room->RoomInfo->State;
    };
    room->SetRoomState(Teaming);
    EXPECT_EQ(after(Event::ROOM_MSG_START_MATCH), Matching);
    EXPECT_EQ(after(Event::ROOM_FSM_STATE_SELECTHERO_READY), Matching);
    // Matching can't go straight to SELECTHERO_READY. The text holds everything reported since the
    // test began, so this also shows that the earlier changes caused no report.
    EXPECT_EQ(std::exchange(reports, {}), "GameException(5000) ");
    EXPECT_EQ(after(Event::ROOM_MSG_ENTER_CONFIRM_MATCH), ConfirmMatch);
    EXPECT_EQ(after(Event::ROOM_MSG_ENTER_SELECT_HERO), SelectHeroSelect);
    room->RaiseEvent(Event::ROOM_MSG_SET_STATE_LIFE_TIME, RoomLifeTimeArgs{2500});
    // 2500 milliseconds read back as 2 whole seconds.
    EXPECT_EQ(room->RoomInfo->StateLifeTime(), 2);
    EXPECT_EQ(after(Event::ROOM_FSM_STATE_IDLE), Idle);

    // A training room has no Teaming state, so even SetRoomState, which is not bound by the
    // allowed changes, leaves it in Idle.
    const Ref<Room> training = Open(RoomType::Training, 8);
    training->SetRoomState(Teaming);
    EXPECT_EQ(training->RoomInfo->State, Idle);
}

TEST_F(SecondRooms, LeavingARoomReturnsToTheLatestRemainingOne) {
    RoomMgr& rooms = RoomMgr::Instance();
    for (const int id : {1, 2, 3}) Open(RoomType::BPRank, id);
    rooms.SetCurRoom(2);
    // This reference keeps the room alive after RoomMgr drops it, while its event is still
    // running.
    const Ref<Room> left = rooms.CurRoom();
    left->RaiseEvent(Event::ROOM_MSG_EXIT_SELF, RoomBeExitArgs{2});   // the room ends during its event
    EXPECT_EQ(rooms.CurRoom()->RoomInfo->Id, 3);
    EXPECT_FALSE(rooms.RemoveRoom(2));
    // The overload for a state removes each room in it: 1 and 3 were never given another state, so
    // none is left.
    rooms.RemoveRoom(Idle);
    EXPECT_FALSE(rooms.CurRoom());
}

// With the businesses that the client doesn't start yet, against the small server.
struct SecondRoomsThreadsTest : RoadTest {
    void Start() {
        AwaitLobby();
        auto& businesses = AppUniverse::Instance().BusinessSet();
        businesses.AddBusiness<EnterRoomBusiness>();
        businesses.AddBusiness<RoomBusiness>();
        businesses.AddBusiness<RoomMsgAdapterBusiness>();
    }

    // The screens of MobaRoom cover these.
    void Uncover(std::initializer_list<const char*> panels) {
        Wait(10);
        for (const char* const panel : panels) GameUI::UIHelper::HidePanel(panel);
        Wait(4);
    }

    static Ref<Room> Current() { return RoomMgr::Instance().CurRoom(); }
};

TEST_F(SecondRoomsThreadsTest, FromTheRoomToTheMatch) {
    const std::string custom = "LobbyCustomRoomPanel", match = "LobbyMatchRoomPanel",
                      accept = "LobbyConfirmMatchPanel";
    Start();
    MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::Custom5V5, {});
    Await(custom, "RedList");
    Uncover({"LobbyArenaCustomRoomPanel", "LobbyRoomShrinkingPanel_Teaming"});
    const int seat = Current()->RoomInfo->PlayerSeatIndex();
    Picture("second_custom");
    // Item 1 of the red list is expected to be seat 6, as that list begins at seat 5.
    GameUI::UIListItem* const place = In(custom, "RedList")->Get<GameUI::UIList>()->GetListItemAtIndex(1);
    finger.Tap(MiddleOf(*place));
    EXPECT_TRUE(Until([&] { return Current()->RoomInfo->PlayerSeatIndex() == 6; })) << seat;
    Wait(10);   // the response arrives after the push
    Press(custom, "BackBtn");
    // A failure stops the test here, because the second half would otherwise take the old room for
    // the new one.
    ASSERT_TRUE(Until([&] { return !Current(); }));

    MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::Match5V5, {});
    Await(match, "HoleList");
    Uncover({"LobbyArenaMatchRoomPanel", "LobbyRoomShrinkingPanel_Teaming"});
    Picture("second_match");
    Press(match, "StartButton");
    Await(accept, "ConfirmBtn");
    Uncover({"LobbyMatchSurePanel"});
    Picture("second_accept");
    Press(accept, "ConfirmBtn");
    // Three outcomes show that the tap arrived: the room has closed, its state has moved on, or
    // the seat is marked. Waiting for the mark alone could miss a quick change of state. The tests
    // for null and -1 come first because the later ones dereference and index.
    EXPECT_TRUE(Until([&] {
        const int seatIndex = Current() ? Current()->RoomInfo->PlayerSeatIndex() : -1;
        return !Current() || Current()->RoomInfo->State != ConfirmMatch ||
               (seatIndex >= 0 && Current()->RoomInfo->SeatsInfo[seatIndex].ConfirmMatch);
    }));
}
}   // namespace

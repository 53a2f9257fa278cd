/*
 * Tests what becomes of the player's room and battle when a battle server dies or the lobby
 * connection is renewed. Ears says one word for each event it hears, and the tests compare the
 * words gathered by Windows() or Taken(), which checks the order of events as well as their
 * presence. The tests play the lobby's part: they raise QUERY_CONNECTION_INFO with a number of
 * rooms, then deliver that many through SendRoom.
 */
#include "core/app/app_universe.h"
#include "core/panels/events.h"
#include "core/panels/windows/window.h"
#include "lobby/lobby_module.h"
#include "lobby/rooms/enter_room_business.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "net/net_test.h"
#include "net/recovery/events.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/lotteries.h"

namespace {
using namespace MobaRoom;
using UIEnum::UserState;

// The expected strings are made of these words, each followed by a space: "data state " means that
// OnAskAgain ran and then OnState. OnEnd says the error's own code instead of a fixed word.
struct Ears : Object {
    void OnEnd(const BattleErrorInfo& error) { App::Say(error.errorCode); }
    void OnAskAgain() { App::Say("data"); }
    void OnNoMoreQuestions() { App::Say("closed"); }
    void OnState() { App::Say("state"); }
    void OnBattle() { App::Say("battle"); }
};

class LobbyReconnectThreads : public Net {
protected:
    LobbyReconnectThreads() {
        RegisterLobbyScenes();
        RegisterRooms();
        UIEventManager& ui = UIEventManager::Instance();
        // `ears` is declared further down, but members are initialized before the constructor's
        // body runs, so the object already exists here.
        ui.AddEventListener(BattleEvent::BATTLE_END_BACK_LOBBY, bind<&Ears::OnEnd>(ears.get()));
        ui.AddEventListener(LobbyEvent::LOBBY_LOGIN_Reconnect, bind<&Ears::OnAskAgain>(ears.get()));
        ui.AddEventListener(LobbyEvent::LOBBY_COMMON_WINDOW_CLEAR_WINDOW_LIST,
                            bind<&Ears::OnNoMoreQuestions>(ears.get()));
        user.UserState.SetValue(UserState::Lobby_Main);
    }

    // The lobby sends a room that the player is in.
    void SendRoom(int id, RoomStates state) {
        const Ref<Room> room = make<Room>();
        room->RoomInfo = make<RoomInfo>(RoomType::Match5V5);
        room->RoomInfo->Id = id;
        room->RoomInfo->States = state;
        // Both listeners are attached to the room before it is added and the query is raised, so
        // they hear whatever the query sets off.
        room->AddEventListener(RoomEventDefine::ROOM_FSM_STATE_CHANGE, bind<&Ears::OnState>(ears.get()));
        room->AddEventListener(RoomEventDefine::ROOM_FSM_STATE_ENTERBS, bind<&Ears::OnBattle>(ears.get()));
        RoomMgr::Instance().AddRoom(room);
        RoomMgr::Instance().SaveCacheRoom(id);
        Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
    }

    const Ref<Ears> ears = make<Ears>();
    UserInfoManager& user = UserInfoManager::Instance();
};

TEST_F(LobbyReconnectThreads, ADeadBattleServerEndsTheBattleWithoutALobby) {
    // There is no ConnectLobby in this test: the event alone must lead to the message and the
    // BattleEnd state.
    AppUniverse::Instance().Start();   // with the EnterRoomBusiness
    Raise(LobbyEvent::BATTLE_SERVER_DIE);
    EXPECT_EQ(Windows(), "Battle.IsDie ");
    EXPECT_EQ(user.UserState.Value(), UserState::BattleEnd);
}

TEST_F(LobbyReconnectThreads, PlayersWhoMayHavePaidAreWarned) {
    user.LobbyServerInfo = make<ServerInfo>(ServerIPort("127.0.0.1", peer.Port()), false);
    ASSERT_TRUE(ConnectLobby());
    // Lets the test see the windows' texts. It is reset at the end, because a static reader would
    // stay in place for later tests.
    GameUI::Window::reader = Say;
    // Sent once, before the loop. The first lost connection follows this purchase and must bring
    // the warning; nothing is bought before the second, which must not.
    EXPECT_TRUE(AskLobby<&GameMsg::StoreRuneLotteryRequest::Type>(RuneMasterBuyType::GoldOne));
    for (const bool paid : {true, false}) {
        // Counted before the drop, so that the wait below can tell a new connection from the old
        // one.
        const int before = peer.Connections();
        peer.Drop();
        ASSERT_TRUE(Until([&] { return peer.Connections() > before && Ready(RemoteType::LOBBY); }));
        // Throws away what reconnecting itself has said, so that the check sees just what the
        // query causes.
        Taken();
        Raise(LobbyEvent::QUERY_CONNECTION_INFO, 0);
        EXPECT_EQ(Taken().find("Request.Lost") != std::string::npos, paid);
    }
    GameUI::Window::reader = nullptr;
}

TEST_F(LobbyReconnectThreads, ThePlayersRoomAndBattleAreRestored) {
    ASSERT_TRUE(ConnectLobby());
    Taken();
    // Two rooms are announced, so the first one alone must cause nothing. "data state " is
    // expected after the second, and room 8, the last to arrive, becomes the current one.
    Raise(LobbyEvent::QUERY_CONNECTION_INFO, 2);
    EXPECT_FALSE(user.IsGetRoomData);
    SendRoom(7, RoomStates::Teaming);
    EXPECT_EQ(Windows(), "");
    SendRoom(8, RoomStates::Teaming);
    EXPECT_EQ(Windows(), "data state ");
    EXPECT_EQ(RoomMgr::Instance().curRoomId(), 8);
    EXPECT_TRUE(user.IsGetRoomData);
    // The requests reach the peer over a real connection and so may arrive late, hence the wait
    // before their order is compared.
    EXPECT_TRUE(Until([&] { return peer.Requests().size() == 3; }));   // one of them for the public chat
    EXPECT_THAT(peer.Requests(), testing::ElementsAre(R"(2210 {"step":1})", "206 {}", R"(2210 {"step":2})"));

    // The room's battle may or may not be going on.
    for (const auto& [state, windows] :
         {std::pair{UserState::Battle, "data battle "}, {UserState::BattleEnd, "data Battle.IsEnd "}}) {
        // The same EnterBS room is sent both times; the user's state alone decides between
        // entering the battle and reading that it has ended.
        user.UserState.SetValue(state);
        Raise(LobbyEvent::QUERY_CONNECTION_INFO, 1);
        SendRoom(7, RoomStates::EnterBS);
        EXPECT_EQ(Windows(), windows);
    }
    // A player looking at the result stays there, whether the room is gone or still waits for them.
    user.IsInCombat = true;
    // Four runs, each state without and with a room. "data " alone means that no state change,
    // battle or message followed.
    for (const UserState state : {UserState::BattleEnd, UserState::BattleResult})
        for (const int rooms : {0, 1}) {
            user.UserState.SetValue(state);
            Raise(LobbyEvent::QUERY_CONNECTION_INFO, rooms);
            if (rooms) SendRoom(7, RoomStates::Teaming);
            EXPECT_EQ(Windows(), "data ");
        }
    // None of the four runs may have cleared the flag that was set before them.
    EXPECT_TRUE(user.IsInCombat);

    // The battle ended meanwhile, or its server was restarted: the player isn't asked any more whether to
    // return to it, but reads that it is over.
    for (const int rooms : {0, 1}) {
        user.UserState.SetValue(UserState::Battle);
        Raise(LobbyEvent::QUERY_CONNECTION_INFO, rooms);
        if (rooms) SendRoom(7, RoomStates::Teaming);
        // Only the beginning is compared, so other words may follow. "closed" must come before the
        // message, which shows that the open questions are cleared first.
        EXPECT_THAT(Windows(), testing::StartsWith("data closed Battle.End "));
    }
}
}   // namespace

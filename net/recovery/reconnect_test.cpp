#include "core/app/network_state.h"
#include "core/app/ports.h"
#include "core/events/events.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/messages/nameplates.h"
#include "net/net_test.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"

namespace {
using UIEnum::UserState;
constexpr auto LOBBY = RemoteType::LOBBY;

struct Ears : Object {
    void OnEnd(const BattleErrorInfo& error) { App::Say(error.errorCode); }
    void OnAskAgain() { App::Say("data"); }
    void OnNoMoreQuestions() { App::Say("closed"); }
    void OnUnreachable() { App::Say("unreachable"); }
};

class ReconnectThreads : public Net {
protected:
    ReconnectThreads() {
        UIEventManager& ui = UIEventManager::Instance();
        ui.AddEventListener(BattleEvent::BATTLE_END_BACK_LOBBY, bind<&Ears::OnEnd>(ears.get()));
        ui.AddEventListener(LobbyEvent::LOBBY_LOGIN_Reconnect, bind<&Ears::OnAskAgain>(ears.get()));
        ui.AddEventListener(LobbyEvent::LOBBY_COMMON_WINDOW_CLEAR_WINDOW_LIST,
                            bind<&Ears::OnNoMoreQuestions>(ears.get()));
        user.UserState.SetValue(UserState::Lobby_Main);
    }
    static void NetworkBecomes(NetworkState state) { Raise(LevelEventDefine::ELE_NET_CHANGE, state); }
    const Ref<Ears> ears = make<Ears>();
    UserInfoManager& user = UserInfoManager::Instance();
};

TEST_F(ReconnectThreads, AnotherNetworkNeedsAnotherConnection) {
    ASSERT_TRUE(ConnectLobby());
    NetworkBecomes(NetworkState::WifiToCell);
    EXPECT_TRUE(Until([&] { return peer.Connections() == 2 && Ready(LOBBY); }));
    Taken();
    NetworkBecomes(NetworkState::UnConnectable);
    EXPECT_TRUE(Until([&] { return Windows() == "Socket.Error "; }));
    ASSERT_TRUE(answer);
    answer(true);
    EXPECT_TRUE(Until([&] { return peer.Connections() == 3 && Ready(LOBBY); }));
    peer.SetRefusing(true);
    user.bKicked = true;   // so nothing reconnects anymore
    peer.Drop();
    EXPECT_TRUE(Until([&] { return Logged("The lobby kicked the player; not reconnecting"); }));
    for (int i = 0; i < 40; ++i) Frame(0.1f);
    EXPECT_EQ(peer.Connections(), 3);
}

TEST_F(ReconnectThreads, TheRetryPromptClosesOnceReconnected) {
    ASSERT_TRUE(ConnectLobby());
    peer.SetRefusing(true);
    peer.Drop();
    std::string windows;
    const auto told = [&](const char* last) {
        return Until([&] {
            Frame(0.05f);
            return (windows += Windows()).ends_with(last);
        });
    };
    ASSERT_TRUE(told("Socket.TimeOut ")) << windows;
    Ports::CommonWindows::IsConfirmShown = [] { return true; };
    const int tries = peer.Connections();
    EXPECT_TRUE(Until([&] {
        Frame(0.05f);
        return peer.Connections() > tries + 2;
    })) << "it is looked for while he is asked";
    EXPECT_THAT(Windows(), testing::Not(testing::HasSubstr("Socket.TimeOut"))) << "once is enough";
    peer.SetRefusing(false);
    EXPECT_TRUE(told("noSocket.TimeOut ready2 ")) << windows;
    Ports::CommonWindows::IsConfirmShown = nullptr;
}

TEST_F(ReconnectThreads, ASilentLoginServerCountsAsUnreachable) {
    user.UserState.SetValue(UserState::Login);
    GameEventManager::Instance().AddEventListener(LevelEventDefine::SERVER_CHECKIPPORT_FAILED,
                                                  bind<&Ears::OnUnreachable>(ears.get()));
    for (const bool hangsUp : {false, true}) {
        peer.SetSilent(!hangsUp);
        peer.SetRefusing(hangsUp);
        Connect(RemoteType::LOGIN);
        std::string said;
        EXPECT_TRUE(Until([&] {
            Frame(0.05f);
            return (said += Taken()).ends_with("unreachable ");
        })) << said;
        EXPECT_EQ(said, "+LoadingPanel -LoadingPanel unreachable ");
    }
    EXPECT_FALSE(answer) << "its screen asks";
    // The same for a server that is only asked for its state.
    const Ref<Remote> status = Remote::Create(RemoteType::SEVER_STATUS);
    status->ConnectServer(make<ServerInfo>(ServerIPort("127.0.0.1", peer.Port()), false));
    EXPECT_TRUE(Until([&] {
        status->Update(0.001f);
        return Taken() == "unreachable ";
    }));
    status->Dispose();
}

// The player's battle is over, and the next attempt is due before the lobby has sent its greeting.
TEST_F(ReconnectThreads, NoSecondAttemptStartsDuringAHandshake) {
    ASSERT_TRUE(ConnectLobby());
    user.UserState.SetValue(UserState::Battle);
    peer.Drop();
    ASSERT_TRUE(Until([&] { return !net.IsConnect(LOBBY, false); }));
    for (int i = 0; i < 5; ++i) Frame(0.01f);
    peer.SetSilent(true);
    user.UserState.SetValue(UserState::Lobby_Main);
    int attempts = 0;
    Ports::UserEnterMgr::ReconnectLobby = [&] {
        ++attempts;
        Connect(LOBBY);
    };
    EXPECT_FALSE(TellLobby(GameMsg::QueryNameplateDetailRequest()));   // which starts to connect at once
    ASSERT_TRUE(Until([&] { return net.IsConnect(LOBBY, true); }));
    for (int i = 0; i < 110; ++i) Frame(0.01f);
    EXPECT_EQ(attempts, 1);
}

TEST_F(ReconnectThreads, ADeadBattleServerEndsTheBattleWithoutALobby) {
    Raise(LobbyEvent::BATTLE_SERVER_DIE);
    EXPECT_EQ(Windows(), "Battle.IsDie ");
    EXPECT_EQ(user.UserState.Value(), UserState::BattleEnd);
}

TEST_F(ReconnectThreads, ThePlayersRoomAndBattleAreRestored) {
    ASSERT_TRUE(ConnectLobby());
    Taken();
    std::optional<int> room;
    Ports::RoomMgr::CurRoomState = [&] { return room; };
    Ports::RoomMgr::SetLastIndexToCurRoom = [&] { room = 1; };
    Ports::Room::RepeatState = [] { Say("state"); };
    Raise(LobbyEvent::QUERY_CONNECTION_INFO, 2);
    EXPECT_FALSE(user.IsGetRoomData);
    Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
    EXPECT_EQ(Windows(), "");
    Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
    EXPECT_EQ(Windows(), "data state ");
    EXPECT_TRUE(user.IsGetRoomData);
    EXPECT_TRUE(Until([&] { return peer.Requests().size() == 3; }));   // one of them for the public chat
    EXPECT_THAT(peer.Requests(), testing::ElementsAre(R"(2210 {"step":1})", "206 {}", R"(2210 {"step":2})"));

    room = 6;   // the room's battle may or may not be going on
    Ports::RoomMgr::SetLastIndexToCurRoom = nullptr;
    Ports::Room::EnterBS = [] { Say("battle"); };
    for (const auto& [state, then] :
         {std::pair{UserState::Battle, "data battle "}, {UserState::BattleEnd, "data Battle.IsEnd "}}) {
        user.UserState.SetValue(state);
        Raise(LobbyEvent::QUERY_CONNECTION_INFO, 1);
        Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
        EXPECT_EQ(Windows(), then);
    }
    // A player looking at the result stays there, whether the room is gone or still waits for them.
    room = 1;
    user.IsInCombat = true;
    for (const UserState state : {UserState::BattleEnd, UserState::BattleResult})
        for (const int rooms : {0, 1}) {
            user.UserState.SetValue(state);
            Raise(LobbyEvent::QUERY_CONNECTION_INFO, rooms);
            if (rooms) Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
            EXPECT_EQ(Windows(), "data ");
        }
    EXPECT_TRUE(user.IsInCombat);

    // The battle ended meanwhile, and the lobby has reported how.
    user.UserState.SetValue(UserState::Battle);
    Ports::Room::IsSettled = [] { return true; };
    Raise(LobbyEvent::QUERY_CONNECTION_INFO, 0);
    EXPECT_EQ(Windows(), "data closed Battle.End ");
    Ports::Room::IsSettled = nullptr;

    // The server was restarted: players are no longer asked whether to return to the battle.
    user.UserState.SetValue(UserState::Battle);
    Raise(LobbyEvent::QUERY_CONNECTION_INFO, 0);
    EXPECT_EQ(Windows(), "data closed ");
    EXPECT_FALSE(user.IsInCombat);
}
}   // namespace

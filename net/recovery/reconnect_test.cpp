/*
 * Runs the recovery against a test server that can drop, refuse or ignore connections, and checks
 * how often the client connects, what the player is asked and which events are raised. The tests
 * advance time in frames, as queued changes and timers need several of them to take effect. What
 * happens is recorded as text, each entry followed by a space, so that its order can be compared
 * too.
 */
#include "base/test_listener.h"
#include "core/app/network_state.h"
#include "core/app/ports.h"
#include "core/events/events.h"
#include "core/events/ui_event_manager.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/net_test.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"
#include "protocol/messages/nameplates.h"

namespace {
using UIEnum::UserState;
constexpr auto LOBBY = RemoteType::LOBBY;

class ReconnectThreads : public Net {
protected:
    // Out of the login, because OnChangeNetwork ignores changes during it.
    ReconnectThreads() { user.UserState.SetValue(UserState::Lobby_Main); }
    static void NetworkBecomes(NetworkState state) { Raise(LevelEventDefine::ELE_NET_CHANGE, state); }
    UserInfoManager& user = UserInfoManager::Instance();
};

TEST_F(ReconnectThreads, AnotherNetworkNeedsAnotherConnection) {
    ASSERT_TRUE(ConnectLobby());
    NetworkBecomes(NetworkState::WifiToCell);
    EXPECT_TRUE(Until([&] { return peer.Connections() == 2 && Ready(LOBBY); }));
    Taken();
    // Without any network no attempt is made first: ConnectionNetworkUnreachable is a refusal, and
    // its question is "Socket.Error".
    NetworkBecomes(NetworkState::UnConnectable);
    EXPECT_TRUE(Until([&] { return Windows() == "Socket.Error "; }));
    ASSERT_TRUE(answer);
    // Takes the way through StartAnew, which makes the third connection.
    answer(true);
    EXPECT_TRUE(Until([&] { return peer.Connections() == 3 && Ready(LOBBY); }));
    peer.SetRefusing(true);
    user.bKicked = true;   // so nothing reconnects anymore
    peer.Drop();
    EXPECT_TRUE(Until([&] { return Logged("The lobby kicked the player; not reconnecting"); }));
    // 40 frames of 0.1 s make 4 s, well beyond the pause of 1 s between attempts, so a planned
    // attempt would show as a fourth connection.
    for (int i = 0; i < 40; ++i) Frame(0.1f);
    EXPECT_EQ(peer.Connections(), 3);
}

TEST_F(ReconnectThreads, TheRetryPromptClosesOnceReconnected) {
    ASSERT_TRUE(ConnectLobby());
    peer.SetRefusing(true);
    peer.Drop();
    // Collects the windows of all frames, as the expected text may arrive in pieces.
    std::string windows;
    const auto shows = [&](const char* last) {
        return Until([&] {
            Frame(0.05f);
            return (windows += Windows()).ends_with(last);
        });
    };
    // The question for ConnectTimeout, the code that TryAgain sets when its attempts are used up.
    ASSERT_TRUE(shows("Socket.TimeOut ")) << windows;
    // IsAskingPlayer needs an open window; without this, the question would come again after every
    // failed attempt.
    Ports::CommonWindows::IsConfirmShown = [] { return true; };
    const int tries = peer.Connections();
    EXPECT_TRUE(Until([&] {
        Frame(0.05f);
        // More than two further connections show that each failure plans the next attempt, not
        // just the first.
        return peer.Connections() > tries + 2;
    })) << "it is looked for while the player is asked";
    EXPECT_THAT(Windows(), testing::Not(testing::HasSubstr("Socket.TimeOut"))) << "once is enough";
    peer.SetRefusing(false);
    EXPECT_TRUE(shows("noSocket.TimeOut ready2 ")) << windows;
    // The hook would outlast this test and change those after it.
    Ports::CommonWindows::IsConfirmShown = nullptr;
}

TEST_F(ReconnectThreads, ASilentLoginServerCountsAsUnreachable) {
    user.UserState.SetValue(UserState::Login);
    const TestListener onUnreachable = [] { Say("unreachable"); };
    GameEventManager::Instance().AddEventListener(LevelEventDefine::SERVER_CHECKIPPORT_FAILED, onUnreachable);
    // A silent server leads to a timeout, one that hangs up to a failure or a loss; both have to
    // end in the same event.
    for (const bool hangsUp : {false, true}) {
        peer.SetSilent(!hangsUp);
        peer.SetRefusing(hangsUp);
        Connect(RemoteType::LOGIN);
        std::string log;
        EXPECT_TRUE(Until([&] {
            Frame(0.05f);
            return (log += Taken()).ends_with("unreachable ");
        })) << log;
        // A server that hangs up can be faster than the panel.
        const std::string panel = hangsUp && !log.starts_with('+') ? "" : "+LoadingPanel -LoadingPanel ";
        EXPECT_EQ(log, panel + "unreachable ");
    }
    EXPECT_FALSE(answer) << "its screen asks";
    // The same for a server that is only asked for its state.
    const Ref<Remote> status = Remote::Create(RemoteType::SEVER_STATUS);
    // The test updates and disposes this connection itself. Its event comes from RaiseCheckFailed,
    // while that of the login comes from AfterRefusal.
    status->ConnectServer(make<ServerInfo>(ServerIPort("127.0.0.1", peer.Port()), false));
    EXPECT_TRUE(Until([&] {
        status->Update(0.001f);
        return Taken() == "unreachable ";
    }));
    status->Dispose();
}

// The next attempt is due before the lobby has sent its greeting.
TEST_F(ReconnectThreads, NoSecondAttemptStartsDuringAHandshake) {
    ASSERT_TRUE(ConnectLobby());
    TestReconnect::afterLoss = NextStep::KeepTrying;
    peer.Drop();
    ASSERT_TRUE(Until([&] { return !net.IsConnect(LOBBY, false); }));
    // Gives the manager time to handle the loss and to plan the next attempt, which is due after 1
    // s.
    for (int i = 0; i < 5; ++i) Frame(0.01f);
    peer.SetSilent(true);
    TestReconnect::afterLoss = NextStep::TryAgain;
    EXPECT_FALSE(TellLobby(GameMsg::QueryNameplateDetailRequest()));   // which starts to connect at once
    ASSERT_TRUE(Until([&] { return net.IsConnect(LOBBY, true); }));
    // 110 frames of 0.01 s make 1.1 s, so the planned attempt falls due while the silent server
    // leaves the handshake open.
    for (int i = 0; i < 110; ++i) Frame(0.01f);
    // A 2 would mean that Reconnect had counted the planned attempt although IsReconnecting was
    // set.
    EXPECT_EQ(net.GetRemote(LOBBY)->Reconnect()->ReconnectTimes, 1);
}
}   // namespace

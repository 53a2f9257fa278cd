/*
 * Checks that connections follow a record once IsPlay is true. The tests take the handler behind a
 * Remote, feed it messages or events as playback would, and compare what listeners noted with Say.
 * Lobby messages need a Frame before their effects are looked for, while battle packages and pings
 * are noted during the call itself.
 */
#include "base/test_listener.h"
#include "core/settings/events.h"
#include "net/ask_lobby.h"
#include "net/battle/events.h"
#include "net/battle/play_connections.h"
#include "net/net_test.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/messages/login.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"

namespace {
using namespace GameMsg;
namespace Fight = ECombatMsgProto;

struct PlayedThreads : Net {
    PlayedThreads() {
        Ports::RecordInfoManager::IsPlay = [] { return true; };
        Ports::RTSPlugins::Rts_OnSync = [](std::string_view package) {
            Say("map" + std::to_string(package.size()));
        };
        // onPing is declared further down but already exists here, since members are initialised
        // before the constructor's body runs.
        UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_Ping, onPing);
    }

    const TestListener<void(const PingArgs&)> onPing = [](const auto& ping) {
        Say("ping" + std::to_string(ping.deltaTime));
    };
};

TEST_F(PlayedThreads, TheRecordStandsInForTheServers) {
    Connect(RemoteType::LOGIN);
    ASSERT_TRUE(Ready(RemoteType::LOGIN)) << "nobody is asked";
    EXPECT_EQ(net.GetRemote(RemoteType::LOGIN)->Type(), RemoteType::PLAY_LOGIN);
    Frame();
    Frame();
    Frame();
    // The playback socket drops what is sent, yet the caller is told that it succeeded.
    EXPECT_TRUE(net.SendToServerLoginProtocol(QueuePositionRequest()));
    const auto login = std::dynamic_pointer_cast<PlayLobbySocketEventHandler>(
        net.GetRemote(RemoteType::LOGIN)->EventHandler());
    ASSERT_TRUE(login);
    login->SimulateProcessNetMsg(ELobbyMsgProto::PushEnQueueTurn, R"({"token": 7})");
    Frame();
    EXPECT_NE(Taken().find("turn7"), std::string::npos);
}

// Else lists whose responses don't say what they are about would stay empty.
TEST_F(PlayedThreads, ResponsesBelongToRequests) {
    using Request = HandlePhotoWallRequest;
    static constexpr Receiver receivers[] = {
        Receive<HandlePhotoWallResponse>().Call<[](HandlePhotoWallResponse&) {
            const auto request = AnsweredRequest<Request>();
            Say(request ? "of" + std::to_string(int(request->Type)) : "unasked");
        }>()};
    Receivers::Add(receivers);
    ASSERT_TRUE(ConnectLobby());
    Frame();
    Frame();
    Frame();
    const auto lobby = std::dynamic_pointer_cast<PlayLobbySocketEventHandler>(
        net.GetRemote(RemoteType::LOBBY)->EventHandler());
    ASSERT_TRUE(lobby);
    EXPECT_TRUE(AskLobby<&Request::Type>(PhotoWallAction::Add));
    AskLobbyInTurn<&Request::Type>(PhotoWallAction::Remove);
    // Drops what was noted so far, so that the comparison below sees the three answers alone.
    Taken();
    // Three answers meet two requests: they are matched in the order of asking, Add (1) and then
    // Remove (2), and the third finds no request.
    for (int i = 0; i < 3; ++i)
        lobby->SimulateProcessNetMsg(ELobbyMsgProto::HandlePhotoWall, R"({"code": 0})");
    Frame();
    EXPECT_EQ(Taken(), "of1 of2 unasked ");
}

TEST_F(PlayedThreads, ABattleIsConnectedWhenTheRecordSaysSo) {
    using enum SocketEventType;
    FakeTime time(1'790'000'000'000);
    net.ConnectServer("", 0, RemoteType::COMBAT);
    const Ref<Remote> remote = net.GetRemote(RemoteType::COMBAT);
    ASSERT_EQ(remote->Type(), RemoteType::PLAY_COMBAT);
    const auto battle = std::dynamic_pointer_cast<PlayCombatSocketEventHandler>(remote->EventHandler());
    battle->Play(UDPOnStartConnect, 0, {});
    EXPECT_FALSE(remote->IsConnect(true));
    battle->Play(UDPOnConnect, 0, {});
    EXPECT_TRUE(remote->IsConnect(true));
    battle->Play(UDPOnHandleRead, 0, CombatPackage::encode(Fight::_MSG_RTS_BEGIN, "abc"));
    // The map gets the whole package: 4 bytes in front and the 3 of the body make 7.
    EXPECT_EQ(Taken(), "map7 ");

    auto* const pings = dynamic_cast<PlayCombatHeartBeat*>(remote->HeartBeat());
    ASSERT_TRUE(pings);
    Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
    pings->PlayOnSend(1, 5000);
    pings->PlayOnHeart({.index = 1, .deltaTime = 60});
    pings->PlayOnSend(2, 7000);
    time.Pass(3000);
    // Ping 2 left at 7000 on the record's clock, which now reads 10000, so its wait of 3000
    // replaces the 60 of the answered ping.
    pings->OnUpdate(0.5f);
    EXPECT_EQ(Taken(), "ping60 ping3000 ") << "it waits for an answer";

    battle->Play(UDPOnDisConnect, 0, {});
    EXPECT_FALSE(remote->IsConnect(true));
}
}   // namespace

/*
 * Tests the login to a battle server with the real client and a small ENet server on the local
 * machine. The tests play the server by hand: they wait with Until for a package, check it with
 * Take and send the next message. The server only moves when Update runs, which Until does before
 * each look at its condition, so a test must wait there for anything that crosses the network.
 * Ears writes down the events for the interface, and the tests compare that text.
 */
#include "battle/scene/battle_reconnect_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "native/udp_host.h"
#include "net/battle/events.h"
#include "net/net_test.h"
#include "net/ping/ping_service.h"
#include "net/recovery/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_login.h"
#include <enet/enet.h>

namespace {
using namespace GameMsg;
constexpr auto COMBAT = RemoteType::COMBAT;

// Encodes with the id under which the client receives the message; Take compares with the id under
// which it sends.
template <class M> std::string Packed(const M& message) {
    return CombatPackage::encode(receivedId<M>, message.SerializeToBytes());
}

// A battle server for tests, driven frame by frame.
class BattleServer {
public:
    BattleServer() {
        enet_initialize();
        // Port 0 lets the system choose a free port, which getsockname then reports.
        ENetAddress address{.host = ENET_HOST_ANY, .port = 0};
        // Room for one client and one channel, without limits on bandwidth.
        host_.reset(enet_host_create(&address, 1, 1, 0, 0));
        sockaddr_in bound{};
        socklen_t size = sizeof bound;
        getsockname(host_->socket, reinterpret_cast<sockaddr*>(&bound), &size);
        port_ = ntohs(bound.sin_port);
    }

    int Port() const { return port_; }

    void Send(const std::string& package) {
        // Needs a connected client, which Update stores when the connection arrives.
        enet_peer_send(client_, 0,
                       enet_packet_create(package.data(), package.size(), ENET_PACKET_FLAG_RELIABLE));
    }

    // ENet raises no event on this side for an immediate disconnect, so the pointer is cleared
    // here. The host's only place is free again for the client's next attempt.
    void HangUp() { enet_peer_disconnect_now(std::exchange(client_, nullptr), 0); }

    void Update() {
        ENetEvent event;
        // A timeout of 0 handles what is waiting and returns at once, so the client gets its turn.
        while (enet_host_service(host_.get(), &event, 0) > 0) {
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                client_ = event.peer;
                ++connects;
            }
            if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            // Copied, because the packet is destroyed on the next line.
            received.emplace_back(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
            enet_packet_destroy(event.packet);
        }
    }

    // The client's oldest package, if it is such a message.
    template <class M> Ref<M> Take() {
        constexpr int id = sentId<M>;
        // A package has four bytes before its content, and the last two are the id with the low
        // byte first: 0x61A8 is stored as A8 61. With another id, the package stays in the list
        // and the result is empty.
        if (received.empty() || received[0].substr(2, 2) != std::string{char(id), char(id >> 8)}) return {};
        const Ref<M> message = make<M>();
        message->Deserialize(std::string_view(received[0]).substr(4));
        // Only after reading, as the message is read straight from this string.
        received.erase(received.begin());
        return message;
    }

    std::vector<std::string> received;
    int connects = 0;

private:
    HostOwner host_;
    ENetPeer* client_ = nullptr;
    int port_;
};

struct BattleLoginThreads : Net {
    BattleLoginThreads() {
        ReconnectClasses::Add<BattleReconnectManager>(COMBAT);
        UIEventManager& ui = UIEventManager::Instance();
        ui.AddEventListener(UILogicEventDefine::UILogicEvent_Ping, bind<&Ears::OnPing>(ears.get()));
        ui.AddEventListener(UILogicEventDefine::UILogicEvent_BattleUserToken,
                            bind<&Ears::OnToken>(ears.get()));
    }

    struct Ears : Object {
        void OnPing(const PingArgs& args) { Say("ping" + std::to_string(args.deltaTime)); }
        void OnToken(bool accepted) { Say(accepted ? "token" : "refused"); }
    };

    template <class Condition> bool Until(Condition condition) {
        return Net::Until([&] {
            server.Update();
            return condition();
        });
    }

    const Ref<Ears> ears = make<Ears>();
    BattleServer server;
};

TEST_F(BattleLoginThreads, LogsInAndMeasuresThePing) {
    UserInfoManager::Instance().RoleId = "role";
    UserInfoManager::Instance().BSToken = "secret-token";
    std::uint32_t iduser = 0;
    Ports::SummonerMgr::SetIduser = [&](std::uint32_t id) { iduser = id; };
    net.ConnectServer("127.0.0.1", server.Port(), COMBAT);
    ASSERT_TRUE(Until([&] { return !server.received.empty(); }));
    const auto token = server.Take<MsgUserToken>();
    ASSERT_TRUE(token);
    EXPECT_EQ(token->PsUser, "role");
    EXPECT_EQ(token->Token, "secret-token");
    // The token has to reach the server but must not appear in the log.
    EXPECT_FALSE(Logged("secret-token"));

    MsgUserToken verdict;
    verdict.Action = MsgUserToken::ACTION_OK;
    server.Send(Packed(verdict));
    MsgLoginGS step;
    step.Iduser = 77;
    // The login has two rounds: BEGIN is answered with STEP_1, and STEP_1 with DONE. Until the
    // second answer is out, TellBattle has to refuse other messages.
    for (const auto& [told, answered] : {std::pair{MsgLoginGS::ACTION_BEGIN, MsgLoginGS::ACTION_STEP_1},
                                         std::pair{MsgLoginGS::ACTION_STEP_1, MsgLoginGS::ACTION_DONE}}) {
        EXPECT_FALSE(TellBattle(MsgClientState())) << "too early";
        step.Action = told;
        server.Send(Packed(step));
        ASSERT_TRUE(Until([&] { return !server.received.empty(); }));
        const auto answer = server.Take<MsgLoginGS>();
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->Action, answered);
        EXPECT_EQ(answer->Iduser, 77u);
    }
    EXPECT_EQ(iduser, 77u);
    // Reading the text also empties it, which is why the later check expects the ping alone.
    EXPECT_EQ(Windows(), "token ");
    EXPECT_TRUE(TellBattle(MsgClientState()));
    ASSERT_TRUE(Until([&] { return !server.received.empty(); }));
    // A message without content is just its four leading bytes: the length 4 and the id.
    EXPECT_EQ(server.received.at(0), std::string("\x04\x00\xA8\x61", 4));
    server.received.clear();

    // With a clock that only moves on request, the ping is exactly 40.
    FakeTime time(1'790'000'000'000);
    Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
    ASSERT_TRUE(Until([&] { return !server.received.empty(); }));
    const auto ping = server.Take<MsgPing>();
    ASSERT_TRUE(ping);
    EXPECT_EQ(ping->Index, 1u);
    time.Pass(40);
    // While a ping is unanswered, its age counts if it exceeds the given minimum: 40 against 30.
    // After the answer, the minimum of 30 is left.
    EXPECT_EQ(PingMgr::Instance().GetMaxDelay(30), 40);
    server.Send(Packed(*ping));
    EXPECT_TRUE(Until([&] { return Windows() == "ping40 "; }));
    EXPECT_EQ(PingMgr::Instance().GetMaxDelay(30), 30);
}

TEST_F(BattleLoginThreads, ReconnectsAfterALostConnection) {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    net.ConnectServer("127.0.0.1", server.Port(), COMBAT);
    // The first package proves that the server knows its client, which HangUp needs.
    ASSERT_TRUE(Until([&] { return !server.received.empty(); }));
    server.HangUp();
    // The first token was never taken, so two packages mean that the client has logged in again by
    // itself.
    EXPECT_TRUE(Until([&] { return server.connects == 2 && server.received.size() == 2; }));

    MsgUserToken verdict;   // but the battle is over
    verdict.Action = MsgUserToken::ACTION_FAILED;
    server.Send(Packed(verdict));
    EXPECT_TRUE(
        Until([&] { return UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::BattleEnd; }));
}
}   // namespace

#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "net/battle/aux_heart_beat.h"
#include "net/battle/battle_login.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/events.h"
#include "net/messages/battle_actors.h"
#include "net/messages/battle_login.h"
#include "net/messages/battle_msg_proto.h"
#include "net/net_test.h"
#include "net/ping/events.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include <enet/enet.h>

namespace {
using namespace GameMsg;
using Fight = ECombatMsgProto;
using Game = EGameMsgProto;
constexpr auto COMBAT = RemoteType::COMBAT, WATCH = RemoteType::WATCH;

std::string Packed(int id, const Message& message) {
    return CombatPackage::encode(id, message.SerializeToBytes());
}

// A battle server for tests, driven frame by frame.
class BattleServer {
public:
    BattleServer() {
        enet_initialize();
        ENetAddress address{.host = ENET_HOST_ANY, .port = 0};
        host_ = enet_host_create(&address, 1, 1, 0, 0);
        sockaddr_in bound{};
        socklen_t size = sizeof bound;
        getsockname(host_->socket, reinterpret_cast<sockaddr*>(&bound), &size);
        port_ = ntohs(bound.sin_port);
    }
    ~BattleServer() { enet_host_destroy(host_); }
    int Port() const { return port_; }
    void Send(const std::string& package) {
        enet_peer_send(client_, 0,
                       enet_packet_create(package.data(), package.size(), ENET_PACKET_FLAG_RELIABLE));
    }
    void HangUp() { enet_peer_disconnect_now(std::exchange(client_, nullptr), 0); }
    void Update() {
        ENetEvent event;
        while (enet_host_service(host_, &event, 0) > 0) {
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                client_ = event.peer;
                ++connects;
            }
            if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            received.emplace_back(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
            enet_packet_destroy(event.packet);
        }
    }
    // The client's oldest package, if it has this id.
    template <class M> Ref<M> Take(int id) {
        if (received.empty() || received[0].substr(2, 2) != std::string{char(id), char(id >> 8)}) return {};
        const Ref<M> message = make<M>();
        message->Deserialize(std::string_view(received[0]).substr(4));
        received.erase(received.begin());
        return message;
    }
    std::vector<std::string> received;
    int connects = 0;

private:
    ENetHost* host_;
    ENetPeer* client_ = nullptr;
    int port_;
};

struct Ears : Object {
    void OnRegister(const RTSEventArgs& args) { map = args; }
    void OnPing(const PingArgs& args) { Say("ping" + std::to_string(args.deltaTime)); }
    void OnToken(bool accepted) { Say(accepted ? "token" : "refused"); }
    void OnResult(const NetDetectArgs& args) { result = args; }
    static void Say(const std::string& word) { App::Say(word); }
    RTSEventArgs map;
    NetDetectArgs result;
};

class BattleThreads : public Net {
protected:
    BattleThreads() {
        static constexpr Receiver receivers[] = {
            Receive<MsgMonster>().AtFrame<&MsgMonster::FramNum>().Call<OnMonster>(),
            Receive<MsgHero>().Call<OnHero>(),
        };
        Receivers::Add(receivers);
        GameEventManager::Instance().AddEventListener(LevelEventDefine::RTS_MODULE_REGISTER_ONFRAME,
                                                      bind<&Ears::OnRegister>(ears.get()));
        UIEventManager& ui = UIEventManager::Instance();
        ui.AddEventListener(UILogicEventDefine::UILogicEvent_Ping, bind<&Ears::OnPing>(ears.get()));
        ui.AddEventListener(UILogicEventDefine::UILogicEvent_BattleUserToken,
                            bind<&Ears::OnToken>(ears.get()));
        ui.AddEventListener(NetDetectEventDefine::NetDetect_Result, bind<&Ears::OnResult>(ears.get()));
        Ports::RTSPlugins::Init = [] { return true; };
        Ports::RTSPlugins::Rts_OnSync = [](std::string_view package) {
            Say("map" + std::to_string(package.size()));
        };
    }
    void TearDown() override {
        ears->map = {};
        Net::TearDown();
    }
    static void OnMonster(const MsgMonster& monster) { Say("frame" + std::to_string(monster.FramNum)); }
    static void OnHero(const MsgHero&) { Say("hero"); }
    static std::string MonsterAt(int frame) {
        MsgMonster monster;
        monster.Name = "m";
        monster.FramNum = decltype(monster.FramNum)(frame);
        return Packed(Fight::_MSG_MONSTER, monster);
    }
    template <class Condition> bool Until(BattleServer& server, Condition condition) {
        return Net::Until([&] {
            server.Update();
            return condition();
        });
    }
    const Ref<Ears> ears = make<Ears>();
};

TEST_F(BattleThreads, LogsInAndMeasuresThePing) {
    BattleServer server;
    UserInfoManager::Instance().RoleId = "role";
    UserInfoManager::Instance().BSToken = "secret-token";
    std::uint32_t iduser = 0;
    Ports::SummonerMgr::SetIduser = [&](std::uint32_t id) { iduser = id; };
    net.ConnectServer("127.0.0.1", server.Port(), COMBAT);
    ASSERT_TRUE(Until(server, [&] { return !server.received.empty(); }));
    const auto token = server.Take<MsgUserToken>(Game::_MSG_USERTOKEN);
    ASSERT_TRUE(token);
    EXPECT_EQ(token->PsUser, "role");
    EXPECT_EQ(token->Token, "secret-token");
    EXPECT_FALSE(Logged("secret-token"));

    MsgUserToken verdict;
    verdict.Action = MsgUserToken::ACTION_OK;
    server.Send(Packed(Game::_MSG_USERTOKEN, verdict));
    MsgLoginGS step;
    step.Iduser = 77;
    for (const auto& [told, answered] : {std::pair{MsgLoginGS::ACTION_BEGIN, MsgLoginGS::ACTION_STEP_1},
                                         std::pair{MsgLoginGS::ACTION_STEP_1, MsgLoginGS::ACTION_DONE}}) {
        EXPECT_FALSE(net.SendToServerCombatProtocol(Game::_MSG_CLIENT_STATE, MsgClientState()))
            << "too early";
        step.Action = told;
        server.Send(Packed(Game::_MSG_LOGIN_GS, step));
        ASSERT_TRUE(Until(server, [&] { return !server.received.empty(); }));
        const auto answer = server.Take<MsgLoginGS>(Game::_MSG_LOGIN_GS);
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->Action, answered);
        EXPECT_EQ(answer->Iduser, 77u);
    }
    EXPECT_EQ(iduser, 77u);
    EXPECT_EQ(Windows(), "token ");
    EXPECT_TRUE(net.SendToServerCombatProtocol(Game::_MSG_CLIENT_STATE, MsgClientState()));
    ASSERT_TRUE(Until(server, [&] { return !server.received.empty(); }));
    EXPECT_EQ(server.received.at(0), std::string("\x04\x00\xA8\x61", 4));
    server.received.clear();

    FakeTime time(1'790'000'000'000);
    Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
    ASSERT_TRUE(Until(server, [&] { return !server.received.empty(); }));
    const auto ping = server.Take<MsgPing>(Fight::_MSG_PING);
    ASSERT_TRUE(ping);
    EXPECT_EQ(ping->Index, 1u);
    time.Pass(40);
    EXPECT_EQ(PingMgr::Instance().GetMaxDelay(30), 40);
    server.Send(Packed(Fight::_MSG_PING, *ping));
    EXPECT_TRUE(Until(server, [&] { return Windows() == "ping40 "; }));
    EXPECT_EQ(PingMgr::Instance().GetMaxDelay(30), 30);
}

TEST_F(BattleThreads, ReconnectsAfterALostConnection) {
    BattleServer server;
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    net.ConnectServer("127.0.0.1", server.Port(), COMBAT);
    ASSERT_TRUE(Until(server, [&] { return !server.received.empty(); }));
    server.HangUp();
    EXPECT_TRUE(Until(server, [&] { return server.connects == 2 && server.received.size() == 2; }));

    MsgUserToken verdict;   // but the battle is over
    verdict.Action = MsgUserToken::ACTION_FAILED;
    server.Send(Packed(Game::_MSG_USERTOKEN, verdict));
    EXPECT_TRUE(Until(server, [&] {
        return UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::BattleEnd;
    }));
}

TEST_F(BattleThreads, MessagesWaitForTheirFrame) {
    net.ConnectServer("127.0.0.1", 1, COMBAT);
    const Ref<Remote> remote = net.GetRemote(COMBAT);
    remote->OnEnable();
    const auto bring = [&](std::initializer_list<int> frames) {
        for (const int frame : frames) remote->EventHandler()->OnRead(MonsterAt(frame));
        remote->Update(0);
        return Taken();
    };
    ears->map.onFrameDelegate(100);
    EXPECT_EQ(bring({0, 99, 100, 105, 101}), "frame0 frame99 ");
    ears->map.onFrameDelegate(101);
    EXPECT_EQ(Taken(), "frame100 ");
    ears->map.onFrameDelegate(105);
    EXPECT_EQ(Taken(), "") << "they keep their order";
    ears->map.onFrameDelegate(106);
    EXPECT_EQ(Taken(), "frame105 frame101 ");
    remote->EventHandler()->OnDatagram(CombatPackage::encode(Fight::_MSG_HERO, ""));
    remote->Update(0);
    EXPECT_EQ(Taken(), "hero ") << "all of it is as usual";
    net.DisposeRemote(COMBAT);
    EXPECT_EQ(ears->map.registerType, RTSEventArgs::Remove);
}

TEST_F(BattleThreads, WatchedBattlesFollowTheirTimeline) {
    int shown = 0;
    Ports::Timeline::Frame = [&] { return std::optional(shown); };
    net.ConnectServer("127.0.0.1", 1, WATCH);
    const Ref<Remote> remote = net.GetRemote(WATCH);
    const std::string block = MonsterAt(50) + CombatPackage::encode(Fight::_MSG_RTS_BEGIN, "abc") +
                              MonsterAt(20) + CombatPackage::encode(Fight::_MSG_HERO, "") + "\x01";
    for (const char byte : block) remote->EventHandler()->OnRead({&byte, 1});
    remote->EventHandler()->OnRead(std::string_view("\0\0\0", 3));   // the rest of an empty package
    for (int i = 0; i < 3000; ++i) remote->EventHandler()->OnRead(MonsterAt(60));   // more than a queue holds
    ears->map.onFrameDelegate(1000);
    remote->Update(0);
    EXPECT_EQ(Taken(), "map7 ");
    shown = 20;
    remote->Update(0);
    EXPECT_EQ(Taken(), "frame20 ");
    shown = 60;
    remote->Update(0);
    EXPECT_EQ(Taken().size(), std::string("frame50 ").size() * 3001);
}

// Echoes every datagram except the first few.
class Echo {
public:
    explicit Echo(int lost) : socket_(::socket(AF_INET, SOCK_DGRAM, 0)), lost_(lost) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        if (::bind(socket_, reinterpret_cast<sockaddr*>(&address), size) ||
            ::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size))
            throw std::runtime_error("no port for the echo");
        port_ = ntohs(address.sin_port);
    }
    ~Echo() { ::close(socket_); }
    int Port() const { return port_; }
    void Update() {
        char bytes[2000];
        sockaddr_in from{};
        for (socklen_t size = sizeof from;;) {
            const auto count = ::recvfrom(socket_, bytes, sizeof bytes, MSG_DONTWAIT,
                                          reinterpret_cast<sockaddr*>(&from), &size);
            if (count < 0) return;
            if (lost_-- <= 0)
                ::sendto(socket_, bytes, std::size_t(count), 0, reinterpret_cast<sockaddr*>(&from), size);
        }
    }

private:
    const int socket_;
    int port_, lost_;
};

TEST_F(BattleThreads, TheNetworkTestRatesTheConnection) {
    for (const int lost : {0, 7, 101}) {
        Echo echo(lost);
        net.ConnectServer("127.0.0.1", echo.Port(), RemoteType::NETTEST);
        ears->result = {};
        Raise(NetDetectEventDefine::NetDetectPingStart);
        for (int i = 0; i < 1000 && ears->result.action == NetDetectArgs::NoAction; ++i) {
            echo.Update();
            Frame(0.03f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        const NetDetectArgs& result = ears->result;
        EXPECT_EQ(result.type, NetDetectArgs::Game);
        EXPECT_EQ(result.action, lost > 100 ? NetDetectArgs::Error : NetDetectArgs::DetectDone);
        EXPECT_EQ(result.suggestPingLevel, lost > 100 ? 0 : 1);
        EXPECT_EQ(result.suggestPacketLevel, lost > 100 ? 0 : lost == 0 ? 1 : 3) << result.packetLose;
        net.DisposeRemote(RemoteType::NETTEST);
    }
}
}   // namespace

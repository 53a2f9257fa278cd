/*
 * Tests how battle messages are held until their frame, in played and in watched battles, and how
 * the network test rates a connection. Packages are handed to the event handlers as if they had
 * been received, while the network test talks to a real socket on this machine. Receivers and
 * ports write what reaches them into a log with Say, which the tests compare through Taken.
 */
#include "base/descriptor.h"
#include "base/test_listener.h"
#include "core/events/ui_event_manager.h"
#include "net/battle/aux_heart_beat.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/events.h"
#include "net/net_test.h"
#include "net/ping/events.h"
#include "net/ports.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_msg_proto.h"

namespace {
using namespace GameMsg;
namespace Fight = ECombatMsgProto;
constexpr auto COMBAT = RemoteType::COMBAT, WATCH = RemoteType::WATCH;

// Stands in for the battle map and for the listener to the test result: the events leave their
// arguments in `map` and `result`. A test moves the map on by calling map.onFrameDelegate.
class BattleThreads : public Net {
protected:
    BattleThreads() {
        static constexpr Receiver receivers[] = {
            Receive<MsgMonster>().AtFrame<&MsgMonster::FramNum>().Call<OnMonster>(),
            Receive<MsgHero>().Call<OnHero>(),
        };
        Receivers::Add(receivers);
        GameEventManager::Instance().AddEventListener(LevelEventDefine::RTS_MODULE_REGISTER_ONFRAME,
                                                      onRegister);
        UIEventManager::Instance().AddEventListener(NetDetectEventDefine::NetDetect_Result, onResult);
        // As this succeeds, the handler registers its frame callback in its constructor and
        // needn't wait for RTS_Init.
        Ports::RTSPlugins::Init = [] { return true; };
        Ports::RTSPlugins::Rts_OnSync = [](std::string_view package) {
            Say("map" + std::to_string(package.size()));
        };
    }

    // The stored callback is bound to a message handler, so it is dropped before the base tears
    // down the rest.
    void TearDown() override {
        map = {};
        Net::TearDown();
    }

    static void OnMonster(const MsgMonster& monster) { Say("frame" + std::to_string(monster.FramNum)); }
    static void OnHero(const MsgHero&) { Say("hero"); }

    static std::string MonsterAt(int frame) {
        MsgMonster monster;
        monster.Name = "m";
        monster.FramNum = decltype(monster.FramNum)(frame);
        return CombatPackage::encode(receivedId<MsgMonster>, monster.SerializeToBytes());
    }

    RTSEventArgs map;
    NetDetectArgs result;
    const TestListener<void(const RTSEventArgs&)> onRegister = [this](const auto& args) { map = args; };
    const TestListener<void(const NetDetectArgs&)> onResult = [this](const auto& args) { result = args; };
};

TEST_F(BattleThreads, MessagesWaitForTheirFrame) {
    net.ConnectServer("127.0.0.1", 1, COMBAT);
    const Ref<Remote> remote = net.GetRemote(COMBAT);
    remote->OnEnable();
    // Delivers one monster message per frame number, then lets the remote process what was queued.
    const auto bring = [&](std::initializer_list<int> frames) {
        for (const int frame : frames) remote->EventHandler()->OnRead(MonsterAt(frame));
        remote->Update(0);
        return Taken();
    };
    map.onFrameDelegate(100);
    // Frame 0 means no frame, and 99 is already passed. Frame 100 is only reached, so it waits,
    // and so do 105 and 101.
    EXPECT_EQ(bring({0, 99, 100, 105, 101}), "frame0 frame99 ");
    map.onFrameDelegate(101);
    EXPECT_EQ(Taken(), "frame100 ");
    map.onFrameDelegate(105);
    // 101 is due by now, but it stands behind 105, which isn't: only the front of the queue is
    // looked at.
    EXPECT_EQ(Taken(), "") << "they keep their order";
    map.onFrameDelegate(106);
    EXPECT_EQ(Taken(), "frame105 frame101 ");
    // This package has no body, which is valid in a datagram. It names no frame either, so it is
    // processed at once.
    remote->EventHandler()->OnDatagram(CombatPackage::encode(Fight::_MSG_HERO, ""));
    remote->Update(0);
    EXPECT_EQ(Taken(), "hero ") << "all of it is as usual";
    net.DisposeRemote(COMBAT);
    EXPECT_EQ(map.registerType, RTSEventArgs::Remove);
}

TEST_F(BattleThreads, WatchedBattlesFollowTheirTimeline) {
    int shown = 0;
    Ports::Timeline::Frame = [&] { return std::optional(shown); };
    net.ConnectServer("127.0.0.1", 1, WATCH);
    const Ref<Remote> remote = net.GetRemote(WATCH);
    // The hero package has no body, so OnRead skips it and no "hero" is expected below. The final
    // byte begins one more package.
    const std::string block = MonsterAt(50) + CombatPackage::encode(Fight::_MSG_RTS_BEGIN, "abc") +
                              MonsterAt(20) + CombatPackage::encode(Fight::_MSG_HERO, "") + "\x01";
    // Bytes come singly to show that packages are put together across reads.
    for (const char byte : block) remote->EventHandler()->OnRead({&byte, 1});
    remote->EventHandler()->OnRead(std::string_view("\0\0\0", 3));   // the rest of an empty package
    for (int i = 0; i < 3000; ++i) remote->EventHandler()->OnRead(MonsterAt(60));   // more than a queue holds
    // The map is far ahead of all messages, so from here on only the timeline holds them back.
    map.onFrameDelegate(1000);
    remote->Update(0);
    // Map packages don't wait for the timeline. The map gets the whole package: 3 bytes of body
    // and 4 of header.
    EXPECT_EQ(Taken(), "map7 ");
    shown = 20;
    remote->Update(0);
    EXPECT_EQ(Taken(), "frame20 ");
    shown = 60;
    remote->Update(0);
    // One message of frame 50 and 3000 of frame 60, whose log entries are equally long.
    EXPECT_EQ(Taken().size(), std::string("frame50 ").size() * 3001);
}

// Echoes every datagram except the first few.
class Echo {
public:
    explicit Echo(int lost) : socket_(::socket(AF_INET, SOCK_DGRAM, 0)), lost_(lost) {
        // Port 0 lets the system pick a free port, which getsockname then tells.
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        if (::bind(socket_.Get(), reinterpret_cast<sockaddr*>(&address), size) ||
            ::getsockname(socket_.Get(), reinterpret_cast<sockaddr*>(&address), &size))
            throw std::runtime_error("no port for the echo");
        port_ = ntohs(address.sin_port);
    }

    int Port() const { return port_; }

    // Waits for the next datagram. Returns whether it has echoed it.
    bool Update() {
        pollfd arrival{.fd = socket_.Get(), .events = POLLIN, .revents = 0};
        // The time limit makes a test fail instead of hanging when no ping comes.
        if (::poll(&arrival, 1, 10'000) != 1) throw std::runtime_error("nothing to echo");
        char bytes[2000];
        sockaddr_in from{};
        socklen_t size = sizeof from;
        const auto count =
            ::recvfrom(socket_.Get(), bytes, sizeof bytes, 0, reinterpret_cast<sockaddr*>(&from), &size);
        // With lost_ = 2, the first two datagrams see 2 and 1 and are swallowed; the third sees 0
        // and is echoed, as are all later ones.
        return count >= 0 && lost_-- <= 0 &&
               ::sendto(socket_.Get(), bytes, count, 0, reinterpret_cast<sockaddr*>(&from), size) > 0;
    }

private:
    const Descriptor socket_;
    int port_, lost_;
};

TEST_F(BattleThreads, TheNetworkTestRatesTheConnection) {
    FakeTime time;
    for (const int lost : {0, 7, 101}) {
        Echo echo(lost);
        net.ConnectServer("127.0.0.1", echo.Port(), RemoteType::NETTEST);
        // Without this, the result of the previous round would end the loop below before it began.
        result = {};
        Raise(NetDetectEventDefine::NetDetectPingStart);   // which sends the first ping
        while (result.action == NetDetectArgs::NoAction) {
            if (echo.Update()) {
                const auto received = net.GetRemote(RemoteType::NETTEST)->EventHandler();
                // Waits until the echo is in the queue, so that the next frame processes it. It
                // gives up after some ten seconds.
                for (int i = 0; i < 10'000 && !received->Count(); ++i)
                    std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            // Slightly more than the interval of 0.05 seconds, so each frame sends one ping.
            Frame(0.06f);   // the next ping
        }
        EXPECT_EQ(result.type, NetDetectArgs::Game);
        EXPECT_EQ(result.action, lost > 100 ? NetDetectArgs::Error : NetDetectArgs::DetectDone);
        EXPECT_EQ(result.suggestPingLevel, lost > 100 ? 0 : 1);
        EXPECT_EQ(result.suggestPacketLevel, lost > 100 ? 0 : lost == 0 ? 1 : 3) << result.packetLose;
        net.DisposeRemote(RemoteType::NETTEST);
    }
}
}   // namespace

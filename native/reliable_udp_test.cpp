/*
 * Runs clients against an echo server in the same process, over loopback sockets, and disturbs the
 * clock, the resending, the datagram size or the addresses. One test drives ENet directly, to
 * reach the peer's internal timers; the others connect a ReliableUdp, partly through a LossyLine,
 * and wait for its status before they go on. Its events run on the client's thread, so the tests
 * keep their results in atomics and poll them with a time limit.
 */
#include "native/lossy_line.h"
#include "native/reliable_udp.h"
#include "native/udp_host.h"
#include <atomic>
#include <chrono>
#include <enet/enet.h>
#include <gtest/gtest.h>
#include <thread>

namespace {
// A server that sends back everything it receives, as long as it listens.
struct Echo {
    explicit Echo(const char* address) : host(address, 0, 5) {}
    UdpHost host;
    std::atomic<bool> ending = false;
    // Must stay the last member: the thread starts while the Echo is being constructed, and uses
    // host and ending at once.
    std::thread thread{[this] {
        while (!ending) {
            ENetEvent event;
            // The received packet itself is sent back, so it keeps its flags, and the library
            // frees it after sending.
            if (ServeUdp(host.Get(), event, 5) > 0 && event.type == ENET_EVENT_TYPE_RECEIVE)
                enet_peer_send(event.peer, 0, event.packet);
        }
    }};

    // Has to be called once before the Echo is destroyed, as destroying a thread that isn't joined
    // ends the program.
    void End() {
        ending = true;
        thread.join();
    }
};

// Waits about 3 seconds at most, 300 times 10 ms, plus the time that the condition takes. A
// condition that comes true is called once more for the result, so it must stay true when
// repeated.
bool Until(const std::function<bool()>& condition) {
    for (int i = 0; i < 300 && !condition(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return condition();
}

TEST(ReliableUdpThreads, ClockChangesDontStallTheConnection) {
    Echo echo("127.0.0.1");
    // Declared before the client, so that they outlive its thread, which the client's destructor
    // joins.
    std::atomic<int> received = 0, lost = 0;
    ReliableUdp client;
    ASSERT_TRUE(client.Connect("127.0.0.1", echo.host.Port(),
                               {.onConnect = [] {},
                                .onConnectFail = [&] { ++lost; },
                                .onDisconnect = [&] { ++lost; },
                                .onRead = [&](std::string_view) { ++received; }}));
    ASSERT_TRUE(Until([&] { return client.Status() == RakNetStatus::Connected; }));
    constexpr int hour = 3'600'000;
    int sent = 0;
    for (const int shiftMs : {-3 * hour, 5 * hour, -hour, -30 * hour})
        for (int i = 0; i < 10; ++i) {
            client.Send("order", PacketReliability::RELIABLE);
            // The shift comes while the package may still be on its way. ENet's clock belongs to
            // the process, so client and server jump together. A negative shift works because
            // unsigned addition wraps around.
            ++sent;
            // As if the time of day were changed.
            if (i == 5) enet_time_set(enet_time_get() + enet_uint32(shiftMs));
            ASSERT_TRUE(Until([&] { return received == sent; })) << shiftMs << " " << i << ", lost: " << lost;
        }
    EXPECT_EQ(lost, 0);
    echo.End();
    client.Send("order", PacketReliability::RELIABLE);
    enet_time_set(enet_time_get() - hour);
    const auto before = std::chrono::steady_clock::now();
    // Nobody serves the echo any more, so the last package stays unanswered. Disconnect must still
    // return soon: Run checks ending in each round and doesn't wait for the server's agreement.
    // The time is taken from steady_clock, which enet_time_set doesn't touch.
    client.Disconnect();
    EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(2));
}

// Even if the line seems to be so slow that the library itself would wait for ten seconds.
TEST(ReliableUdpThreads, ALostPackageIsSoonSentAgain) {
    Echo echo("127.0.0.1");
    const HostOwner host(enet_host_create(nullptr, 1, 1, 0, 0));
    ENetAddress server{.host = ENET_HOST_TO_NET_32(INADDR_LOOPBACK), .port = enet_uint16(echo.host.Port())};
    ENetPeer* const peer = enet_host_connect(host.get(), &server, 1, 0);
    ENetEvent event{};
    const auto receives = [&](ENetEventType type) {
        return Until([&] {
            // Once the event has come, it is kept and not served again, because Until repeats the
            // condition. isAnswered clears it for the next wait.
            if (event.type != type) ServeUdp(host.get(), event, 5);
            return event.type == type;
        });
    };
    ASSERT_TRUE(receives(ENET_EVENT_TYPE_CONNECT));
    constexpr enet_uint16 nowhere = 9;
    const auto sendTo = [&](enet_uint16 port) {
        enet_peer_send(peer, 0, enet_packet_create("order", 5, ENET_PACKET_FLAG_RELIABLE));
        // Only what is sent in this one call goes to the given port. With nowhere, the package is
        // lost, but sending it again reaches the server.
        peer->address.port = port;
        ServeUdp(host.get(), event, 0);
        peer->address.port = server.port;
    };
    const auto isAnswered = [&] {
        const bool isReceived = receives(ENET_EVENT_TYPE_RECEIVE);
        if (isReceived) enet_packet_destroy(event.packet);
        event = {};
        return isReceived;
    };
    for (const enet_uint16 port : {server.port, nowhere}) {
        sendTo(port);
        EXPECT_TRUE(isAnswered());
        // Makes the library's own timeout at least 10 s for the next package, which is the lost
        // one. The wait ends after about 4.5 s, 300 times 10 + 5 ms, so only an earlier resend can
        // pass.
        peer->roundTripTime = 10'000;
    }

    // As after a break of the line, when the library would wait even longer.
    peer->roundTripTime = peer->roundTripTimeVariance = 10;
    sendTo(nowhere);
    ASSERT_FALSE(enet_list_empty(&peer->sentReliableCommands));
    // The list's node is the first member of the command, which makes this cast possible. The lost
    // package is the first one that still waits for its acknowledgement.
    auto& lost = *reinterpret_cast<ENetOutgoingCommand*>(enet_list_begin(&peer->sentReliableCommands));
    lost.sendAttempts = 5;
    lost.roundTripTimeout = 60'000;
    sendTo(server.port);
    // Two answers are due. Reliable packages of a channel are delivered in order, so the server
    // holds the second one back until the lost one has been sent again.
    EXPECT_TRUE(isAnswered());
    EXPECT_TRUE(isAnswered());
    echo.End();
}

// Through a VPN that carries 1280 bytes at once, 28 of them for the addresses, and drops everything larger.
TEST(ReliableUdpThreads, LargePackagesArriveThroughNarrowLines) {
    Echo echo("127.0.0.1");
    const LossyLine line(echo.host.Port(),
                         {.lostPercent = 0, .doubledPercent = 0, .delayMs = 0, .maxBytes = 1252});
    std::atomic<std::size_t> received = 0;
    ReliableUdp client;
    ASSERT_TRUE(client.Connect("127.0.0.1", line.Port(),
                               {.onConnect = [] {},
                                .onConnectFail = [] {},
                                .onDisconnect = [] {},
                                .onRead = [&](std::string_view package) { received += package.size(); }}));
    // Send drops packages before the connection stands, so this wait has to come first.
    EXPECT_TRUE(Until([&] { return client.Status() == RakNetStatus::Connected; }));
    // Each size exceeds 1252 bytes, so none would fit through the line whole. At most 1200 bytes
    // per datagram, 5000 need at least five fragments. The echo has to come back through the line
    // too; 1300 + 1400 + 5000 make 7700.
    for (const int size : {1300, 1400, 5000})
        client.Send(std::string(size, '.'), PacketReliability::RELIABLE);
    EXPECT_TRUE(Until([&] { return received == 7700u; })) << received;
    echo.End();
}

// As on a machine with cable and WLAN: the client calls 127.0.0.2, the server answers from 127.0.0.1.
TEST(ReliableUdpThreads, AServerMayAnswerFromAnotherOfItsAddresses) {
    Echo echo("0.0.0.0");
    std::atomic<bool> isAnswered = false;
    ReliableUdp client;
    ASSERT_TRUE(client.Connect("127.0.0.2", echo.host.Port(),
                               {.onConnect = [] {},
                                .onConnectFail = [] {},
                                .onDisconnect = [] {},
                                .onRead = [&](std::string_view) { isAnswered = true; }}));
    EXPECT_TRUE(Until([&] { return client.Status() == RakNetStatus::Connected; }));
    // A connection alone doesn't prove enough: later datagrams must also be matched with the
    // address that RecognizeServer remembered while connecting.
    client.Send("order", PacketReliability::RELIABLE);
    EXPECT_TRUE(Until([&] { return isAnswered.load(); }));
    echo.End();
}

// A router gives the client another port, or the player changes from WLAN to cable.
TEST(ReliableUdpThreads, AChangedAddressEndsTheConnectionSoon) {
    Echo echo("127.0.0.1");
    LossyLine line(echo.host.Port(), {0, 0, 0});
    std::atomic<bool> isLost = false;
    ReliableUdp client;
    ASSERT_TRUE(client.Connect("127.0.0.1", line.Port(),
                               {.onConnect = [] {},
                                .onConnectFail = [] {},
                                .onDisconnect = [&] { isLost = true; },
                                .onRead = [](std::string_view) {}}));
    ASSERT_TRUE(Until([&] { return client.Status() == RakNetStatus::Connected; }));
    line.Move();
    // The time limit of about 3 s is far below LostTimeout, so this passes only if the client
    // notices the change itself instead of waiting for 10 s of silence.
    EXPECT_TRUE(Until([&] { return isLost.load(); }));
    echo.End();
}
}   // namespace

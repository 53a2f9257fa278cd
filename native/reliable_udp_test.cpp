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
    std::thread thread{[this] {
        while (!ending) {
            ENetEvent event;
            if (ServeUdp(host.Get(), event, 5) > 0 && event.type == ENET_EVENT_TYPE_RECEIVE)
                enet_peer_send(event.peer, 0, event.packet);
        }
    }};

    void End() {
        ending = true;
        thread.join();
    }
};

bool Until(const std::function<bool()>& condition) {
    for (int i = 0; i < 300 && !condition(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return condition();
}

TEST(ReliableUdpThreads, ClockChangesDontStallTheConnection) {
    Echo echo("127.0.0.1");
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
    client.Disconnect();
    EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(2));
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
    client.Send("order", PacketReliability::RELIABLE);
    EXPECT_TRUE(Until([&] { return isAnswered.load(); }));
    echo.End();
}
}   // namespace

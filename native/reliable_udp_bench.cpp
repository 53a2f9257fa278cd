/*
 * Sends a steady stream from a plain ENet server through a lossy line to a ReliableUdp client, and
 * reports how long it takes to arrive. The benchmark's thread serves the host and sends what is
 * due, while the client's own thread counts the arrivals in an atomic. Sending starts once the
 * server has seen the client connect.
 */
#include "native/lossy_line.h"
#include "native/reliable_udp.h"
#include "native/udp_host.h"
#include <benchmark/benchmark.h>
#include <enet/enet.h>

// Measures whether many small packages a second arrive in order, while 5 % of all datagrams get lost and each
// way takes 50 ms. This runs in real time; `late` is by how many milliseconds the last packages were late.
static void Packages(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    constexpr int seconds = 4, size = 60;
    const int rate = int(state.range(0));
    enet_initialize();
    for (auto _ : state) {
        // Port 0 lets the system choose one, which is read back below for the line.
        ENetAddress address{.host = ENET_HOST_ANY, .port = 0};
        const HostOwner host(enet_host_create(&address, 1, 1, 0, 0));
        host->maximumWaitingData = ReliableUdp::MaxWaiting;
        enet_socket_get_address(host->socket, &address);
        LossyLine line(address.port, {});
        std::atomic<int> arrived = 0;
        ReliableUdp client;
        client.Connect("127.0.0.1", line.Port(), {[] {}, [] {}, [] {}, [&](std::string_view) { ++arrived; }});
        ENetPeer* peer = nullptr;
        Clock::time_point begin;
        int sent = 0;
        const auto end = [&] { return begin + std::chrono::seconds(seconds * 3); };
        // begin is set together with peer, so the deadline is not computed before. It lies 12
        // seconds later, three times the sending time.
        while (!peer || (arrived < rate * seconds && Clock::now() < end())) {
            ENetEvent event;
            while (ServeUdp(host.get(), event, 1) > 0)
                if (event.type == ENET_EVENT_TYPE_CONNECT) {
                    peer = event.peer;
                    begin = Clock::now();
                }
            if (!peer) continue;
            peer->windowSize = ReliableUdp::Window;
            const double passed = std::chrono::duration<double>(Clock::now() - begin).count();
            // Catches up with the clock: at 10'000 a second, 2'500 are due after 0.25 s, and the
            // total stops at 40'000.
            for (const int due = std::min(int(passed * rate), rate * seconds); sent < due; ++sent)
                enet_peer_send(
                    peer, 0,
                    enet_packet_create(std::string(size, 'x').data(), size, ENET_PACKET_FLAG_RELIABLE));
        }
        const double passed = std::chrono::duration<double>(Clock::now() - begin).count();
        // The last package is due after 4 s, so an end after 4.2 s counts as 200. The way to the
        // client is included.
        state.counters["late"] = (passed - seconds) * 1000;
        state.counters["arrived"] = double(arrived);
        client.Disconnect();
    }
}

BENCHMARK(Packages)->Arg(10'000)->Iterations(1)->Unit(benchmark::kMillisecond);

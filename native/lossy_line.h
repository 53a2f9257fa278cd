/*
 * Relays UDP datagrams between a test client and a server on the same machine, and spoils the
 * traffic on the way. The constructor opens the client's side on a loopback port, connects the
 * other side to the server and starts a thread. From then on that thread alone uses the sockets
 * and the queue: it receives, rolls the dice, queues copies with a due time and sends them once it
 * has come. Other threads reach it only through atomic flags.
 */
#pragma once
#include "base/descriptor.h"
#include <arpa/inet.h>
#include <array>
#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <poll.h>
#include <random>
#include <thread>

// A bad connection, for tests: forwards datagrams from its port to another one, but loses some, doubles some,
// and delays all. For one client.
class LossyLine {
public:
    struct Quality {
        int lostPercent = 5, doubledPercent = 1;
        int delayMs = 50;       // each way
        int extraDelayMs = 0;   // in every other second
        int maxBytes = 65536;   // larger datagrams get lost
    };

    explicit LossyLine(int port, Quality quality) : quality_(quality) {
        // Port 0 lets the system choose a free port; getsockname below finds out which one, for
        // Port().
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        ::bind(sockets_[0].Get(), reinterpret_cast<sockaddr*>(&address), sizeof address);
        socklen_t size = sizeof address;
        ::getsockname(sockets_[0].Get(), reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        address.sin_port = htons(std::uint16_t(port));
        server_ = address;
        ::connect(sockets_[1].Get(), reinterpret_cast<sockaddr*>(&server_), sizeof server_);
        thread_ = std::thread([this] { Run(); });
    }

    // The thread looks at the flag in each round, and a round waits only about a millisecond, so
    // joining is quick. Datagrams still queued are dropped.
    ~LossyLine() {
        ending_ = true;
        thread_.join();
    }

    LossyLine(const LossyLine&) = delete;

    int Port() const { return port_; }
    void Cut(bool cut) { cut_ = cut; }   // nothing gets through
    void Move() { moving_ = true; }      // gives the client another address

private:
    using Clock = std::chrono::steady_clock;

    struct Datagram {
        Clock::time_point due;
        int to;
        std::string bytes;
    };

    void Run() {
        std::minstd_rand dice(7);
        std::deque<Datagram> datagrams;   // on their way
        std::array<char, 65536> buffer;
        while (!ending_) {
            // A new socket gets its own local port, so the server sees the next datagrams come
            // from a different address. The swap is done here, on the thread that uses the socket,
            // so Move needs no lock.
            if (moving_.exchange(false)) {
                sockets_[1] = Descriptor(::socket(AF_INET, SOCK_DGRAM, 0));
                ::connect(sockets_[1].Get(), reinterpret_cast<sockaddr*>(&server_), sizeof server_);
            }
            std::array<pollfd, 2> waiting{{{sockets_[0].Get(), POLLIN, 0}, {sockets_[1].Get(), POLLIN, 0}}};
            ::poll(waiting.data(), waiting.size(), 1);
            for (int from = 0; from < 2; ++from) {
                sockaddr_in sender{};
                socklen_t size = sizeof sender;
                for (ssize_t length;
                     (length = ::recvfrom(sockets_[from].Get(), buffer.data(), buffer.size(), MSG_DONTWAIT,
                                          reinterpret_cast<sockaddr*>(&sender), &size)) > 0;) {
                    if (from == 0) client_ = sender;
                    // Decided on arrival, so what is already queued when Cut(true) is called still
                    // goes out. A roll is 0 to 99: with 5 percent, 0 to 4 mean a loss.
                    if (cut_ || length > quality_.maxBytes || int(dice() % 100) < quality_.lostPercent)
                        continue;
                    const auto now = Clock::now();
                    const int delay =
                        quality_.delayMs +
                        (now.time_since_epoch() / std::chrono::seconds(1) % 2 ? quality_.extraDelayMs : 0);
                    const int times = int(dice() % 100) < quality_.doubledPercent ? 2 : 1;
                    for (int i = 0; i < times; ++i)
                        datagrams.push_back({now + std::chrono::milliseconds(delay),
                                             1 - from,
                                             {buffer.data(), std::size_t(length)}});
                }
            }
            // Only the front is checked, so datagrams don't overtake each other. With 50 ms and
            // 200 extra, one from the end of a slow second is due after 250 ms; the next, 10 ms
            // later and due after 50, waits behind it.
            for (; !datagrams.empty() && datagrams.front().due <= Clock::now(); datagrams.pop_front()) {
                const std::string& bytes = datagrams.front().bytes;
                if (datagrams.front().to == 1)
                    ::send(sockets_[1].Get(), bytes.data(), bytes.size(), 0);
                else
                    ::sendto(sockets_[0].Get(), bytes.data(), bytes.size(), 0,
                             reinterpret_cast<sockaddr*>(&client_), sizeof client_);
            }
        }
    }

    const Quality quality_;
    // The first faces the client, the second the server, so 1 - from is the opposite side. Only
    // the second is connected; replies to the client need the address in client_.
    std::array<Descriptor, 2> sockets_{Descriptor(::socket(AF_INET, SOCK_DGRAM, 0)),
                                       Descriptor(::socket(AF_INET, SOCK_DGRAM, 0))};
    sockaddr_in client_{}, server_{};
    int port_ = 0;
    std::atomic<bool> ending_ = false, cut_ = false, moving_ = false;
    std::thread thread_;
};

/*
 * Plays a server for one client at a time, in a loop that wakes at least every millisecond while
 * idle. The test's threads only set atomics or, under the mutex, change the answers and append to
 * the output, so the loop alone touches the client's socket. It cuts the received bytes into
 * packages, lets Take put the answers into that same output, and flushes it at the end of a round.
 * A new connection replaces the one before.
 */
#pragma once
#include "base/descriptor.h"
#include "protocol/package.h"
#include <algorithm>
#include <arpa/inet.h>
#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <vector>

// A login or lobby server on this machine for tests, on its own thread. It shakes hands, answers heartbeats
// and requests as told, and behaves as badly as the test wants.
class TestPeer {
public:
    explicit TestPeer(int port = 0) : listener_(::socket(AF_INET, SOCK_STREAM, 0)) {   // 0: any free port
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        const int yes = 1;
        setsockopt(listener_.Get(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        // For port 0, getsockname fills in the port that the system has chosen.
        socklen_t length = sizeof address;
        const auto generic = reinterpret_cast<sockaddr*>(&address);
        if (::bind(listener_.Get(), generic, length) || ::listen(listener_.Get(), 8) ||
            ::getsockname(listener_.Get(), generic, &length))
            throw std::runtime_error("the peer can't listen");
        port_ = ntohs(address.sin_port);
        // Comes last, as Run needs the listener, and the members that it uses are initialized by
        // now.
        thread_ = std::thread([this] { Run(); });
    }

    ~TestPeer() {
        // Run sees this in its next round, hangs up and returns. Without the join it would go on
        // using destroyed members.
        ending_ = true;
        thread_.join();
    }

    int Port() const { return port_; }

    // Set its behavior, before the client connects or at any time.
    void SetHandShake(std::string json) {
        Set([&] { handShake_ = std::move(json); });
    }

    void SetChunkSize(std::size_t bytes) { chunkSize_ = bytes; }   // sends at most this many at once
    void SetSilent(bool silent) { silent_ = silent; }              // no longer answers anything
    void SetRefusing(bool refusing) { refusing_ = refusing; }      // drops every new connection

    void Answer(int route, std::string json) {
        Set([&] { answers_[route] = std::move(json); });
    }

    void Push(int route, const std::string& json) { SendBytes(ServerProtocol::PackPush(route, json)); }

    void Send(PackageType type, const std::string& body) { SendBytes(PackageProtocol::encode(type, body)); }

    // Only queues the bytes. What is queued before a client connects is lost, as Run clears the
    // output before it accepts.
    void SendBytes(const std::string& bytes) {
        Set([&] { out_ += bytes; });
    }

    // Still sends what is queued and then closes in the normal way, while Reset sends nothing
    // more.
    void Drop() { drop_ = true; }
    void Reset() { reset_ = true; }   // as if it had never known the connection

    int Connections() const { return connections_; }
    int HeartBeats() const { return heartBeats_; }

    std::vector<std::string> Requests() {   // "route json"
        const std::lock_guard lock(mutex_);
        return requests_;
    }

private:
    // A change mustn't call Set or SendBytes itself: the mutex can't be locked twice by one
    // thread.
    template <class Change> void Set(Change change) {
        const std::lock_guard lock(mutex_);
        change();
    }

    void Run() {
        Descriptor client;
        std::string in;
        // Ends its own sending first, then reads on until the client closes or is quiet for 50 ms.
        // Closing with unread bytes would make TCP reset the connection, and the client could lose
        // the last packages.
        const auto hangUp = [&] {
            if (client) {
                ::shutdown(client.Get(), SHUT_WR);
                char rest[4096];
                pollfd more{client.Get(), POLLIN, 0};
                while (::poll(&more, 1, 50) > 0 && ::recv(client.Get(), rest, sizeof rest, 0) > 0) {
                }
                client.Close();
            }
            in.clear();
            Set([&] { out_.clear(); });
        };
        while (!ending_) {
            pollfd sockets[] = {{listener_.Get(), POLLIN, 0}, {client.Get(), POLLIN, 0}};
            ::poll(sockets, 2, 1);
            if (sockets[0].revents) {
                hangUp();
                client = Descriptor(::accept(listener_.Get(), nullptr, nullptr));
                ++connections_;
                if (refusing_) hangUp();
                // The second poll result belongs to the previous client, so the new one has to
                // wait for the next round.
                continue;
            }
            if (reset_.exchange(false)) {
                // Lingering for 0 seconds makes the close discard unsent data and send a reset
                // instead of a normal end.
                const linger option{1, 0};
                ::setsockopt(client.Get(), SOL_SOCKET, SO_LINGER, &option, sizeof option);
                client.Close();
            }
            if (drop_.exchange(false)) {
                if (client) Flush(client.Get());
                hangUp();
            }
            // The client is checked again, since a reset or drop may just have closed it.
            if (client && sockets[1].revents) {
                char buffer[4096];
                const auto count = ::recv(client.Get(), buffer, sizeof buffer, 0);
                if (count <= 0) {
                    hangUp();
                    continue;
                }
                in.append(buffer, count);
                // Takes complete packages off the front; a partial one stays for the next bytes.
                // If 30 of 100 bytes are left in `rest`, the first 70 are erased, and only after
                // the loop, because `rest` points into `in`.
                std::string_view rest = in;
                while (const auto package = PackageProtocol::Take(rest)) Take(package->type, package->body);
                in.erase(0, in.size() - rest.size());
            }
            if (client) Flush(client.Get());
        }
        hangUp();
    }

    void Flush(int client) {
        std::string out;
        // Swaps the output out, so that the mutex isn't held while sending.
        Set([&] { out.swap(out_); });
        // Without a chunk size everything goes in one piece; with 4, an output of 10 bytes is sent
        // as 4, 4 and 2. An empty output skips the loop, so a step of 0 does no harm.
        const std::size_t chunkSize = chunkSize_ ? std::size_t(chunkSize_) : out.size();
        for (std::size_t at = 0; at < out.size(); at += chunkSize) {
            if (::send(client, out.data() + at, std::min(chunkSize, out.size() - at), MSG_NOSIGNAL) < 0)
                return;
            if (chunkSize_) std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
    }

    void Take(PackageType type, std::string_view body) {
        // Counted even when silent, so a test can see heartbeats that got no answer.
        if (type == PackageType::PKG_HEARTBEAT) ++heartBeats_;
        if (silent_) return;
        if (type == PackageType::PKG_HANDSHAKE) {
            std::string answer;
            // Copied first, because Send locks the mutex itself.
            Set([&] { answer = handShake_; });
            Send(type, answer);
        } else if (type == PackageType::PKG_HEARTBEAT) {
            Send(type, "{}");
        } else if (type == PackageType::PKG_DATA) {
            const auto request = ServerProtocol::ReadRequest(body);
            Set([&] {
                requests_.push_back(std::to_string(request.route) + ' ' + std::string(request.body));
                // A request on a route without an answer is recorded but gets no reply.
                if (const auto found = answers_.find(request.route); found != answers_.end())
                    out_ += ServerProtocol::PackAnswer(request.id, found->second);
            });
        }
    }

    const Descriptor listener_;
    int port_ = 0;
    std::atomic<bool> ending_ = false, drop_ = false, reset_ = false, silent_ = false, refusing_ = false;
    std::atomic<std::size_t> chunkSize_ = 0;
    std::atomic<int> connections_ = 0, heartBeats_ = 0;
    std::mutex mutex_;   // guards everything below
    std::string handShake_ = R"({"code":200,"sys":{"heartbeat":10},"user":{"lv":1015}})", out_;
    std::map<int, std::string> answers_;
    std::vector<std::string> requests_;
    std::thread thread_;
};

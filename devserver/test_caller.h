#pragma once
#include "base/descriptor.h"
#include "native/udp_relay.h"
#include "protocol/package.h"
#include <chrono>
#include <netinet/in.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>

namespace DevServer {

// The client's greeting, and a request as it packs them.
inline std::string Greeting() { return PackageProtocol::encode(PackageType::PKG_HANDSHAKE, "{}"); }

inline std::string Asked(int route, std::string_view body) {
    return PackageProtocol::encode(PackageType::PKG_DATA, MessageProtocol().encode(route, body));
}

// A client that talks to the server over its ports.
class Caller {
public:
    explicit Caller(int port, int kind = SOCK_STREAM, const std::string& from = "127.0.0.1")
        : socket_(socket(AF_INET, kind | SOCK_CLOEXEC, 0)) {
        const SocketAddress ownAddress(from, 0);
        bind(socket_.Get(), ownAddress.Get(), ownAddress.size);
        const SocketAddress server("127.0.0.1", port);
        if (connect(socket_.Get(), server.Get(), server.size) != 0)
            throw std::runtime_error("can't connect to the server");
    }

    int Socket() const { return socket_.Get(); }
    void Send(std::string_view bytes) const { send(socket_.Get(), bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    // Returns everything received until it contains `part`; empty if that doesn't arrive or the server
    // disconnects.
    std::string ReceiveUntil(std::string_view part) const {
        std::string received;
        char bytes[65536];
        constexpr std::chrono::milliseconds limit = std::chrono::minutes(5);   // on a very busy machine
        const auto end = std::chrono::steady_clock::now() + limit;
        for (pollfd event{socket_.Get(), POLLIN, 0};
             std::chrono::steady_clock::now() < end && poll(&event, 1, int(limit.count())) == 1;) {
            const ssize_t size = recv(socket_.Get(), bytes, sizeof bytes, 0);
            if (size <= 0) return {};
            received.append(bytes, size);
            if (received.find(part) != std::string::npos) return received;
        }
        return {};
    }

private:
    const Descriptor socket_;
};
}   // namespace DevServer

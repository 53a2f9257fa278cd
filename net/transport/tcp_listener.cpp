/*
 * Listens on the loopback interface without blocking, so that Accept can be polled, and hands each
 * new connection to the caller as a Guest that owns its socket.
 */
#include "net/transport/tcp_listener.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include <arpa/inet.h>
#include <cstring>
#include <sys/socket.h>

namespace {
struct Address {
    sockaddr_in in{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {}, .sin_zero = {}};
    socklen_t length = sizeof(sockaddr_in);
    sockaddr* operator&() { return reinterpret_cast<sockaddr*>(&in); }
    int Port() const { return ntohs(in.sin_port); }
};
}   // namespace

bool TcpListener::Open(int port) {
    if (IsOpen()) return true;
    Address address;
    address.in.sin_port = htons(std::uint16_t(port));
    address.in.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int reuseAddress = 1;
    socket_ = Descriptor(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    // Stops at the first step that fails, so errno tells its reason. getsockname comes last, as a
    // port of 0 becomes a real one only when bound.
    if (!socket_ ||
        ::setsockopt(socket_.Get(), SOL_SOCKET, SO_REUSEADDR, &reuseAddress, sizeof reuseAddress) ||
        ::bind(socket_.Get(), &address, address.length) || ::listen(socket_.Get(), 1) ||
        ::getsockname(socket_.Get(), &address, &address.length)) {
        GameLogging::Fatal(FatalDefine::Exception, "Can't listen for local connections: {0}",
                           std::strerror(errno));
        Close();
        return false;
    }
    port_ = address.Port();
    return true;
}

std::optional<TcpListener::Guest> TcpListener::Accept() {
    Address from;
    if (!IsOpen()) return std::nullopt;
    // With nobody waiting, this fails at once and the result is empty. The guest's own socket does
    // block, since accept4 gets no SOCK_NONBLOCK for it.
    Descriptor guestSocket(::accept4(socket_.Get(), &from, &from.length, SOCK_CLOEXEC));
    if (!guestSocket) return std::nullopt;
    return Guest{std::move(guestSocket), "127.0.0.1:" + std::to_string(from.Port()), from.Port()};
}

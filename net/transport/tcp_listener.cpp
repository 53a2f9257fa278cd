#include "net/transport/tcp_listener.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include <arpa/inet.h>
#include <cstring>
#include <sys/socket.h>
#include <unistd.h>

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
    socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (socket_ < 0 || ::setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &reuseAddress, sizeof reuseAddress) ||
        ::bind(socket_, &address, address.length) || ::listen(socket_, 1) ||
        ::getsockname(socket_, &address, &address.length)) {
        GameLogging::Fatal(FatalDefine::Exception, "Can't listen for local connections: {0}",
                           std::strerror(errno));
        Close();
        return false;
    }
    port_ = address.Port();
    return true;
}

void TcpListener::Close() {
    if (IsOpen()) ::close(std::exchange(socket_, -1));
}

std::optional<TcpListener::Guest> TcpListener::Accept() {
    Address from;
    const int guestSocket = IsOpen() ? ::accept4(socket_, &from, &from.length, SOCK_CLOEXEC) : -1;
    if (guestSocket < 0) return std::nullopt;
    return Guest{guestSocket, "127.0.0.1:" + std::to_string(from.Port()), from.Port()};
}

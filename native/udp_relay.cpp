/*
 * One thread carries datagrams both ways between a listening port and a server. Each client
 * address gets a socket of its own towards the server, so what arrives there belongs to that
 * client. Run() waits until something is readable, Forward() then empties all sockets, and
 * ClientOf() finds or adds the sender, after MakeSpace() has removed another client if there are
 * too many. Only this thread uses the list of clients, so it needs no lock; the destructor just
 * sets an atomic flag and waits.
 */
#include "native/udp_relay.h"
#include <algorithm>
#include <array>
#include <chrono>
#include <cstring>
#include <memory>
#include <netdb.h>
#include <netinet/in.h>
#include <poll.h>
#include <stdexcept>
#include <system_error>
#include <tuple>

SocketAddress::SocketAddress(const std::string& address, int port) {
    // Without a family, IPv4 and IPv6 are both accepted. AI_NUMERICHOST prevents a slow name
    // lookup.
    const addrinfo hints{.ai_flags = AI_NUMERICHOST, .ai_socktype = SOCK_DGRAM};
    addrinfo* found = nullptr;
    if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &hints, &found) != 0)
        throw std::invalid_argument(address + " isn't an IP address");
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> owner(found, freeaddrinfo);
    std::memcpy(&storage, found->ai_addr, found->ai_addrlen);
    size = found->ai_addrlen;
}

SocketAddress SocketAddress::Of(int socket) {
    SocketAddress address;
    if (getsockname(socket, reinterpret_cast<sockaddr*>(&address.storage), &address.size) != 0)
        throw std::system_error(errno, std::generic_category(), "can't get a socket's address");
    return address;
}

int SocketAddress::Port() const {
    return ntohs(Family() == AF_INET6 ? reinterpret_cast<const sockaddr_in6&>(storage).sin6_port
                                      : reinterpret_cast<const sockaddr_in&>(storage).sin_port);
}

std::string SocketAddress::Text() const {
    char text[NI_MAXHOST] = "";
    getnameinfo(Get(), size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    return text;
}

// Returns raw bytes, not text: four for IPv4, the first eight for IPv6. An IPv4 address within an
// IPv6 one gives the same four bytes as a plain one.
std::string SocketAddress::Network() const {
    const auto text = [](const auto& bytes, std::size_t from, std::size_t size) {
        return std::string(reinterpret_cast<const char*>(&bytes) + from, size);
    };
    if (Family() != AF_INET6) return text(reinterpret_cast<const sockaddr_in&>(storage).sin_addr, 0, 4);
    const in6_addr& address = reinterpret_cast<const sockaddr_in6&>(storage).sin6_addr;
    // On a port for IPv4 and IPv6, a client's IPv4 address is at the end of an IPv6 one.
    return IN6_IS_ADDR_V4MAPPED(&address) ? text(address, 12, 4) : text(address, 0, 8);
}

// Includes the port. Bytes beyond the size are ignored, as a reused storage may still hold some of
// a longer address.
bool SocketAddress::operator==(const SocketAddress& other) const {
    return size == other.size && std::memcmp(&storage, &other.storage, size) == 0;
}

namespace {
// Forward() reads until a call fails; a blocking socket would stop the thread there.
constexpr int Flags = SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC;

std::int64_t SteadyNowMs() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(
               std::chrono::steady_clock::now().time_since_epoch())
        .count();
}
}   // namespace

UdpRelay::UdpRelay(const SocketAddress& listen, const SocketAddress& server)
    : server_(server), socket_(::socket(listen.Family(), Flags, 0)) {
    if (!socket_ || ::bind(socket_.Get(), listen.Get(), listen.size) != 0)
        throw std::system_error(errno, std::generic_category(), "can't open a relay's port");
    // Asks the system, as port 0 lets it choose one.
    port_ = SocketAddress::Of(socket_.Get()).Port();
    // Comes last, because Run() uses the socket at once.
    thread_ = std::thread([this] { Run(); });
}

UdpRelay::~UdpRelay() {
    ending_ = true;
    thread_.join();
}

// Clients that have only greeted the server are removed first, then those that have been silent longest.
void UdpRelay::MakeSpace(const std::string& network) {
    constexpr std::ptrdiff_t most = 128, mostNear = 32;
    const auto isNear = [&](const Client& client) { return client.address.Network() == network; };
    const bool isCrowded = std::ranges::count_if(clients_, isNear) >= mostNear;
    if (!isCrowded && std::ssize(clients_) < most) return;
    // False sorts before true. If the network is crowded, its own clients come first, so its 33rd
    // client replaces one of its other 32 and nobody elsewhere. One removal is enough, as this
    // runs before each addition.
    clients_.erase(std::ranges::min_element(clients_, {}, [&](const Client& client) {
        return std::tuple(isCrowded && !isNear(client), client.IsEstablished(), client.last);
    }));
}

// The pointer is valid only until the next call, which may move or erase clients. Null if no
// socket could be opened; the datagram is then dropped.
UdpRelay::Client* UdpRelay::ClientOf(const SocketAddress& address) {
    const auto found = std::ranges::find(clients_, address, &Client::address);
    if (found != clients_.end()) return &*found;
    MakeSpace(address.Network());
    Descriptor socket(::socket(server_.Family(), Flags, 0));
    if (!socket) return nullptr;
    return &clients_.emplace_back(address, std::move(socket));
}

void UdpRelay::Forward() {
    std::array<char, 65536> bytes;
    SocketAddress from;
    const auto receive = [&](const Descriptor& socket) {
        // The call overwrites this with the length of the address, so it has to be reset each
        // time.
        from.size = sizeof from.storage;
        return ::recvfrom(socket.Get(), bytes.data(), bytes.size(), 0,
                          reinterpret_cast<sockaddr*>(&from.storage), &from.size);
    };
    for (ssize_t length; (length = receive(socket_)) >= 0;)
        if (Client* const client = ClientOf(from)) {
            client->last = SteadyNowMs();
            ++client->datagramCount;
            ::sendto(client->socket.Get(), bytes.data(), length, 0, server_.Get(), server_.size);
        }
    for (Client& client : clients_)
        for (ssize_t length; (length = receive(client.socket)) >= 0;) {
            // The socket isn't connected, so others can send to it too.
            if (from != server_) continue;
            client.answered = true;
            ::sendto(socket_.Get(), bytes.data(), length, 0, client.address.Get(), client.address.size);
        }
}

void UdpRelay::Run() {
    while (!ending_) {
        // Built anew each time, as Forward() may have changed the clients.
        std::vector<pollfd> sockets{{socket_.Get(), POLLIN, 0}};
        for (const Client& client : clients_) sockets.push_back({client.socket.Get(), POLLIN, 0});
        constexpr int pause = 50;   // milliseconds between checks whether to end
        if (::poll(sockets.data(), sockets.size(), pause) > 0) Forward();
    }
}

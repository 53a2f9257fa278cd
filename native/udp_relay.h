#pragma once
#include "base/descriptor.h"
#include <atomic>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <vector>

// A numeric IPv4 or IPv6 address, with a port.
struct SocketAddress {
    SocketAddress() = default;
    SocketAddress(const std::string& address, int port);   // throws std::invalid_argument
    static SocketAddress Of(int socket);                   // the socket's own address
    int Port() const;
    std::string Text() const;      // without the port
    std::string Network() const;   // identifies the household or company, however many addresses it has
    int Family() const { return storage.ss_family; }
    const sockaddr* Get() const { return reinterpret_cast<const sockaddr*>(&storage); }
    bool operator==(const SocketAddress& other) const;

    sockaddr_storage storage{};
    socklen_t size = sizeof storage;
};

// Forwards datagrams from one address to a server at another one, and its responses back, for any number of
// clients. The library below ReliableUdp only supports IPv4; a relay on the same machine makes it available
// over IPv6.
class UdpRelay {
public:
    UdpRelay(const SocketAddress& listen, const SocketAddress& server);   // throws std::system_error
    ~UdpRelay();
    UdpRelay(const UdpRelay&) = delete;
    int Port() const { return port_; }   // where it listens

private:
    struct Client {
        SocketAddress address;
        // Towards the server. Not connected to it, as it would keep this machine's address when that changes.
        Descriptor socket;
        std::int64_t last = 0;   // time of its last datagram
        int datagramCount = 0;
        bool answered = false;   // whether the server has responded

        // Whether it has sent more than a greeting.
        bool IsEstablished() const { return answered && datagramCount > 2; }
    };

    void Run();
    void Forward();
    Client* ClientOf(const SocketAddress& address);
    void MakeSpace(const std::string& network);

    const SocketAddress server_;
    Descriptor socket_;
    int port_ = 0;
    std::vector<Client> clients_;
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};

#pragma once
#include <atomic>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <vector>

// A numeric address of either kind, with a port.
struct SocketAddress {
    SocketAddress() = default;
    SocketAddress(const std::string& address, int port);   // throws std::invalid_argument
    static SocketAddress Of(int socket);                   // its own
    int Port() const;
    std::string Text() const;      // without the port
    std::string Network() const;   // of the household or company: it has one, however many addresses
    int Family() const { return storage.ss_family; }
    const sockaddr* Get() const { return reinterpret_cast<const sockaddr*>(&storage); }
    bool operator==(const SocketAddress& other) const;

    sockaddr_storage storage{};
    socklen_t size = sizeof storage;
};

// Takes datagrams that come to one address to a server at another one, and its answers back, for any number
// of clients. The library below ReliableUdp knows IPv4 only: with a relay on this machine it goes over IPv6.
class UdpRelay {
public:
    UdpRelay(const SocketAddress& listen, const SocketAddress& server);   // throws std::system_error
    ~UdpRelay();
    UdpRelay(const UdpRelay&) = delete;
    int Port() const { return port_; }   // where it listens

private:
    struct Client {
        SocketAddress address;
        int socket;              // to the server
        std::int64_t last = 0;   // when he said something
        int said = 0;
        bool answered = false;   // by the server

        bool GoesOn() const { return answered && said > 2; }   // after a greeting
    };
    void Run();
    void Forward();
    Client* ClientOf(const SocketAddress& address);
    void MakeRoom(const std::string& network);

    const SocketAddress server_;
    int socket_ = -1, port_ = 0;
    std::vector<Client> clients_;
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};

#pragma once
#include "native/udp_relay.h"
#include <memory>
#include <string>
#include <vector>

struct _ENetEvent;
struct _ENetHost;

// What enet_host_service() does, which goes by the time of day: once that is set, it takes everybody for
// lost, or waits for hours. This goes by a clock that nobody sets.
int ServeUdp(_ENetHost* host, _ENetEvent& event, int milliseconds);

// Where clients with a ReliableUdp come to: a port at an address of either kind.
class UdpHost {
public:
    UdpHost(const std::string& listenAt, int port, std::size_t mostClients);   // throws std::runtime_error
    ~UdpHost();
    UdpHost(const UdpHost&) = delete;

    _ENetHost* operator->() const { return host_; }
    _ENetHost* Get() const { return host_; }
    int Port() const { return port_; }
    // To be called all the time. Whoever only greets, and never goes on, would have a place for a while: the
    // newest greetings are kept, so that nobody else is kept out.
    void MakeRoom();

private:
    _ENetHost* host_ = nullptr;
    int port_ = 0;
    std::vector<unsigned>
        greetings_;   // of the places: in which order they came; 0: it isn't a mere greeting
    unsigned last_ = 0;
    std::unique_ptr<UdpRelay> relay_;   // when it listens at an IPv6 address
};

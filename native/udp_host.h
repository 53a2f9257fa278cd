#pragma once
#include "native/udp_relay.h"
#include <memory>
#include <string>
#include <vector>

struct _ENetEvent;
struct _ENetHost;

// Replaces enet_host_service(), which depends on the time of day: when that is changed, it considers
// everybody lost, or waits for hours. This function uses a clock that is never set.
int ServeUdp(_ENetHost* host, _ENetEvent& event, int milliseconds);

struct DestroyHost {
    void operator()(_ENetHost* host) const;
};

// Owns a host of the library below, which has a socket.
using HostOwner = std::unique_ptr<_ENetHost, DestroyHost>;

// The port that clients with a ReliableUdp connect to, at an IPv4 or IPv6 address.
class UdpHost {
public:
    // Throws if it can't listen there.
    UdpHost(const std::string& listenAt, int port, std::size_t mostClients);

    _ENetHost* operator->() const { return host_.get(); }
    _ENetHost* Get() const { return host_.get(); }
    int Port() const { return port_; }
    // A datagram of this size tells a client that its address isn't known here.
    static constexpr std::size_t UnknownSize = 1;
    // Must be called regularly. Somebody who only sends greetings, and never continues, would block a place
    // for a while. So only the newest greetings are kept, and nobody else is locked out.
    void MakeSpace();

private:
    std::unique_ptr<UdpRelay> relay_;   // if it listens at an IPv6 address
    HostOwner host_;
    int port_ = 0;
    // For each place, the order in which its greeting came; 0 if it isn't just a greeting.
    std::vector<unsigned> greetings_;
    unsigned last_ = 0;
};

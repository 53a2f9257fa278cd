#pragma once
#include "native/reliable_udp.h"
#include "net/transport/socket.h"

// The connection to the battle server, over reliable UDP, which itself detects when the server can't be
// reached anymore.
class RakNetUDP final : public ISocket {
public:
    ~RakNetUDP() override { Disconnect(); }
    bool Connect(const std::string& address, int port, bool ipv6,
                 std::shared_ptr<SocketEventHandler> events) override;
    void Disconnect() override;
    bool Send(std::string package) override;
    bool Isconnected(bool) const override { return udp_.Status() == RakNetStatus::Connected; }

private:
    ReliableUdp udp_;
    std::shared_ptr<SocketEventHandler> events_;
};

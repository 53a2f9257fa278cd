#pragma once
#include "native/reliable_udp.h"
#include "net/transport/socket.h"

// The way to the battle server. It notices itself when the server can't be reached any more.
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

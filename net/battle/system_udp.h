#pragma once
#include "net/transport/socket.h"

// Plain UDP datagrams, each with whole packages. There is no connection: lost datagrams go unnoticed.
class SystemUDP final : public ISocket {
public:
    static constexpr std::size_t LargestPackage = 16384;

    ~SystemUDP() override { Disconnect(); }
    bool Connect(const std::string& address, int port, bool ipv6,
                 std::shared_ptr<SocketEventHandler> events) override;
    void Disconnect() override;
    bool Send(std::string package) override;
    bool Isconnected(bool precise) const override { return line_ && !precise; }

private:
    struct Line;
    std::shared_ptr<Line> line_;
};

// Replaces the socket of a connection without a network; its bytes are delivered by other code.
class WatchSocket final : public ISocket {
public:
    bool Connect(const std::string&, int, bool, std::shared_ptr<SocketEventHandler> events) override {
        events->OnStartConnect();
        events->OnConnected();
        return connected_ = true;
    }

    void Disconnect() override { connected_ = false; }
    bool Send(std::string) override { return false; }
    bool Isconnected(bool) const override { return connected_; }

private:
    bool connected_ = false;
};

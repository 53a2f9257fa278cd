#pragma once
#include "base/timer.h"
#include "net/transport/socket.h"

// TLS is off by default, as the servers speak. The certificate must be valid for the name and lead to an
// authority that the system or `authorities` (PEM) trusts.
struct TlsSetting {
    bool on = false;
    std::string serverName, authorities;
};

// Over TCP, or over TLS where that is on. Numeric addresses only: ServerInfo has looked them up.
class TransporterTCP final : public ISocket {
public:
    static constexpr int TIMEOUT = 6000;                   // milliseconds for a connect
    static constexpr std::size_t LargestPackage = 16384;   // that may be sent

    static inline TlsSetting tls;

    bool Connect(const std::string& address, int port, bool ipv6,
                 std::shared_ptr<SocketEventHandler> events) override;
    void Disconnect() override;
    bool Send(std::string package) override;
    bool Isconnected(bool precise) const override;

    struct Line;   // what the socket's thread works with

private:
    ~TransporterTCP() override { Disconnect(); }
    void OnConnectTimeout(int);

    std::shared_ptr<Line> line_;
    Ref<ITimer> connectionTimer_;
};

// The thread of all sockets. Made before the connections that use it, so that it ends after them.
void StartSocketThread();

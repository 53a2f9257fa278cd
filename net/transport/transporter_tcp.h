#pragma once
#include "base/timer.h"
#include "net/transport/socket.h"

// Whether connections are encrypted, for all servers, whatever their list says. TLS is off by default, as the
// servers speak. The certificate must be valid for the name and lead to an authority that the system or
// `authorities` (PEM) trusts.
struct TlsSetting {
    bool on = false;
    std::string serverName, authorities;
};

// A connection over TCP, or over TLS where that is on or the server has a name for it. Numeric addresses
// only: ServerInfo has looked them up.
class TransporterTCP final : public ISocket {
public:
    static constexpr int TIMEOUT = 6000;                   // milliseconds for a connect
    static constexpr std::size_t LargestPackage = 16384;   // that may be sent

    static inline TlsSetting tls;

    TransporterTCP() = default;
    // Connects programs on this device, never with TLS. `accepted`: the socket of somebody who has come by
    // himself (TcpListener), whatever Connect is told; -1: it is we who connect.
    explicit TransporterTCP(int accepted) : onThisDevice_(true), accepted_(accepted) {}

    bool Connect(const std::string& address, int port, bool ipv6,
                 std::shared_ptr<SocketEventHandler> events) override;
    void SetServerName(const std::string& name) override { serverName_ = name; }
    void Disconnect() override;
    bool Send(std::string package) override;
    bool Isconnected(bool precise) const override;

    struct Line;   // what the socket's thread works with

private:
    ~TransporterTCP() override;
    void OnConnectTimeout(int);

    const bool onThisDevice_ = false;
    int accepted_ = -1;
    std::string serverName_;
    std::shared_ptr<Line> line_;
    Ref<ITimer> connectionTimer_;
};

// The thread of all sockets. Made before the connections that use it, so that it ends after them.
void StartSocketThread();

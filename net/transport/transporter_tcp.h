#pragma once
#include "base/descriptor.h"
#include "base/timer.h"
#include "net/transport/socket.h"

// Whether connections to all servers are encrypted, whatever their list says. TLS is off by default, like on
// the servers. The certificate must match the name and lead to an authority trusted by the system or listed
// in `authorities` (PEM).
struct TlsSetting {
    bool on = false;
    std::string serverName, authorities;
    // If set, all servers must have the certificate with this fingerprint, whatever its name and dates.
    std::string fingerprint;
};

// A connection over TCP, or over TLS if that is on or the server has a name for it. Takes numeric addresses
// only: ServerInfo has already looked them up.
class TransporterTCP final : public ISocket {
public:
    static constexpr int TIMEOUT = 6000;                   // milliseconds to connect
    static constexpr std::size_t LargestPackage = 16384;   // that can be sent

    static inline TlsSetting tls;

    TransporterTCP() = default;
    // Connects programs on this device, never with TLS. `acceptedSocket`: that of an incoming connection
    // (TcpListener), whatever address Connect gets; none: this side connects.
    explicit TransporterTCP(Descriptor acceptedSocket)
        : onThisDevice_(true), acceptedSocket_(std::move(acceptedSocket)) {}

    bool Connect(const std::string& address, int port, bool ipv6,
                 std::shared_ptr<SocketEventHandler> events) override;
    void SetServerName(const std::string& name) override { serverName_ = name; }
    void Disconnect() override;
    bool Send(std::string package) override;
    bool Isconnected(bool precise) const override;
    void OnDeviceSlept() override;

    struct Line;   // the part that the socket's thread uses

private:
    ~TransporterTCP() override;
    void OnConnectTimeout();

    const bool onThisDevice_ = false;
    Descriptor acceptedSocket_;
    std::string serverName_;
    std::shared_ptr<Line> line_;
    Ref<ITimer> connectionTimer_;
};

// Starts the SocketThread. Call it before creating connections, so that the thread ends after them.
void StartSocketThread();

// For tests: returns once the thread has sent and read everything that there is.
void AwaitSocketThread();

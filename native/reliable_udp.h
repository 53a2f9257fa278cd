#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// How a package is sent.
enum class PacketReliability { UNRELIABLE, UNRELIABLE_SEQUENCED, RELIABLE, RELIABLE_ORDERED };
enum class RakNetStatus { None, Connecting, Connected, ConnectFail, Disconnect, Timeout };

// A connection over UDP that resends lost data, and notices if its peer is gone. Packages arrive complete. It
// has its own thread, which calls these events.
class ReliableUdp {
public:
    struct Events {
        std::function<void()> onConnect, onConnectFail, onDisconnect;
        std::function<void(std::string_view package)> onRead;
    };

    static constexpr int ConnectTimeout = 6000, LostTimeout = 10'000;   // milliseconds

    ReliableUdp();
    ~ReliableUdp();
    ReliableUdp(const ReliableUdp&) = delete;

    // Takes a numeric address. False if no connection to it is possible; then no event is called.
    bool Connect(const std::string& address, int port, Events events);
    void Disconnect();   // no events are called afterwards; must not be called by an event
    RakNetStatus Status() const;
    void Send(std::string package, PacketReliability mode);   // does nothing while it isn't connected

    // How much may be on its way at once. The library forgets this whenever the peer reports about its line.
    static constexpr int Window = 1 << 20, MaxWaiting = 8 << 20;   // bytes
    // In bytes. Larger ones never arrive through some VPNs and routers, which carry little and drop
    // fragments.
    static constexpr int MaxDatagram = 1200;

private:
    struct Work;
    std::unique_ptr<Work> work_;
};

#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// How a package travels.
enum class PacketReliability { UNRELIABLE, UNRELIABLE_SEQUENCED, RELIABLE, RELIABLE_ORDERED };
enum class RakNetStatus { None, Connecting, Connected, ConnectFail, Disconnect, Timeout };

// A connection over UDP that repeats what gets lost, and notices by itself when its peer has gone. Packages
// come whole. It has a thread of its own, which calls these.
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

    // A numeric address. False when there can't be a connection to it; then nothing is called.
    bool Connect(const std::string& address, int port, Events events);
    void Disconnect();   // after it, nothing is called any more; not by the events
    RakNetStatus Status() const;
    void Send(std::string package, PacketReliability mode);   // nothing while it isn't connected

    // How much may be under way at once. The library forgets it whenever the peer tells of its line.
    static constexpr int Window = 1 << 20, Waiting = 8 << 20;   // bytes

private:
    struct Work;
    std::unique_ptr<Work> work_;
};

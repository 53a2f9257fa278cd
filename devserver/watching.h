#pragma once
#include "base/descriptor.h"
#include "devserver/battles.h"

namespace DevServer {

// Serves battles to spectators, as files over HTTP.
class WatchPort {
public:
    WatchPort(int listener, const Battles& battles) : listener_(listener), battles_(battles) {}

    void Update();   // handles what has arrived; never blocks

private:
    struct Viewer {
        Descriptor socket;
        std::string network;   // see SocketAddress
        std::int64_t until;    // by SystemTime::Steady()
        std::string in, out;
        bool answered = false, gone = false;
    };

    void MakeSpace(const std::string& network);
    void Receive(Viewer& viewer) const;
    static void Send(Viewer& viewer);

    const int listener_;
    const Battles& battles_;
    std::vector<Viewer> viewers_;
};
}   // namespace DevServer

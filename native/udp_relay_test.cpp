#include "native/udp_relay.h"
#include <gtest/gtest.h>
#include <poll.h>

namespace {
struct Peer {
    explicit Peer(const std::string& address) : socket(::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0)) {
        const SocketAddress ownAddress(address, 0);
        bind(socket.Get(), ownAddress.Get(), ownAddress.size);
    }

    void Send(const SocketAddress& to, char byte) const {
        sendto(socket.Get(), &byte, 1, 0, to.Get(), to.size);
    }

    char Hear() {   // and remembers the sender; 0: nothing arrives
        char byte = 0;
        from.size = sizeof from.storage;
        pollfd readable{socket.Get(), POLLIN, 0};
        if (poll(&readable, 1, 3000) == 1)
            recvfrom(socket.Get(), &byte, 1, 0, reinterpret_cast<sockaddr*>(&from.storage), &from.size);
        return byte;
    }

    const Descriptor socket;
    SocketAddress from;
};

// Ann and the server talk. Strangers who only greet the server don't take her place, no matter how many ports
// they use, and even if the server responds to them.
TEST(UdpRelay, StrangersDontInterruptAConnection) {
    Peer server("127.0.0.1"), ann("127.0.0.1");
    UdpRelay relay(SocketAddress("127.0.0.1", 0), SocketAddress::Of(server.socket.Get()));
    const SocketAddress door("127.0.0.1", relay.Port());
    for (int i = 0; i < 3; ++i) {
        ann.Send(door, 'a');
        ASSERT_EQ(server.Hear(), 'a');
    }
    const SocketAddress annsAddress = server.from;
    server.Send(annsAddress, 'b');
    ASSERT_EQ(ann.Hear(), 'b');
    for (const char* const address :
         {"127.0.0.1", "127.0.0.2", "127.0.0.3", "127.0.0.4", "127.0.0.5", "127.0.0.6"})
        for (int i = 0; i < 50; ++i) {
            Peer(address).Send(door, 'x');
            ASSERT_EQ(server.Hear(), 'x');
            server.Send(server.from, 'y');
        }
    server.Send(annsAddress, 'c');
    EXPECT_EQ(ann.Hear(), 'c');
}
}   // namespace

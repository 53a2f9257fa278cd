#include "core/start/app_fixture.h"
#include "net/recovery/server_info_manager.h"
#include "net/unused/own_pings.h"
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
using OwnPings = App;

TEST_F(OwnPings, AreValidIcmpEchoRequests) {
    const std::string echo = ICMP::CreateICMPMsg();
    ASSERT_EQ(echo.size(), std::size_t(ICMP::PacketSize));
    std::uint32_t sum = 0;   // together with its checksum, a message adds up to all ones
    for (std::size_t i = 0; i < echo.size(); i += 2)
        sum += std::uint32_t(std::uint8_t(echo[i]) | std::uint8_t(echo[i + 1]) << 8);
    while (sum >> 16) sum = (sum >> 16) + (sum & 0xFFFF);
    EXPECT_EQ(sum, 0xFFFFu);
}

TEST_F(OwnPings, MeasureAnEchoServer) {
    const Descriptor server(socket(AF_INET, SOCK_DGRAM, 0));
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(server.Get(), reinterpret_cast<sockaddr*>(&address), size), 0);
    getsockname(server.Get(), reinterpret_cast<sockaddr*>(&address), &size);
    const Ref<UDPAuxPingService> service = make<UDPAuxPingService>(
        PingService::SysUDP, make<ServerInfo>(ServerIPort("127.0.0.1", ntohs(address.sin_port)), false));
    service->Start();
    service->OnUpdate(0.05f);
    for (int i = 0; i < 3; ++i) {
        service->OnUpdate(0.1f);
        char ping[64];
        const ssize_t length =
            recvfrom(server.Get(), ping, sizeof ping, 0, reinterpret_cast<sockaddr*>(&address), &size);
        if (i > 0) sendto(server.Get(), ping, length, 0, reinterpret_cast<sockaddr*>(&address), size);
    }
    service->OnUpdate(0.01f);
    service->End();
    ASSERT_EQ(service->LstPing().size(), 2u);
    EXPECT_EQ(service->LstPing()[1].index, 3);
    EXPECT_LT(service->LstPing()[1].deltaTime, 5000);
    bool found = false;
    for (const auto& [key, value] : service->Infos()) found |= key + value == "SysUDP_LostCount1";
    EXPECT_TRUE(found);
}
}   // namespace

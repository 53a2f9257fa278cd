#include "engine/web/test_server.h"
#include "net/net_test.h"
#include "net/transport/transporter_tcp.h"

namespace {
// Records received bytes and changes of the connection.
struct Listener final : SocketEventHandler {
    Listener() : SocketEventHandler(nullptr) {}
    std::optional<std::string> Pack(const Outgoing& message) override { return message.body; }

    void OnRead(std::string_view bytes) override {
        const std::lock_guard lock(mutex);
        text += bytes;
    }

    std::string Text() {
        const std::lock_guard lock(mutex);
        return text;
    }

    std::mutex mutex;
    std::string text;
};

class TransporterThreads : public Net {
protected:
    void TearDown() override {
        TransporterTCP::tls = {};
        transporter = nullptr;   // must go before the sockets' thread
        Net::TearDown();
    }

    // The changes that follow the start of a connect.
    std::vector<StatusChange> WaitForStatus(Listener& listener) {
        std::vector<StatusChange> changes;
        Until([&] {
            for (const StatusChange& change : listener.TakeStatuses())
                if (change.status != ConnectStatus::StartConnect) changes.push_back(change);
            return !changes.empty();
        });
        return changes;
    }

    Ref<TransporterTCP> transporter = make<TransporterTCP>();
    std::shared_ptr<Listener> listener = std::make_shared<Listener>();
};

TEST_F(TransporterThreads, TlsOnlyWithAValidCertificate) {
    const TestServer server("    def do_GET(self):\n        self.send_response(200, 'fine')\n        "
                            "self.send_header('Content-Length', '0')\n        self.end_headers()\n");
    const struct {
        std::string name, authority;
        bool accepted;
    } rows[] = {{"localhost", server.Authority(), true},
                {"example.org", server.Authority(), false},
                {"localhost", "", false}};
    for (const auto& row : rows) {
        TransporterTCP::tls = {.on = true, .serverName = row.name, .authorities = row.authority};
        ASSERT_TRUE(transporter->Connect("127.0.0.1", server.Port(), false, listener));
        const auto changes = WaitForStatus(*listener);
        ASSERT_EQ(changes.size(), 1u);
        EXPECT_EQ(changes[0].status, row.accepted ? ConnectStatus::Connected : ConnectStatus::Disconnect);
        EXPECT_EQ(transporter->Isconnected(true), row.accepted);
        if (row.accepted) {
            EXPECT_TRUE(transporter->Send("GET / HTTP/1.1\r\nHost: localhost\r\n\r\n"));
            EXPECT_TRUE(Until([&] { return listener->Text().starts_with("HTTP/1.1 200 fine"); }));
        }
        transporter->Disconnect();
    }
    TransporterTCP::tls = {.authorities = server.Authority()};   // when only this server uses TLS
    transporter->SetServerName("localhost");
    ASSERT_TRUE(transporter->Connect("127.0.0.1", server.Port(), false, listener));
    EXPECT_EQ(WaitForStatus(*listener).at(0).status, ConnectStatus::Connected);
    EXPECT_TRUE(transporter->Send("GET / HTTP/1.1\r\nHost: localhost\r\n\r\n"));
    EXPECT_TRUE(Until([&] { return listener->Text().find("fine", 20) != std::string::npos; }));
}

TEST_F(TransporterThreads, ReportsConnectsAndDisconnects) {
    EXPECT_FALSE(transporter->Connect("", 1, false, listener));
    EXPECT_FALSE(transporter->Connect("no address", 1, false, listener));
    ASSERT_TRUE(transporter->Connect("127.0.0.1", 1, false, listener));
    EXPECT_EQ(WaitForStatus(*listener).at(0).code, SocketErrorType::ConnectionRefused);

    ASSERT_TRUE(transporter->Connect("127.0.0.1", peer.Port(), false, listener));
    EXPECT_FALSE(transporter->Connect("127.0.0.1", peer.Port(), false, listener)) << "one at a time";
    EXPECT_EQ(WaitForStatus(*listener).at(0).status, ConnectStatus::Connected);
    EXPECT_FALSE(transporter->Connect("127.0.0.1", peer.Port(), false, listener)) << "connected already";
    EXPECT_TRUE(
        transporter->Send(PackageProtocol::encode(PackageType::PKG_HEARTBEAT, std::string(16380, ' '))));
    EXPECT_TRUE(Until([&] { return peer.HeartBeats() == 1; }));
    EXPECT_FALSE(transporter->Send(std::string(16385, '\0')));
    EXPECT_TRUE(Logged("bytes: too large"));
    peer.Drop();
    EXPECT_EQ(WaitForStatus(*listener).at(0).status, ConnectStatus::Disconnect);
    EXPECT_FALSE(transporter->Isconnected(false));

    ASSERT_TRUE(transporter->Connect("127.0.0.1", peer.Port(), false, listener));
    EXPECT_EQ(WaitForStatus(*listener).at(0).status, ConnectStatus::Connected);
    EXPECT_TRUE(transporter->Send(PackageProtocol::encode(PackageType::PKG_HEARTBEAT, "")));
    EXPECT_TRUE(Until([&] { return peer.HeartBeats() == 2; }));
    peer.Reset();   // the server was restarted: treated like any other end
    const StatusChange ended = WaitForStatus(*listener).at(0);
    EXPECT_EQ(std::pair(ended.status, ended.code),
              std::pair(ConnectStatus::Disconnect, SocketErrorType::RemoteClose));
}
}   // namespace

#include "native/reliable_udp.h"
#include "native/udp_host.h"
#include <atomic>
#include <chrono>
#include <enet/enet.h>
#include <mutex>
#include <thread>
#include <vector>

struct ReliableUdp::Work {
    Work(HostOwner host, ENetPeer* peer, Events events, std::unique_ptr<UdpRelay> relay)
        : relay(std::move(relay)), host(std::move(host)), peer(peer), events(std::move(events)) {
        peer->data = this;
        this->host->intercept = [](ENetHost* host, ENetEvent*) {
            static_cast<Work*>(host->peers[0].data)->RecognizeServer();
            return 0;
        };
    }

    // Called before the library reads a datagram. If a server has several addresses, it may answer from
    // another one than the client has called, and the library would drop that. So the address that accepts
    // the connection counts as the called one: only the server knows the number that the library expects
    // there.
    void RecognizeServer() {
        ENetAddress& sender = host->receivedAddress;
        if (peer->state == ENET_PEER_STATE_CONNECTING) answering = sender;
        if (sender.host != answering.host || sender.port != answering.port) return;
        sender = peer->address;
        // Nobody who only pretends to be the server can end a line that works.
        constexpr int minSilenceMs = 250;
        if (host->receivedDataLength != UdpHost::UnknownSize)
            heardAt = host->serviceTime;
        else if (MsSince(heardAt) > minSilenceMs)
            isUnknown = true;
    }

    // Signed, as the clock may be set back.
    int MsSince(enet_uint32 time) const { return std::int32_t(host->serviceTime - time); }

    void Run() {
        using Clock = std::chrono::steady_clock;
        const auto connectDeadline = Clock::now() + std::chrono::milliseconds(ConnectTimeout);
        constexpr int pause = 4;   // milliseconds that a package waits at most before it is sent
        while (!ending) {
            peer->windowSize = Window;
            SendAll();
            ENetEvent event;
            // Received data is handled even at the end, as nobody else would free it.
            for (int more = ServeUdp(host.get(), event, pause); more > 0;
                 more = ending ? 0 : enet_host_check_events(host.get(), &event))
                Handle(event);
            if (status == RakNetStatus::Connecting && Clock::now() > connectDeadline)
                End(RakNetStatus::ConnectFail);
            // The library itself only checks this when it sends again, which happens less and less often.
            if (status == RakNetStatus::Connected &&
                (isUnknown || (peer->lastReceiveTime && MsSince(peer->lastReceiveTime) > LostTimeout))) {
                enet_peer_disconnect_now(peer, 0);
                End(RakNetStatus::Disconnect);
            }
            if (status != RakNetStatus::Connecting && status != RakNetStatus::Connected) return;
        }
        enet_peer_disconnect_now(peer, 0);
    }

    void SendAll() {
        std::vector<Package> packages;
        {
            const std::lock_guard lock(mutex);
            packages.swap(out);
        }
        for (const auto& [bytes, mode] : packages) {
            const bool reliable = mode >= PacketReliability::RELIABLE;
            const enet_uint32 flags = reliable                                ? ENET_PACKET_FLAG_RELIABLE
                                      : mode == PacketReliability::UNRELIABLE ? ENET_PACKET_FLAG_UNSEQUENCED
                                                                              : 0;
            ENetPacket* const packet = enet_packet_create(bytes.data(), bytes.size(), flags);
            if (enet_peer_send(peer, 0, packet) != 0) enet_packet_destroy(packet);
        }
    }

    void Handle(const ENetEvent& event) {
        switch (event.type) {
        case ENET_EVENT_TYPE_CONNECT:
            status = RakNetStatus::Connected;
            // When a line gets slower, the library drops some of the unreliable packages, on both sides. That
            // caused gaps in voices, though these are only few bytes.
            enet_peer_throttle_configure(peer, ENET_PEER_PACKET_THROTTLE_INTERVAL,
                                         ENET_PEER_PACKET_THROTTLE_ACCELERATION, 0);
            events.onConnect();
            return;
        case ENET_EVENT_TYPE_RECEIVE: {
            const std::unique_ptr<ENetPacket, void (*)(ENetPacket*)> packet(event.packet,
                                                                            enet_packet_destroy);
            events.onRead({reinterpret_cast<const char*>(packet->data), packet->dataLength});
            return;
        }
        case ENET_EVENT_TYPE_DISCONNECT:
            return End(status == RakNetStatus::Connecting ? RakNetStatus::ConnectFail
                                                          : RakNetStatus::Disconnect);
        default: return;
        }
    }

    void End(RakNetStatus finalStatus) {
        status = finalStatus;
        if (finalStatus == RakNetStatus::ConnectFail)
            events.onConnectFail();
        else
            events.onDisconnect();
    }

    const std::unique_ptr<UdpRelay> relay;   // to an IPv6 address; otherwise null
    const HostOwner host;
    ENetPeer* const peer;
    ENetAddress answering{};   // where the server answers from
    enet_uint32 heardAt = 0;   // when the server has sent something
    bool isUnknown = false;    // the server doesn't know the client's address, as it has changed
    const Events events;
    std::atomic<RakNetStatus> status = RakNetStatus::Connecting;
    std::atomic<bool> ending = false;
    using Package = std::pair<std::string, PacketReliability>;
    std::mutex mutex;
    std::vector<Package> out;   // under the mutex
    std::thread thread;
};

ReliableUdp::ReliableUdp() = default;
ReliableUdp::~ReliableUdp() { Disconnect(); }

bool ReliableUdp::Connect(const std::string& address, int port, Events events) {
    Disconnect();
    static const bool ready = enet_initialize() == 0;
    ENetAddress server{.host = 0, .port = enet_uint16(port)};
    std::unique_ptr<UdpRelay> relay;
    if (address.find(':') != address.npos) {
        try {
            relay = std::make_unique<UdpRelay>(SocketAddress("127.0.0.1", 0), SocketAddress(address, port));
            server.port = enet_uint16(relay->Port());
        } catch (const std::exception&) {
            return false;
        }
    }
    if (!ready || enet_address_set_host_ip(&server, relay ? "127.0.0.1" : address.c_str()) != 0) return false;
    HostOwner host(enet_host_create(nullptr, 1, 1, 0, 0));
    if (!host) return false;
    host->maximumPacketSize = 1 << 20;   // the largest package, whatever the peer sends
    host->maximumWaitingData = MaxWaiting;
    // The server takes it over. Debian 13's library reads it from the host, Debian 12's from the peer.
    host->mtu = host->peers[0].mtu = MaxDatagram;
    ENetPeer* const peer = enet_host_connect(host.get(), &server, 1, 0);
    if (!peer) return false;
    enet_peer_timeout(peer, 0, LostTimeout, LostTimeout);
    work_ = std::make_unique<Work>(std::move(host), peer, std::move(events), std::move(relay));
    work_->thread = std::thread([work = work_.get()] { work->Run(); });
    return true;
}

void ReliableUdp::Disconnect() {
    if (!work_) return;
    work_->ending = true;
    work_->thread.join();
    work_ = nullptr;
}

RakNetStatus ReliableUdp::Status() const { return work_ ? work_->status.load() : RakNetStatus::None; }

void ReliableUdp::Send(std::string package, PacketReliability mode) {
    if (Status() != RakNetStatus::Connected) return;
    const std::lock_guard lock(work_->mutex);
    work_->out.emplace_back(std::move(package), mode);
}

#include "native/udp_host.h"
#include <algorithm>
#include <chrono>
#include <enet/enet.h>
#include <map>
#include <span>
#include <stdexcept>

using namespace std::chrono_literals;

// A lost package holds up all that follow it. The library sends it again only when its acknowledgement is
// long overdue, and then less and less often. This makes the first time come sooner. It also repeats
// everything as soon as a line is back after a break.
static void HurryRepeats(ENetHost& host) {
    constexpr enet_uint32 firstRepeatMs = 50, repeatMs = 300;
    constexpr enet_uint32 maxBytes = 2000;   // on the way: more of them mean that the line is busy
    for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
        ENetList& sent = peer.sentReliableCommands;
        if (peer.state != ENET_PEER_STATE_CONNECTED || enet_list_empty(&sent)) continue;
        const bool isBusy = peer.reliableDataInTransit > maxBytes;
        const bool isAlive = peer.incomingDataTotal > 0;   // the library counts anew every second
        const enet_uint32 usualMs = peer.roundTripTime + 4 * peer.roundTripTimeVariance;
        for (auto* each = enet_list_begin(&sent); each != enet_list_end(&sent); each = enet_list_next(each)) {
            auto& command = *reinterpret_cast<ENetOutgoingCommand*>(each);
            enet_uint32& timeoutMs = command.roundTripTimeout;
            if (isAlive && command.sendAttempts > 2)
                timeoutMs = std::min(timeoutMs, std::max(usualMs, repeatMs));
            else if (isBusy)   // it would stay so if it got everything twice
                timeoutMs = std::max(timeoutMs, usualMs);
            else if (command.sendAttempts == 1)
                timeoutMs = std::min(usualMs, firstRepeatMs);
            else if (command.sendAttempts == 2)
                timeoutMs = usualMs;
        }
        peer.nextTimeout = enet_time_get();   // the library looks for what is overdue
    }
}

int ServeUdp(ENetHost* host, ENetEvent& event, int milliseconds) {
    const auto serve = [&] {
        const auto now = enet_uint32(std::chrono::steady_clock::now().time_since_epoch() / 1ms);
        if (const auto difference = std::int32_t(enet_time_get() - now); difference < -5 || difference > 5)
            enet_time_set(now);
        HurryRepeats(*host);
        return enet_host_service(host, &event, 0);
    };
    const int done = serve();
    if (done != 0 || milliseconds == 0) return done;
    enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
    enet_socket_wait(host->socket, &condition, enet_uint32(milliseconds));
    return serve();
}

// Only the address shows who sends something. So if it changes, as from WLAN to cable, the player has to log
// in again. This lets the client know, by a single byte, which the library ignores.
static int AnswerStranger(ENetHost* host, ENetEvent*) {
    if (host->receivedDataLength < 2) return 0;
    const unsigned place =
        (host->receivedData[0] << 8 | host->receivedData[1]) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (place == ENET_PROTOCOL_MAXIMUM_PEER_ID) return 0;   // a greeting
    const ENetAddress& sender = host->receivedAddress;
    if (place < host->peerCount) {
        const ENetPeer& peer = host->peers[place];
        if (peer.state != ENET_PEER_STATE_DISCONNECTED && peer.address.host == sender.host &&
            peer.address.port == sender.port)
            return 0;
    }
    char unknown = 0;
    const ENetBuffer answer{.data = &unknown, .dataLength = UdpHost::UnknownSize};
    enet_socket_send(host->socket, &sender, &answer, 1);
    return 1;
}

void DestroyHost::operator()(ENetHost* host) const { enet_host_destroy(host); }

UdpHost::UdpHost(const std::string& listenAt, int port, std::size_t mostClients) {
    static const bool ready = enet_initialize() == 0;
    const bool ipv6 = listenAt.find(':') != listenAt.npos;
    ENetAddress address{.host = 0, .port = enet_uint16(ipv6 ? 0 : port)};
    if (ready && enet_address_set_host_ip(&address, ipv6 ? "127.0.0.1" : listenAt.c_str()) == 0)
        host_.reset(enet_host_create(&address, mostClients, 1, 0, 0));
    if (!host_) throw std::runtime_error("Can't listen on " + listenAt);
    // One machine can't take all places, not even with greetings that it never continues. With IPv6, all
    // clients connect through the relay.
    if (!ipv6) host_->duplicatePeers = std::max<std::size_t>(mostClients / 5, 1);
    host_->maximumPacketSize = host_->maximumWaitingData = 1 << 16;   // for what clients send
    host_->intercept = AnswerStranger;
    ENetAddress bound{};
    enet_socket_get_address(host_->socket, &bound);
    port_ = bound.port;
    if (!ipv6) return;
    relay_ = std::make_unique<UdpRelay>(SocketAddress(listenAt, port), SocketAddress("127.0.0.1", port_));
    port_ = relay_->Port();
}

void UdpHost::MakeSpace() {
    greetings_.resize(host_->peerCount);
    std::vector<std::size_t> places;
    for (std::size_t i = 0; i < greetings_.size(); ++i) {
        if (host_->peers[i].state != ENET_PEER_STATE_ACKNOWLEDGING_CONNECT) {
            greetings_[i] = 0;
            continue;
        }
        if (!greetings_[i]) greetings_[i] = ++last_;
        places.push_back(i);
    }
    const std::size_t maxGreetings = host_->peerCount / 4, maxPerAddress = host_->duplicatePeers / 4;
    if (places.size() <= std::min(maxGreetings, maxPerAddress)) return;
    std::ranges::sort(places, std::greater(), [this](std::size_t i) { return greetings_[i]; });
    std::size_t all = 0;
    std::map<enet_uint32, std::size_t> perAddress;
    for (const std::size_t i : places)
        if (++perAddress[host_->peers[i].address.host] > maxPerAddress || ++all > maxGreetings) {
            enet_peer_reset(&host_->peers[i]);
            greetings_[i] = 0;
        }
}

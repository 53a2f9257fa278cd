/*
 * Accepts clients through ENet, identifies them by name and key, and passes each sound on to the
 * others in the speaker's room. One thread executes Work::Run and is the only one to use the
 * guests, the strangers and the rate limiters, so these need no lock. Admit and SetMember may be
 * called from other threads: they change just the two tables under the mutex, and a flag makes the
 * relay's thread look for guests who have lost their place. When somebody enters or leaves a room,
 * those in it receive its complete new list.
 */
#include "native/voice/voice_relay.h"
#include "native/guests.h"
#include "native/reliable_udp.h"
#include "native/udp_host.h"
#include "native/voice/voice_protocol.h"
#include <algorithm>
#include <atomic>
#include <enet/enet.h>
#include <list>
#include <map>
#include <mutex>
#include <set>
#include <thread>

using namespace Voice;

struct VoiceRelay::Work {
    struct Guest {
        int number;
        ENetPeer* peer;
        std::string openId, room;   // empty: not identified yet; in no room
        RateLimiter rateLimiter;    // until identified
    };

    explicit Work(const std::string& listenAt, int port) : host(listenAt, port, maxGuests) {}

    void Run() {
        constexpr int pause = 5;   // milliseconds
        while (!ending) {
            host.MakeSpace();
            ENetEvent event;
            // ServeUdp is called once per round; the events that are already queued are then taken
            // without further waiting.
            for (int more = ServeUdp(host.Get(), event, pause); more > 0;
                 more = enet_host_check_events(host.Get(), &event))
                Handle(event);
            // Forget comes first, as enet_peer_disconnect_now raises no event that would clean up
            // later. It also takes the peer off the strangers, so the loop advances.
            while (ENetPeer* const stranger = strangers.NextToDisconnect()) {
                Forget(*static_cast<Guest*>(stranger->data));
                enet_peer_disconnect_now(stranger, 0);
            }
            // The flag is cleared before the tables are read, so a removal during LetGo causes
            // another pass.
            if (membersChanged.exchange(false)) LetGo();
        }
    }

    void Handle(const ENetEvent& event) {
        auto* const guest = static_cast<Guest*>(event.peer->data);
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            // Numbers start at 1 and belong to a connection: a player who reconnects gets a new
            // one.
            event.peer->data = &guests.emplace_back(Guest{++last, event.peer, "", ""});
            // Zero keeps ENet's default limit. With equal minimum and maximum, the time since the
            // last answer decides when a peer counts as lost.
            enet_peer_timeout(event.peer, 0, ReliableUdp::LostTimeout, ReliableUdp::LostTimeout);
            strangers.Add(event.peer);
        } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            if (guest)
                Receive(*guest,
                        {reinterpret_cast<const char*>(event.packet->data), event.packet->dataLength});
            enet_packet_destroy(event.packet);
        } else if (event.type == ENET_EVENT_TYPE_DISCONNECT && guest) {
            Forget(*guest);
        }
    }

    // Destroys the guest, so the reference is invalid afterwards. The room's name is moved out
    // first, and the others are told last, when the list no longer contains the guest.
    void Forget(Guest& guest) {
        guest.peer->data = nullptr;
        strangers.Remove(guest.peer);
        const std::string room = std::move(guest.room);
        guests.remove_if([&](const Guest& each) { return &each == &guest; });
        TellMembers(room);
    }

    // Each player has one connection, the latest one.
    void DropOlderConnection(const Guest& latest) {
        const auto before = std::ranges::find_if(
            guests, [&](const Guest& other) { return &other != &latest && other.openId == latest.openId; });
        if (before == guests.end()) return;
        // Copied because Forget destroys the entry that holds it.
        ENetPeer* const peer = before->peer;
        Forget(*before);
        enet_peer_disconnect_now(peer, 0);
    }

    // Removes guests from rooms that they no longer belong to.
    void LetGo() {
        for (Guest& guest : guests)
            if (!guest.room.empty() && !Belongs(guest.openId, guest.room))
                TellMembers(std::exchange(guest.room, ""));
    }

    // Locks the mutex, which isn't recursive, so it mustn't be called while that is held, as
    // during Hello.
    bool Belongs(const std::string& openId, const std::string& room) {
        const std::lock_guard lock(mutex);
        return members.contains({openId, room});
    }

    void Receive(Guest& guest, std::string_view bytes) {
        const auto now = std::chrono::steady_clock::now().time_since_epoch() / std::chrono::milliseconds(1);
        constexpr int msPerMessage = 15, maxAheadMs = 3000;   // a sound takes 20
        // An identified player's limiter is found by name, so reconnecting doesn't reset it.
        // Entries arise only for admitted names. Messages beyond the limit are dropped without a
        // response.
        if (!(guest.openId.empty() ? guest.rateLimiter : rateLimiters[guest.openId])
                 .Allows(now, msPerMessage, maxAheadMs))
            return;
        Reader message(bytes);
        if (message.kind == Kind::Hello) {
            message.Text();   // the app's id: each relay has only one service
            const std::string key = message.Text(), openId = message.Text();
            // Held until the older connection is dropped, which is possible because neither Forget
            // nor TellMembers locks it.
            const std::lock_guard lock(mutex);
            const auto found = admitted.find(openId);
            if (found == admitted.end() || found->second != key) return void(guest.openId.clear());
            guest.openId = openId;
            strangers.Remove(guest.peer);
            DropOlderConnection(guest);
        } else if (message.kind == Kind::Join || message.kind == Kind::Quit) {
            const std::string room = message.Text();
            const bool isJoin = message.kind == Kind::Join;
            int code = Done;
            // A guest without a name is refused either way, provided that no empty name was made a
            // member. Quitting a room other than the current one gives NotThere.
            if (isJoin ? !Belongs(guest.openId, room) : guest.openId.empty())
                code = Refused;
            else if (!isJoin && guest.room != room)
                code = NotThere;
            // For a move from "a" to "b", those left in "a" get their new list, then the guest
            // gets the response, and then everyone in "b", including the guest, gets the list. The
            // guest thus knows the result before seeing the members.
            if (code == Done) TellMembers(std::exchange(guest.room, isJoin ? room : ""), &guest);
            Send(guest, Writer(message.kind) << room << code << guest.number);
            if (code == Done && isJoin) TellMembers(room);
        } else if (message.kind == Kind::Sound && !guest.room.empty() && bytes.size() <= maxSoundBytes) {
            // Inserts the speaker's number between the kind and the package number, so the message
            // grows by four bytes. It is sent unreliably, as a repeated sound would come too late.
            const std::string sound = Writer(Kind::Sound).operator<<(guest.number).Append(message.rest);
            for (Guest& other : guests)
                if (&other != &guest && other.room == guest.room) Send(other, sound, 0);
        }
    }

    void TellMembers(const std::string& room, const Guest* except = nullptr) {
        if (room.empty()) return;
        Writer members(Kind::Members);
        members << room;
        for (const Guest& guest : guests)
            if (guest.room == room) members << guest.number << guest.openId;
        const std::string& message = members;
        for (Guest& guest : guests)
            if (guest.room == room && &guest != except) Send(guest, message);
    }

    static void Send(Guest& guest, const std::string& bytes, enet_uint32 flags = ENET_PACKET_FLAG_RELIABLE) {
        ENetPacket* const packet = enet_packet_create(bytes.data(), bytes.size(), flags);
        // ENet takes over the packet only if sending succeeds; otherwise it must be destroyed
        // here.
        if (enet_peer_send(guest.peer, 0, packet) != 0) enet_packet_destroy(packet);
    }

    static constexpr std::size_t maxGuests = 1000;
    UdpHost host;
    // A list, because each peer's data points to its Guest, whose address must stay the same while
    // others come and go.
    std::list<Guest> guests;
    Strangers strangers;
    std::map<std::string, RateLimiter> rateLimiters;   // by openId, shared by all of its connections
    int last = 0;
    std::mutex mutex;
    std::map<std::string, std::string> admitted;             // keys by openId, under the mutex
    std::set<std::pair<std::string, std::string>> members;   // openId and room, under the mutex
    std::atomic<bool> membersChanged = false;
    std::atomic<bool> ending = false;
    std::thread thread;
};

VoiceRelay::VoiceRelay(const std::string& listenAt, int port)
    : work_(std::make_unique<Work>(listenAt, port)) {
    // An IPv6 address needs brackets to set its colons apart from the port's: "::1" and 5000 give
    // "[::1]:5000". The port is asked from the host, since 0 lets the system choose one.
    url_ = (listenAt.find(':') == listenAt.npos ? listenAt : '[' + listenAt + ']') + ':' +
           std::to_string(work_->host.Port());
    // Started last, so that the host's port is read before the thread begins to use the host.
    work_->thread = std::thread([work = work_.get()] { work->Run(); });
}

VoiceRelay::~VoiceRelay() {
    // Run checks this once per round. The thread must have ended before Work is destroyed, as it
    // uses its members.
    work_->ending = true;
    work_->thread.join();
}

void VoiceRelay::Admit(const std::string& openId, const std::string& appKey) {
    const std::lock_guard lock(work_->mutex);
    work_->admitted[openId] = appKey;
}

void VoiceRelay::SetMember(const std::string& openId, const std::string& room, bool isMember) {
    const std::lock_guard lock(work_->mutex);
    if (isMember) {
        work_->members.emplace(openId, room);
    } else {
        work_->members.erase({openId, room});
        // Only a removal needs the flag; a new member is looked up when joining.
        work_->membersChanged = true;
    }
}

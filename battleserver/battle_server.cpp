/*
 * Runs several battles behind one UDP port. Each Update takes in network events, notes which lines
 * have gone silent, steps the battles for the frames that are due, sends what the sessions have
 * written, and finally removes battles that are over. A connection starts as a stranger without a
 * table; the first battle that accepts its message becomes its table. The mutex guards the lists
 * of tables and guests, because Open and the other public calls may come from another thread than
 * the one that Run starts.
 */
#include "battleserver/battle_server.h"
#include "base/game_time.h"
#include "base/system_time.h"
#include "native/guests.h"
#include "native/reliable_udp.h"
#include "native/udp_host.h"
#include <atomic>
#include <enet/enet.h>
#include <list>
#include <mutex>
#include <thread>

namespace Combat {
namespace {
constexpr std::size_t maxClients = 1000;
constexpr int maxMessagesBeforeToken = 8;
// 4 << 20 is 4,194,304 bytes. A guest who leaves more than that unacknowledged is dropped, which
// bounds the memory that one slow client can take up.
constexpr std::size_t maxUnacknowledgedBytes = 4 << 20;
constexpr int maxEmptyFrames = 2 * minute;   // then a battle without players ends

struct Table {   // a battle with everything it needs
    using Ended = BattleServer::Ended;

    Table(std::string_view content, std::string_view map, const Session::Setup& setup, Ended ended)
        : content(Content::Read(content)),
          map(map),
          session(this->content, this->map, setup),
          ended(std::move(ended)) {}

    // The session is built from this content and map, and members are initialised in the order of
    // their declaration, so both must stay above it.
    const Content content;
    const WalkMap map;
    Session session;
    const Ended ended;
    int emptyFrames = 0;   // frames without a player
};
}   // namespace

struct BattleServer::Work {
    struct Guest {
        Session::Client client;
        ENetPeer* peer = nullptr;
        Table* table = nullptr;   // null: no valid token yet
        int messagesBeforeToken = 0;
        enet_uint32 heardAt = 0;   // by the library's clock
        int silentMs = 0;          // since then
        bool isLineBroken = false;
        // Shared with the packets under way: ENet may free a packet after the guest has been
        // erased, and its callback still needs the counter.
        std::shared_ptr<std::size_t> waiting = std::make_shared<std::size_t>();
    };

    Work(const std::string& listenAt, int port) : host(listenAt, port, maxClients) {}

    // The thread works on the members of this struct, so it has to be joined before they are
    // destroyed. Without a call to Run there is nothing to join.
    ~Work() {
        ending = true;
        if (thread.joinable()) thread.join();
    }

    void Handle(const ENetEvent& event) {
        auto* guest = static_cast<Guest*>(event.peer->data);
        switch (event.type) {
        case ENET_EVENT_TYPE_CONNECT:
            // The peer keeps this address. That works because elements of a std::list stay where
            // they are while others come and go.
            event.peer->data = guest = &guests.emplace_back();
            guest->peer = event.peer;
            enet_peer_timeout(event.peer, 0, ReliableUdp::LostTimeout, ReliableUdp::LostTimeout);
            strangers.Add(event.peer);
            break;
        case ENET_EVENT_TYPE_RECEIVE: {
            const std::string_view bytes(reinterpret_cast<const char*>(event.packet->data),
                                         event.packet->dataLength);
            if (guest) Receive(*guest, bytes);
            enet_packet_destroy(event.packet);
            break;
        }
        case ENET_EVENT_TYPE_DISCONNECT:
            if (guest) Forget(*guest);
            event.peer->data = nullptr;
            break;
        default: break;
        }
    }

    void Drop(Guest& guest) {
        guest.peer->data = nullptr;
        // ENet reports no disconnect event after this call, so the guest has to be forgotten right
        // here. The reference is dead afterwards.
        enet_peer_disconnect_now(guest.peer, 0);
        Forget(guest);
    }

    // The first message shows which battle a client belongs to: each battle is asked until one knows the
    // token.
    void Receive(Guest& guest, std::string_view bytes) {
        if (guest.client.closed) return;
        if (guest.table) return guest.table->session.Receive(guest.client, bytes);
        if (++guest.messagesBeforeToken > maxMessagesBeforeToken) return void(guest.client.closed = true);
        for (Table& table : tables) {
            // Every attempt starts with a blank client, so nothing that the previous battle wrote
            // into it is carried over.
            guest.client = {};
            table.session.Add(guest.client);
            table.session.Receive(guest.client, bytes);
            if (guest.client.player >= 0) {
                guest.table = &table;
                return strangers.Remove(guest.peer);
            }
            table.session.Remove(guest.client);
        }
        if (tables.empty()) Session::Refuse(guest.client);   // the client's battle has ended
    }

    void Forget(Guest& guest) {
        strangers.Remove(guest.peer);
        if (guest.table) guest.table->session.Remove(guest.client);
        guests.remove_if([&](const Guest& each) { return &each == &guest; });
    }

    // A client acknowledges every frame. If nothing comes, its line is broken. While the server itself stands
    // still, there is nothing to acknowledge: however long that takes, it counts as one frame.
    void CheckLines() {
        constexpr int maxSilenceMs = maxBlindFrames * VirtualTime::ONE_FRAME_TIME;
        // Both times are unsigned, so the difference stays right when the library's clock wraps
        // around to 0.
        const enet_uint32 sinceLastCheckMs = host->serviceTime - std::exchange(checkedAt, host->serviceTime);
        const int passedMs = int(std::min<enet_uint32>(sinceLastCheckMs, VirtualTime::ONE_FRAME_TIME));
        for (Guest& guest : guests) {
            const enet_uint32 heardAt = guest.peer->lastReceiveTime;
            const bool isHeard = std::exchange(guest.heardAt, heardAt) != heardAt;
            guest.silentMs = isHeard ? 0 : guest.silentMs + passedMs;
            const bool isBroken = guest.silentMs > maxSilenceMs;
            // The exchange stores the new state and yields the old one: the session hears of a
            // change once, not in every frame.
            if (std::exchange(guest.isLineBroken, isBroken) != isBroken && guest.table)
                guest.table->session.OnLineChange(guest.client, isBroken);
        }
    }

    void Step() {
        for (Table& table : tables) {
            table.session.Step();
            // If only the computer plays, spectators may be watching.
            const bool isInUse =
                std::ranges::any_of(guests, [&](const Guest& guest) { return guest.table == &table; }) ||
                std::ranges::all_of(table.session.GetSetup().players, &Player::isComputer);
            table.emptyFrames = isInUse ? 0 : table.emptyFrames + 1;
        }
    }

    void SendAll() {
        host.MakeSpace();
        while (ENetPeer* const stranger = strangers.NextToDisconnect())
            Drop(*static_cast<Guest*>(stranger->data));
        // The iterator moves on before the body runs, since Drop erases the guest from this list.
        for (auto next = guests.begin(); next != guests.end();) {
            Guest& guest = *next++;
            // Set again each time because ENet recalculates the window itself, for example when a
            // peer announces its bandwidth.
            guest.peer->windowSize = ReliableUdp::Window;
            if (!guest.client.out.empty()) Send(guest, std::exchange(guest.client.out, {}));
            // A closed client is disconnected only after its queued data has gone out. That
            // changes the peer's state, so the call isn't repeated in the next pass.
            if (*guest.waiting > maxUnacknowledgedBytes)
                Drop(guest);
            else if (guest.client.closed && guest.peer->state == ENET_PEER_STATE_CONNECTED)
                enet_peer_disconnect_later(guest.peer, 0);
        }
    }

    // The client has to acknowledge the bytes; until then they count as waiting.
    static void Send(const Guest& guest, const std::string& bytes) {
        using Waiting = std::shared_ptr<std::size_t>;
        ENetPacket* const packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
        *guest.waiting += bytes.size();
        // The C callback can carry only a plain pointer, so the shared pointer itself lives on the
        // heap until the packet is freed.
        packet->userData = new Waiting(guest.waiting);
        packet->freeCallback = [](ENetPacket* gone) {
            const std::unique_ptr<Waiting> waiting(static_cast<Waiting*>(gone->userData));
            **waiting -= gone->dataLength;
        };
        // Destroying the unsent packet runs the callback too, which takes its bytes off the
        // counter again.
        if (enet_peer_send(guest.peer, 0, packet) != 0) enet_packet_destroy(packet);
    }

    void Close() {
        for (auto table = tables.begin(); table != tables.end();) {
            if (!table->session.IsOver() && table->emptyFrames < maxEmptyFrames) {
                ++table;
                continue;
            }
            for (Guest& guest : guests)
                if (guest.table == &*table) {
                    // Must happen before the table is erased, or Receive and Forget would follow a
                    // dangling pointer. The next SendAll disconnects these guests, as their client
                    // is marked closed.
                    guest.table = nullptr;
                    guest.client = {.closed = true};
                }
            // The mutex is held during this call, so the callback must not call Open, Do or
            // anything else that locks it.
            if (table->ended) table->ended(table->session);
            table = tables.erase(table);
        }
    }

    void Update(int pauseMs) {
        ENetEvent event;
        // However much arrives, the battles get their turn.
        const std::int64_t until = std::max(next, SystemTime::Steady() + 10);
        // Waits without the lock, so other threads can open battles meanwhile.
        int more = ServeUdp(host.Get(), event, pauseMs);
        while (more > 0) {
            {
                const std::lock_guard lock(mutex);
                Handle(event);
            }
            more = SystemTime::Steady() < until ? ServeUdp(host.Get(), event, 0) : 0;
        }
        const std::lock_guard lock(mutex);
        CheckLines();
        // If the server is 50 frames behind, `next` is moved to 10 frames before now. The loop
        // below includes both ends, so it runs 11 frames and the rest are skipped.
        constexpr int maxCatchUpMs = 10 * VirtualTime::ONE_FRAME_TIME;   // at once, after a pause
        const std::int64_t now = SystemTime::Steady();
        const bool late = next < now - maxCatchUpMs;
        if (late) next = now - maxCatchUpMs;
        for (; next <= now; next += VirtualTime::ONE_FRAME_TIME)
            if (!isSteppedByTest) Step();
        if (late)
            for (Table& table : tables) table.session.TellTime();
        SendAll();
        Close();
    }

    UdpHost host;
    std::mutex mutex;   // guards everything below
    bool isSteppedByTest = false;
    std::list<Table> tables;
    std::list<Guest> guests;
    Strangers strangers;
    enet_uint32 checkedAt = 0;                  // the lines, by the library's clock
    std::int64_t next = SystemTime::Steady();   // when the next frame is due
    std::atomic<bool> ending = false;
    std::thread thread;
};

BattleServer::BattleServer(const std::string& listenAt, int port)
    : work_(std::make_unique<Work>(listenAt, port)), port_(work_->host.Port()) {}

BattleServer::~BattleServer() = default;

void BattleServer::Open(std::string_view content, std::string_view map, const Session::Setup& setup,
                        Ended ended) {
    std::list<Table> opened;   // reading the files doesn't hold up other battles
    opened.emplace_back(content, map, setup, std::move(ended));
    const std::lock_guard lock(work_->mutex);
    // Splicing relinks the list node: the table isn't copied or moved, and the lock is held only
    // briefly.
    work_->tables.splice(work_->tables.end(), opened);
}

void BattleServer::Update() { work_->Update(0); }

void BattleServer::Run() {
    work_->thread = std::thread([work = work_.get()] {
        constexpr int pauseMs = 5;
        while (!work->ending) work->Update(pauseMs);
    });
}

// Takes no lock, and the pointer is valid only until Close removes the battle.
const Session* BattleServer::Find(std::uint64_t id) const {
    for (const Table& table : work_->tables)
        if (table.session.GetSetup().id == id) return &table.session;
    return nullptr;
}

void BattleServer::BreakConnections() {
    const std::lock_guard lock(work_->mutex);
    for (Work::Guest& guest : work_->guests) guest.client.closed = true;
}

void BattleServer::Do(const std::function<void(Session&)>& task) {
    const std::lock_guard lock(work_->mutex);
    for (Table& table : work_->tables) task(table.session);
}

void BattleServer::EndAll() {
    const std::lock_guard lock(work_->mutex);
    for (Table& table : work_->tables) table.session.GiveUp(0);
}

void BattleServer::RunFramesAndStop(int frames) {
    {
        // The lock ends with this block because RunFrames takes the same mutex, which can't be
        // locked twice by one thread.
        const std::lock_guard lock(work_->mutex);
        work_->isSteppedByTest = true;
    }
    RunFrames(frames);
}

void BattleServer::RunFrames(int frames) {
    const std::lock_guard lock(work_->mutex);
    while (frames--) work_->Step();
}
}   // namespace Combat

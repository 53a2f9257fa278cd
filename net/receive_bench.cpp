/*
 * Measures what receiving a message costs beyond decoding its body. After a handshake, each
 * iteration first decodes the same body 100 times directly, then passes 100 packages with that
 * body to the handler as one block of bytes and empties its queue. Timing both in the same
 * iteration exposes them to similar conditions, which steadies their ratio. One benchmark uses a
 * small flat message, the other a room with ten nested records.
 */
#include "net/transport/public_socket_event_handler.h"
#include "protocol/messages/login.h"
#include "protocol/messages/rooms.h"
#include <benchmark/benchmark.h>
#include <chrono>

namespace {
using namespace GameMsg;

int processed = 0;
template <class M> void Process(M&) { ++processed; }

template <class Step> double Seconds(Step step) {
    const auto start = std::chrono::steady_clock::now();
    step();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// A message's whole way, from the socket's bytes through the queue to its receiver, compared with only
// decoding its body. The ratio should stay below 1.5.
template <class M> void Receive_(benchmark::State& state, const std::string& body) {
    // Static, because the table of receivers keeps a pointer to it.
    static constexpr Receiver row = Receive<M>().template Call<Process<M>>();
    Receivers::Clear();
    // Must come before the Channel is made, which looks up its receivers only once, in its
    // constructor.
    Receivers::Add({&row, 1});
    // The id carries whichever message is being measured, independently of the real tables.
    const MessageRow ids[] = {{11601, nullptr, M::fields.name}};
    PublicSocketEventHandler events(std::make_shared<const Channel>(ids));
    events.OnConnected();
    events.OnRead(PackageProtocol::encode(PackageType::PKG_HANDSHAKE, R"({"code":200,"sys":{}})"));
    constexpr int count = 100;
    std::string bytes;
    for (int i = 0; i < count; ++i) bytes += ServerProtocol::PackPush(11601, body);

    double bare = 0, whole = 0;
    M message;
    for (auto _ : state) {
        bare += Seconds([&] {
            for (int i = 0; i < count; ++i) {
                message.Clear();
                message.Deserialize(body);
            }
        });
        whole += Seconds([&] {
            events.OnRead(bytes);
            // Emptying the queue belongs to the measured way, and keeps messages from piling up
            // over the iterations.
            for (ReceiverMeta meta; events.TryDequeue(meta);)
                meta.receiver->Process(*meta.message, {meta.id, nullptr, meta.time});
        });
    }
    if (processed == 0) state.SkipWithError("nothing came");
    // The sums cover all iterations: dividing by `count` leaves one message per iteration, and
    // kAvgIterations divides by the iterations. For example, 0.002 s over 10 iterations are 2000
    // ns per message.
    state.counters["bare_ns"] = benchmark::Counter(bare / count * 1e9, benchmark::Counter::kAvgIterations);
    state.counters["whole_ns"] = benchmark::Counter(whole / count * 1e9, benchmark::Counter::kAvgIterations);
    state.counters["ratio"] = whole / bare;
}

void Answer(benchmark::State& state) {
    Receive_<EnQueueResponse>(
        state, R"({"code":0,"ticketId":123456789012,"order":17,"rate":0.5,"wicketId":"gate-1"})");
}

void Room(benchmark::State& state) {
    EnterRoomResponse room;
    room.Clear();
    room.RoomInfo.RoomersInfo.resize(10);
    for (auto& seat : room.RoomInfo.RoomersInfo) {
        // Clearing comes before the name is set, or the name would be lost.
        ClearFields(decltype(seat.RoomerInfo)::fields, &seat.RoomerInfo);
        seat.RoomerInfo.Name = "Summoner of ten";
    }
    Receive_<EnterRoomResponse>(state, room.SerializeToBytes());
}

BENCHMARK(Answer);
BENCHMARK(Room);
}   // namespace

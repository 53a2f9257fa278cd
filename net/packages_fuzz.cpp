/*
 * Feeds arbitrary bytes to the two socket event handlers, as if a server had sent them, to
 * exercise splitting, decoding and queueing. The first byte of an input picks the mode and the
 * piece size; the rest is delivered piece by piece, and the queue is emptied after each one. Each
 * target builds its channel once, from its own small table of messages.
 */
#include "base/fuzz.h"
#include "net/battle/framed_socket_event_handler.h"
#include "net/transport/public_socket_event_handler.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/login.h"

using namespace GameMsg;

namespace {
// A channel with receivers of its own, which other tests don't see.
std::shared_ptr<const Channel> OwnChannel(std::span<const Receiver> receivers,
                                          std::span<const MessageRow> ids) {
    // Receivers is shared by the whole program, so the rows are present only while the channel is
    // built. The first Clear also drops whatever was registered before.
    Receivers::Clear();
    Receivers::Add(receivers);
    const auto channel = std::make_shared<const Channel>(ids);
    Receivers::Clear();
    return channel;
}
}   // namespace

// Input: what a server sends once the client is connected; the first byte sets the size of the pieces.
FUZZ(Packages) {
    static constexpr Receiver receivers[] = {Receive<PushEnQueueTurn>(), Receive<EnQueueResponse>()};
    // Two ids share one name, so the input can reach the same receiver by either.
    static constexpr MessageRow ids[] = {{2650, nullptr, "EnQueueResponse"},
                                         {11601, nullptr, "PushEnQueueTurn"},
                                         {10002, nullptr, "PushEnQueueTurn"}};
    static const auto channel = OwnChannel(receivers, ids);
    if (bytes.empty()) return;
    PublicSocketEventHandler events(channel);
    SocketEventHandler::withTexts = bytes[0] & 1;
    // Ranges from 1 to 1021 and is never zero, so the loop always advances. The cast keeps bytes
    // above 127 from turning negative.
    const std::size_t piece = std::uint8_t(bytes[0]) * 4 + 1;
    events.OnConnected();
    bool asked = false;
    for (bytes.remove_prefix(1); !bytes.empty(); bytes.remove_prefix(std::min(piece, bytes.size()))) {
        events.OnRead(bytes.substr(0, piece));
        for (ReceiverMeta meta; events.TryDequeue(meta);) {
        }
        events.OnHandShakeSynAckRecv();
        // The exchange is evaluated only once the handler is ready, so the packing below runs at
        // most once per input.
        if (!events.Ready() || std::exchange(asked, true)) continue;
        for (int i = 0; i < 5; ++i) {
            try {
                events.Pack({2650, PackageType::PKG_DATA, "{}"});
            } catch (const MalformedMessage&) {
            }
        }
    }
    events.TakeStatuses();
    // The flag is static and would otherwise change how the next target runs.
    SocketEventHandler::withTexts = false;
}

// Input: what a battle server sends, in pieces or as datagrams; the first byte sets their size.
FUZZ(BattlePackages) {
    static constexpr Receiver receivers[] = {Receive<MsgMonster>().AtFrame<&MsgMonster::FramNum>(),
                                             Receive<MsgUserAttrib>(), Receive<MsgLoginGS>()};
    static constexpr MessageRow ids[] = {
        {10001, nullptr, "MsgMonster"}, {20002, nullptr, "MsgUserAttrib"}, {20001, nullptr, "MsgLoginGS"}};
    static const auto channel = OwnChannel(receivers, ids);
    if (bytes.empty()) return;
    WatchSocketEventHandler events(channel);
    const std::size_t piece = std::uint8_t(bytes[0]) * 4 + 1;
    for (bytes.remove_prefix(1); !bytes.empty(); bytes.remove_prefix(std::min(piece, bytes.size()))) {
        // Even first bytes give a stream, odd ones datagrams: 2 makes pieces of 9 and 9 % 8 is 1,
        // while 3 makes 13, which leaves 5.
        if (piece % 8 == 1)
            events.OnRead(bytes.substr(0, piece));
        else
            events.OnDatagram(bytes.substr(0, piece));
        // Two of the three receivers name no frame member, so GetFrame is tried on these as well.
        for (ReceiverMeta meta; events.TryDequeue(meta);) meta.receiver->GetFrame(*meta.message);
    }
}

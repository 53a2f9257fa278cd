/*
 * Cuts received bytes into packages, turns those with a known id into messages and queues them.
 * Split does the cutting and hands each package to the virtual OnPackage, where subclasses divert
 * or record it. An incomplete package stays in left_ until the next read.
 */
#include "net/battle/framed_socket_event_handler.h"
#include "base/game_logging.h"
#include "net/ports.h"
#include "protocol/messages/battle_msg_proto.h"

using namespace GameMsg;

void FramedSocketEventHandler::Split(std::string_view bytes, std::size_t shortestBody) {
    ResetTimeout();
    std::string joined;
    if (!left_.empty()) {
        // `joined` owns the memory that `bytes` refers to from here on, so it must live until the
        // end of the function.
        joined = std::exchange(left_, {}).append(bytes);
        bytes = joined;
    }
    // Checked before each package, as handling one may close the connection.
    while (!Closed()) {
        const auto package = CombatPackage::Take(bytes);
        if (!package) break;
        if (package->Body().size() < shortestBody) continue;
        // A package that can't be read costs only itself; those behind it are still handled.
        try {
            OnPackage(*package);
        } catch (const std::exception& error) {
            GameLogging::Error("Can't read a battle message: {0}", error.what());
        }
    }
    left_ = bytes;
}

void FramedSocketEventHandler::OnRead(std::string_view bytes) { Split(bytes, 1); }

void FramedSocketEventHandler::OnDatagram(std::string_view bytes) {
    Split(bytes, 0);
    left_.clear();   // the next datagram starts a new package
}

void FramedSocketEventHandler::Receive(const CombatPackage& package) {
    const Receiver* const receiver = ReceiverOf(package.id);
    if (!receiver) return;
    ReceiverMeta meta = NewMeta(package.id, *receiver);
    meta.message->Deserialize(package.Body());
    Enqueue(std::move(meta));
}

bool CombatSocketEventHandler::IsRtsMsg(int id) {
    return id >= ECombatMsgProto::_MSG_RTS_BEGIN && id < ECombatMsgProto::_MSG_RTS_END;
}

// Map packages go to the map whole and immediately, bypassing the message queue.
void CombatSocketEventHandler::OnPackage(const CombatPackage& package) {
    if (IsRtsMsg(package.id)) return Ports::RTSPlugins::Rts_OnSync(package.bytes);
    Receive(package);
}

std::optional<std::string> CombatSocketEventHandler::Pack(const Outgoing& message) {
    return CombatPackage::encode(message.id, message.body);
}

void RecordedSocketEventHandler::OnPackage(const CombatPackage& package) {
    // Recorded first, so that the record also has packages whose handling fails.
    if (withRecord) Ports::RecordHelper::RecUDPEvent(SocketEventType::UDPOnHandleRead, package.bytes);
    CombatSocketEventHandler::OnPackage(package);
}

std::optional<std::string> SimulateLobbySocketEventHandler::Pack(const Outgoing& message) {
    // The most that the length field can express.
    constexpr std::size_t maxBodySize = 0xFFFF - CombatPackage::HeaderLength;
    return CombatPackage::encode(message.id, message.body, maxBodySize);
}

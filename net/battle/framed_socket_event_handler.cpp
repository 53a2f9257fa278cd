#include "net/battle/framed_socket_event_handler.h"
#include "base/game_logging.h"
#include "net/ports.h"
#include "protocol/messages/battle_msg_proto.h"

using namespace GameMsg;

namespace {
constexpr std::size_t headerLength = CombatPackage::HeaderLength;

std::size_t ReadUint16(std::string_view bytes, std::size_t at) {
    return std::uint8_t(bytes[at]) | std::uint8_t(bytes[at + 1]) << 8;
}
}   // namespace

void FramedSocketEventHandler::Split(std::string_view bytes, std::size_t shortest) {
    ResetTimeout();
    std::string joined;
    if (!left_.empty()) {
        joined = std::exchange(left_, {}).append(bytes);
        bytes = joined;
    }
    while (bytes.size() >= headerLength && !Closed()) {
        const std::size_t length = std::max(ReadUint16(bytes, 0), headerLength);
        if (bytes.size() < length) break;
        const std::string_view package = bytes.substr(0, length);
        bytes.remove_prefix(length);
        if (length >= shortest) {
            try {
                OnPackage(int(ReadUint16(package, 2)), package);
            } catch (const std::exception& error) {
                GameLogging::Error("Can't read a battle message: {0}", error.what());
            }
        }
    }
    left_ = bytes;
}

void FramedSocketEventHandler::OnRead(std::string_view bytes) { Split(bytes, headerLength + 1); }

void FramedSocketEventHandler::OnDatagram(std::string_view bytes) {
    Split(bytes, headerLength);
    left_.clear();   // the next datagram starts a new package
}

void FramedSocketEventHandler::Receive(int id, const Receiver& receiver, std::string_view body) {
    ReceiverMeta meta = NewMeta(id, receiver);
    meta.message->Deserialize(body);
    Enqueue(std::move(meta));
}

bool CombatSocketEventHandler::IsRtsMsg(int id) {
    return id >= ECombatMsgProto::_MSG_RTS_BEGIN && id < ECombatMsgProto::_MSG_RTS_END;
}

void CombatSocketEventHandler::OnPackage(int id, std::string_view package) {
    if (IsRtsMsg(id)) return Ports::RTSPlugins::Rts_OnSync(package);
    if (const Receiver* const receiver = ReceiverOf(id)) Receive(id, *receiver, package.substr(headerLength));
}

std::optional<std::string> CombatSocketEventHandler::Pack(const Outgoing& message) {
    return CombatPackage::encode(message.id, message.body);
}

void RecordedSocketEventHandler::OnPackage(int id, std::string_view package) {
    if (withRecord) Ports::RecordHelper::RecUDPEvent(SocketEventType::UDPOnHandleRead, package);
    CombatSocketEventHandler::OnPackage(id, package);
}

void SimulateLobbySocketEventHandler::OnPackage(int id, std::string_view package) {
    if (const Receiver* const receiver = ReceiverOf(id)) Receive(id, *receiver, package.substr(headerLength));
}

std::optional<std::string> SimulateLobbySocketEventHandler::Pack(const Outgoing& message) {
    constexpr std::size_t maxBodySize = 0xFFFF - headerLength;   // the most that the length field can express
    return CombatPackage::encode(message.id, message.body, maxBodySize);
}

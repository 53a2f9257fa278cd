#pragma once
#include "net/transport/socket_event_handler.h"
#include "protocol/package.h"

// Reads what login and lobby servers send: cuts the stream into packages, and reads those messages that have
// a receiver.
class PublicSocketEventHandler : public SocketEventHandler {
public:
    using SocketEventHandler::SocketEventHandler;

    void OnConnected() override;
    void OnRead(std::string_view bytes) override;

    // These are called by the main thread.
    std::optional<std::string> Pack(const Outgoing& message) override;
    bool Ready() const override { return ready_; }
    std::uint32_t LastRequestId() const override { return ready_ ? protocol_->ReqID() : 0; }
    void OnHandShakeSynAckRecv() override { ready_ = protocol_ != nullptr; }
    // Handles a message of a record as if it had just arrived.
    void SimulateProcessNetMsg(int id, std::string_view json);

private:
    enum class ProtocolState { start, handshaking, working, closed };

    void ProcessMessage(PackageType type, std::string_view body);
    void HandShake(std::string_view body);
    void Data(std::string_view body);
    void Batch(const PackageMessage& message, const rapidjson::Value& body);
    void ProcessNetMsg(int id, std::uint32_t answeredRequest, const GameMsg::Receiver* receiver,
                       const rapidjson::Value& body);
    void ProcessNetMsg(int id, const rapidjson::Value& body) { ProcessNetMsg(id, 0, ReceiverOf(id), body); }

    ProtocolState state_ = ProtocolState::start;
    std::string package_;                         // a package that is still incomplete
    std::unique_ptr<MessageProtocol> protocol_;   // null before the server's handshake
    bool ready_ = false;                          // the main thread has processed the handshake
};

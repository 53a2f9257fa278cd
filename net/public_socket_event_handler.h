#pragma once
#include "net/package.h"
#include "net/socket_event_handler.h"

// Reads what login and lobby servers send: cuts the stream into packages, and those into messages for which
// there is a receiver.
class PublicSocketEventHandler final : public SocketEventHandler {
public:
    explicit PublicSocketEventHandler(std::shared_ptr<const GameMsg::Channel> channel)
        : channel_(std::move(channel)) {}

    void OnConnected() override;
    void OnRead(std::string_view bytes) override;

    // For the main thread, once it has got the server's handshake.
    MessageProtocol* Protocol() const { return protocol_.get(); }

private:
    enum class ProtocolState { start, handshaking, working, closed };

    void ProcessMessage(PackageType type, std::string_view body);
    void HandShake(std::string_view body);
    void Data(std::string_view body);
    void Batch(const PackageMessage& message, const rapidjson::Value& body);
    void ProcessNetMsg(int id, std::uint32_t answers, const GameMsg::Receiver* receiver,
                       const rapidjson::Value& body);
    void ProcessNetMsg(int id, const rapidjson::Value& body) { ProcessNetMsg(id, 0, ReceiverOf(id), body); }
    const GameMsg::Receiver* ReceiverOf(int id) const;

    const std::shared_ptr<const GameMsg::Channel> channel_;
    ProtocolState state_ = ProtocolState::start;
    std::string package_;   // that hasn't come whole yet
    std::unique_ptr<MessageProtocol> protocol_;
};

#pragma once
#include "net/protobuf.h"
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

// What a login or lobby server and the client say to each other, as bytes: packages, and in those with data
// one message each.
//
//     package   type, 3 bytes of length with the high one first, body
//     message   flags, request id in groups of 7 bits, 2 bytes of message id, JSON; a push has no request id,
//               an answer no message id: it has that of its request

enum class PackageType : std::uint8_t {
    PKG_HANDSHAKE = 1,
    PKG_HANDSHAKE_ACK,
    PKG_HEARTBEAT,
    PKG_DATA,
    PKG_KICK,   // by the server
};

struct PackageProtocol {
    static constexpr std::size_t HEADER_LENGTH = 4, MaxBody = 0xFFFFFF;
    static std::string encode(PackageType type, std::string_view body);   // throws for a longer body
    // The length that a header of 4 bytes tells.
    static std::size_t BodyLength(std::string_view header);
};

// A received message.
struct PackageMessage {
    int routeId = 0;         // the message id
    std::uint32_t id = 0;    // of the request that it answers, 0 for a push
    std::string_view body;   // JSON, or of `binary`
    bool binary = false;     // as the server's schema of this message says
};

// One connection's messages between two handshakes: which requests wait for their answer, and how the server
// wants its bodies. The main thread encodes, the socket's decodes.
class MessageProtocol {
public:
    MessageProtocol() = default;
    // The handshake's schemas of what the server and the client send, as JSON objects.
    MessageProtocol(const rapidjson::Value& serverProtos, const rapidjson::Value& clientProtos)
        : protobuf_(clientProtos, serverProtos) {}

    std::string encode(int route, std::string_view json);   // as the next request
    // Nothing for what is neither a push nor the answer to a request. Throws MalformedMessage.
    std::optional<PackageMessage> decode(std::string_view message);
    const Protobuf& Codec() const { return protobuf_; }

    std::uint32_t ReqID() const { return reqID_; }   // the last request's; the main thread's

private:
    Protobuf protobuf_;   // never changes
    std::uint32_t reqID_ = 0;
    std::mutex mutex_;
    std::unordered_map<std::uint32_t, int> reqMap_;   // request id to message id; under the mutex
};

// Battle messages, and those of the simulated lobby: 4 bytes of length and id, the low ones first, and a
// body.
struct CombatPackage {
    static constexpr std::size_t HeaderLength = 4, MaxBody = 1024;
    static std::string encode(int id, std::string_view body, std::size_t maxBody = MaxBody);
};

void AppendVarint(std::string& out, std::uint32_t value);
// Takes it from the front; throws MalformedMessage when it doesn't end or is larger.
std::uint32_t TakeVarint(std::string_view& bytes);

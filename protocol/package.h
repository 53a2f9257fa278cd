#pragma once
#include "protocol/protobuf.h"
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

// The bytes that login and lobby servers exchange with the client: packages, of which those with data contain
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
    PKG_KICK,   // the server ends the connection
};

struct PackageProtocol {
    static constexpr std::size_t HEADER_LENGTH = 4, MaxBody = 0xFFFFFF;
    static constexpr int LobbyVersion = 1015;   // of the messages; the server sends its own in the handshake
    static std::string encode(PackageType type, std::string_view body);   // throws if the body is longer
    // The length given in a header of 4 bytes.
    static std::size_t BodyLength(std::string_view header);

    struct Package {
        PackageType type;
        std::string_view body;   // refers to the bytes that it was taken from
    };

    // Removes the first package from the front of `bytes`, if it is complete.
    static std::optional<Package> Take(std::string_view& bytes);
};

// A received message.
struct PackageMessage {
    int routeId = 0;         // the message id
    std::uint32_t id = 0;    // id of the request that it answers; 0 for a push
    std::string_view body;   // JSON, unless `binary` is set
    bool binary = false;     // encoded by the server's schema for this message
};

// The messages of one connection between two handshakes: which requests await their response, and how the
// server wants bodies encoded. The main thread encodes, the socket's thread decodes.
class MessageProtocol {
public:
    MessageProtocol() = default;

    // The schemas from the handshake for what the server and the client send, as JSON objects.
    MessageProtocol(const rapidjson::Value& serverProtos, const rapidjson::Value& clientProtos)
        : protobuf_(clientProtos, serverProtos) {}

    std::string encode(int route, std::string_view json);   // numbered as the next request
    // Returns nothing unless the message is a push or the response to an open request. Throws
    // MalformedMessage.
    std::optional<PackageMessage> decode(std::string_view message);
    const Protobuf& Codec() const { return protobuf_; }

    std::uint32_t ReqID() const { return reqID_; }   // id of the last request; for the main thread

private:
    Protobuf protobuf_;   // immutable
    std::uint32_t reqID_ = 0;
    std::mutex mutex_;
    std::unordered_map<std::uint32_t, int> reqMap_;   // request id to message id; guarded by the mutex
};

// The server's side of the same messages. Answers and pushes are complete packages.
struct ServerProtocol {
    struct Request {
        std::uint32_t id;   // the answer carries it, too
        int route;          // the message id
        std::string_view body;
    };

    static Request ReadRequest(std::string_view message);   // throws MalformedMessage
    static std::string PackAnswer(std::uint32_t request, std::string_view body);
    static std::string PackPush(int route, std::string_view body);
};

// Messages of battles and of the simulated lobby: 4 bytes of length and id, low bytes first, then a body. The
// length includes these bytes; if it is less than 4, it counts as 4.
struct CombatPackage {
    static constexpr std::size_t HeaderLength = 4, MaxBody = 1024;
    static std::string encode(int id, std::string_view body, std::size_t maxBody = MaxBody);
    // Removes the first package from the front of `bytes`, if it is complete.
    static std::optional<CombatPackage> Take(std::string_view& bytes);

    int id;
    std::string_view bytes;   // the whole package; refers to the bytes that it was taken from
    std::string_view Body() const { return bytes.substr(HeaderLength); }
};

void AppendVarint(std::string& out, std::uint32_t value);
// Removes a number from the front of `bytes`; throws MalformedMessage if it is incomplete or too large.
std::uint32_t TakeVarint(std::string_view& bytes);

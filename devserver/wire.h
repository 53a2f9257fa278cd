#pragma once
#include "protocol/server_style.h"
#include <optional>
#include <string>

// The server's side of the protocol of login and lobby connections: packages in a stream of bytes, each of
// type Data with one request, response or push.
namespace DevServer {

enum class PackageType : std::uint8_t { Handshake = 1, HandshakeAck, Heartbeat, Data, Kick };

struct Package {
    PackageType type;
    std::string_view body;   // refers to the bytes that it was taken from
};

// Removes the first package from the front, if it is complete.
std::optional<Package> TakePackage(std::string_view& bytes);
// Throws MalformedMessage if the package that begins here is larger than any client's.
constexpr std::size_t packageHeaderSize = 4, maxRequestBytes = 16384;
void CheckRequest(std::string_view bytes);
std::string Pack(PackageType type, std::string_view body = "{}");   // throws MalformedMessage above 16 MB

struct Request {
    std::uint32_t id;   // the response carries it, too
    int route;          // the kind of request: an ELobbyMsgProto
    std::string_view body;
};

Request ReadRequest(std::string_view message);   // throws MalformedMessage
std::string PackAnswer(std::uint32_t id, std::string_view body);
std::string PackPush(int route, std::string_view body);

// Whether no text is longer than `maxTextSize` bytes, and no list longer than any client's.
bool IsWithinLimits(const ::Record& record, const void* fields, std::size_t maxTextSize);
}   // namespace DevServer

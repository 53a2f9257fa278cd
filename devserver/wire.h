#pragma once
#include "net/manner.h"
#include <optional>
#include <string>

// The server's side of what login and lobby connections speak: packages in a stream of bytes, and in those of
// type Data one request, answer or push.
namespace DevServer {

enum class PackageType : std::uint8_t { Handshake = 1, HandshakeAck, Heartbeat, Data, Kick };

struct Package {
    PackageType type;
    std::string_view body;   // lies in the bytes that it was taken from
};
// Takes the first package off the front, if it is there whole.
std::optional<Package> TakePackage(std::string_view& bytes);
// The length of the package that begins here. Throws MalformedMessage when it is larger than any client's.
constexpr std::size_t packageHeader = 4, longestRequest = 16384;
void CheckRequest(std::string_view bytes);
std::string Pack(PackageType type, std::string_view body = "{}");   // throws MalformedMessage above 16 MB

struct Request {
    std::uint32_t id;   // the answer carries it, too
    int route;          // what is asked: an ELobbyMsgProto
    std::string_view body;
};
Request ReadRequest(std::string_view message);   // throws MalformedMessage
std::string PackAnswer(std::uint32_t id, std::string_view body);
std::string PackPush(int route, std::string_view body);

// Whether it has no text above so many bytes, and no list that is longer than any client's.
bool IsShort(const ::Record& record, const void* fields, std::size_t longestText);
}   // namespace DevServer

/*
 * Packs and unpacks the bytes of two kinds of connection. On the lobby's, PackageProtocol frames a
 * body with its type and length, and inside it MessageProtocol, for the client, or ServerProtocol,
 * for the server, puts flags, a request's number or a route before the content. On the battle's,
 * CombatPackage has a header with length and id only. The Take functions remove one complete
 * package from the front of a buffer and return nothing while it is incomplete, so they can be
 * called in a loop as bytes arrive.
 */
#include "protocol/package.h"
#include "base/game_logging.h"
#include "protocol/json.h"
#include "protocol/message.h"
#include <algorithm>

using GameMsg::MalformedMessage;

namespace {
enum MessageType { MSG_REQUEST, MSG_NOTIFY, MSG_RESPONSE, MSG_PUSH };   // bits 1 to 3 of the flags
constexpr int MSG_Route_Mask = 1, MSG_Type_Mask = 7;                    // bit 0: the message id is a number

void RequireBytes(std::string_view bytes, std::size_t count) {
    if (bytes.size() < count) throw MalformedMessage("unexpected end of the message");
}

int TakeRoute(std::string_view& bytes) {
    RequireBytes(bytes, 2);
    // The high byte comes first: 01 FA is 506. Without the casts, bytes from 80 on could be
    // negative and spoil the result.
    const int route = std::uint8_t(bytes[0]) << 8 | std::uint8_t(bytes[1]);
    bytes.remove_prefix(2);
    return route;
}

void AppendRoute(std::string& out, int route) {
    out += char(route >> 8);
    out += char(route);
}
}   // namespace

void AppendVarint(std::string& out, std::uint32_t value) {
    // Seven bits per byte, the lowest first, and the top bit says that more follow: 300 becomes AC
    // 02.
    for (; value >= 0x80; value >>= 7) out += char(value | 0x80);
    out += char(value);
}

std::uint32_t TakeVarint(std::string_view& bytes) {
    std::uint64_t value = 0;
    // Five bytes hold 35 bits, so the sum is kept in 64 bits and a fifth byte that exceeds 32 is
    // noticed. A sixth byte is never read.
    for (int shift = 0; shift < 35; shift += 7) {
        RequireBytes(bytes, 1);
        const std::uint8_t byte = bytes[0];
        bytes.remove_prefix(1);
        value |= std::uint64_t(byte & 0x7F) << shift;
        if (byte < 0x80 && value <= UINT32_MAX) return std::uint32_t(value);
    }
    throw MalformedMessage("a number is too large");
}

std::string PackageProtocol::encode(PackageType type, std::string_view body) {
    if (body.size() > MaxBody)
        throw MalformedMessage("the package is too long: " + std::to_string(body.size()) + " bytes");
    std::string package;
    package.reserve(HEADER_LENGTH + body.size());
    package += char(type);
    // The length has three bytes, the highest first: a body of 300 bytes gets 00 01 2C.
    for (const int shift : {16, 8, 0}) package += char(body.size() >> shift);
    return package.append(body);
}

std::size_t PackageProtocol::BodyLength(std::string_view header) {
    return std::uint8_t(header[1]) << 16 | std::uint8_t(header[2]) << 8 | std::uint8_t(header[3]);
}

std::optional<PackageProtocol::Package> PackageProtocol::Take(std::string_view& bytes) {
    // The size of the header is checked first, because BodyLength() reads its bytes without
    // checking.
    if (bytes.size() < HEADER_LENGTH || bytes.size() < HEADER_LENGTH + BodyLength(bytes)) return {};
    const Package package{PackageType(bytes[0]), bytes.substr(HEADER_LENGTH, BodyLength(bytes))};
    bytes.remove_prefix(HEADER_LENGTH + package.body.size());
    return package;
}

std::string MessageProtocol::encode(int route, std::string_view json) {
    std::string message(1, char(MSG_REQUEST << 1 | MSG_Route_Mask));
    AppendVarint(message, reqID_ + 1);
    AppendRoute(message, route);
    if (protobuf_.CanEncode(route))
        message += protobuf_.encode(route, GameMsg::JsonBody(json));
    else
        message += json;
    const std::lock_guard lock(mutex_);
    // A response carries only the request's number, so decode() needs this entry to find out which
    // message it answers.
    reqMap_.emplace(++reqID_, route);
    return message;
}

std::optional<PackageMessage> MessageProtocol::decode(std::string_view message) {
    RequireBytes(message, 1);
    const int flags = std::uint8_t(message[0]);
    message.remove_prefix(1);
    PackageMessage result;
    switch (flags >> 1 & MSG_Type_Mask) {
    case MSG_RESPONSE: {
        result.id = TakeVarint(message);
        const std::lock_guard lock(mutex_);
        const auto request = reqMap_.find(result.id);
        // An answer to an unknown request is dropped. So is a second answer to the same one, as
        // the first removes the entry.
        if (request == reqMap_.end()) return {};
        result.routeId = request->second;
        reqMap_.erase(request);
        break;
    }
    case MSG_PUSH:
        if (flags & MSG_Route_Mask) {
            result.routeId = TakeRoute(message);
        } else {
            RequireBytes(message, 1);
            // A push without a numeric route names its message by a text with a length byte in
            // front. The text is logged and skipped, and the rest is still returned as the body.
            const std::size_t length = std::uint8_t(message[0]);
            RequireBytes(message, 1 + length);
            GameLogging::Error("The server pushed the unknown message {0}", message.substr(1, length));
            message.remove_prefix(1 + length);
        }
        break;
    default: return {};
    }
    result.body = message;
    // Must come after the route is known, since the route decides whether the body is binary or
    // JSON.
    result.binary = protobuf_.CanDecode(result.routeId);
    return result;
}

ServerProtocol::Request ServerProtocol::ReadRequest(std::string_view message) {
    if (!message.starts_with(char(MSG_REQUEST << 1 | MSG_Route_Mask)))
        throw MalformedMessage("not a request");
    message.remove_prefix(1);
    const std::uint32_t id = TakeVarint(message);
    const int route = TakeRoute(message);
    return {id, route, message};
}

std::string ServerProtocol::PackAnswer(std::uint32_t request, std::string_view body) {
    // Bit 0 stays clear, as an answer carries the number of its request and no route.
    std::string message(1, char(MSG_RESPONSE << 1));
    AppendVarint(message, request);
    return PackageProtocol::encode(PackageType::PKG_DATA, message.append(body));
}

std::string ServerProtocol::PackPush(int route, std::string_view body) {
    std::string message(1, char(MSG_PUSH << 1 | MSG_Route_Mask));
    AppendRoute(message, route);
    return PackageProtocol::encode(PackageType::PKG_DATA, message.append(body));
}

std::string CombatPackage::encode(int id, std::string_view body, std::size_t maxBody) {
    if (body.size() > maxBody) throw MalformedMessage("the message is too long");
    // The length includes the header and fills the low 16 bits, with the id above it. The bytes
    // are written lowest first, unlike those of the lobby's packages.
    const std::uint32_t header = std::uint32_t(HeaderLength + body.size()) | std::uint32_t(id) << 16;
    std::string package;
    package.reserve(HeaderLength + body.size());
    for (const int shift : {0, 8, 16, 24}) package += char(header >> shift);
    return package.append(body);
}

std::optional<CombatPackage> CombatPackage::Take(std::string_view& bytes) {
    const auto numberAt = [&](std::size_t at) {
        return std::uint8_t(bytes[at]) | std::uint8_t(bytes[at + 1]) << 8;
    };
    if (bytes.size() < HeaderLength) return {};
    // A length smaller than the header is raised to the header's size. With 0, nothing would be
    // removed from the buffer, and a loop over it would never end.
    const std::size_t length = std::max(std::size_t(numberAt(0)), HeaderLength);
    if (bytes.size() < length) return {};
    // The bytes handed out start with the header, not with the body.
    const CombatPackage package{numberAt(2), bytes.substr(0, length)};
    bytes.remove_prefix(length);
    return package;
}

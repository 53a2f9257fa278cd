/*
 * Converts between raw bytes and the packages, requests, answers and pushes of the protocol, and
 * checks decoded messages against size limits. A package has a type byte, a three-byte length and
 * a body; ReadRequest parses such a body, while PackAnswer and PackPush build one and wrap it with
 * Pack. Reading copies nothing: bodies are views, so the received bytes must outlive them.
 */
#include "devserver/wire.h"
#include "base/fields.h"

namespace DevServer {
namespace {
using GameMsg::MalformedMessage;

std::uint8_t TakeByte(std::string_view& bytes) {
    if (bytes.empty()) throw MalformedMessage("unexpected end of the message");
    const std::uint8_t byte = std::uint8_t(bytes.front());
    bytes.remove_prefix(1);
    return byte;
}

// The length is big-endian: bytes 00 01 02 give 258. Needs a whole header, so callers check the
// size first.
std::size_t LengthOf(std::string_view package) {
    const auto byte = [&](std::size_t i) { return std::size_t(std::uint8_t(package[i])); };
    return byte(1) << 16 | byte(2) << 8 | byte(3);
}
}   // namespace

std::optional<Package> TakePackage(std::string_view& bytes) {
    if (bytes.size() < packageHeaderSize || bytes.size() < packageHeaderSize + LengthOf(bytes))
        return std::nullopt;
    const Package package{PackageType(bytes[0]), bytes.substr(packageHeaderSize, LengthOf(bytes))};
    // Only moves the caller's view, so the body remains readable.
    bytes.remove_prefix(packageHeaderSize + package.body.size());
    return package;
}

void CheckRequest(std::string_view bytes) {
    // Looks at the header alone, so an oversized package is refused before its body has arrived. A
    // shorter input passes for now.
    if (bytes.size() >= packageHeaderSize && LengthOf(bytes) > maxRequestBytes)
        throw MalformedMessage("package too large: " + std::to_string(LengthOf(bytes)) + " bytes");
}

std::string Pack(PackageType type, std::string_view body) {
    const std::size_t length = body.size();
    // Three bytes hold at most 16777215.
    if (length >= 1 << 24) throw MalformedMessage("response too large: " + std::to_string(length) + " bytes");
    std::string package{char(type), char(length >> 16), char(length >> 8), char(length)};
    return package.append(body);
}

Request ReadRequest(std::string_view message) {
    constexpr int withNumber = 1;   // the flags of a request with a numeric route
    if (TakeByte(message) != withNumber) throw MalformedMessage("not a request");
    Request request{};
    // Seven bits per byte, lowest first, with the top bit set on all but the last: AC 02 gives 44
    // + 2 * 128 = 300. Five bytes are enough for 32 bits, so a sixth is refused.
    for (int shift = 0;; shift += 7) {
        const std::uint8_t byte = TakeByte(message);
        if (shift > 28) throw MalformedMessage("request id too long");
        request.id |= std::uint32_t(byte & 0x7F) << shift;
        if (byte < 0x80) break;
    }
    // Two statements, because the operands of a single | could be evaluated in either order and
    // swap the bytes.
    request.route = TakeByte(message) << 8;
    request.route |= TakeByte(message);
    request.body = message;
    return request;
}

std::string PackAnswer(std::uint32_t id, std::string_view body) {
    // Braces make this one byte of value 4, not a string of four characters.
    std::string message{4};
    // The inverse of the loop in ReadRequest: 300 becomes AC 02.
    for (; id >= 0x80; id >>= 7) message += char(id | 0x80);
    message += char(id);
    return Pack(PackageType::Data, message.append(body));
}

std::string PackPush(int route, std::string_view body) {
    std::string message{7, char(route >> 8), char(route)};
    return Pack(PackageType::Data, message.append(body));
}

bool IsWithinLimits(const ::Record& record, const void* fields, std::size_t maxTextSize) {
    constexpr std::size_t maxListSize = 300;
    // Records are checked recursively, field by field; text is measured in bytes, not characters.
    const auto fits = [&](const ::Shape& shape, const void* value) {
        if (shape.kind == Kind::Record) return IsWithinLimits(*shape.record, value, maxTextSize);
        return shape.kind != Kind::MaybeText ||
               (*static_cast<const MaybeText*>(value))->size() <= maxTextSize;
    };
    return std::ranges::all_of(record.fields, [&](const ::Field& field) {
        const ::Shape& shape = *field.shape;
        const void* const value = At(fields, field);
        if (shape.kind != Kind::List) return fits(shape, value);
        const std::size_t size = shape.list->size(value);
        // At most 300 elements are visited, however long the list is; one with 301 is then refused
        // by its size.
        for (std::size_t i = 0; i < std::min(size, maxListSize); ++i)
            if (!fits(*shape.element, shape.list->at(value, i))) return false;
        return size <= maxListSize;
    });
}
}   // namespace DevServer

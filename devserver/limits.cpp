/*
 * Bounds what a client can make the server handle: first by the length in a package's header, then
 * by walking the fields of a message along its table.
 */
#include "devserver/limits.h"
#include "base/fields.h"
#include "protocol/message.h"
#include "protocol/package.h"

namespace DevServer {

void CheckRequest(std::string_view bytes) {
    // The length can't be read before the header is complete. 16384 bytes still pass, 16385 throw.
    if (bytes.size() < PackageProtocol::HEADER_LENGTH) return;
    if (const std::size_t length = PackageProtocol::BodyLength(bytes); length > maxRequestBytes)
        throw GameMsg::MalformedMessage("package too large: " + std::to_string(length) + " bytes");
}

bool IsWithinLimits(const FieldTable& table, const void* fields, std::size_t maxTextSize) {
    constexpr std::size_t maxListSize = 300;
    // Records are checked by recursion, with the same limit for their texts.
    const auto fits = [&](const ::Shape& shape, const void* value) {
        if (shape.kind == Kind::Record) return IsWithinLimits(*shape.record, value, maxTextSize);
        return shape.kind != Kind::MaybeText ||
               (*static_cast<const MaybeText*>(value))->size() <= maxTextSize;
    };
    return std::ranges::all_of(table.fields, [&](const ::Field& field) {
        const ::Shape& shape = *field.shape;
        const void* const value = At(fields, field);
        if (shape.kind != Kind::List) return fits(shape, value);
        const std::size_t size = shape.list->size(value);
        // Of a list of 301, only the first 300 elements are looked at; its size then fails it.
        for (std::size_t i = 0; i < std::min(size, maxListSize); ++i)
            if (!fits(*shape.element, shape.list->at(value, i))) return false;
        return size <= maxListSize;
    });
}
}   // namespace DevServer

/*
 * Reads the manner of speaking from the environment at program start, and tells whether a value
 * has content.
 */
#include "net/manner.h"
#include <cstdio>
#include <cstdlib>

namespace GameMsg {
namespace {
Manner Named(const char* name) {
    static constexpr const char* names[] = {"usual", "brief", "turned", "hasty", "crossed"};
    const auto* const found = std::ranges::find(names, std::string_view(name ? name : *names));
    // The position in the list becomes the enum value, so names must keep the order of Manner.
    if (found != std::end(names)) return Manner(found - names);
    std::fputs("MANNER is usual, brief, turned, hasty or crossed\n", stderr);   // and clients go on
    return Manner::Usual;
}
}   // namespace
std::atomic<Manner> manner = Named(std::getenv("MANNER"));

bool Says(const Shape& shape, const void* value, std::int32_t usual) {
    // The size alone counts: a list with one record of zeros says something.
    if (shape.kind == Kind::List) return shape.list->size(value) > 0;
    if (shape.kind == Kind::Record)
        return std::ranges::any_of(
            shape.record->fields, [&](const ::Field& field) { return Says(*field.shape, At(value, field)); });
    // With `usual` 1, the number 1 says nothing but 0 does. The fields of a record don't get
    // `usual`; they are compared with 0.
    return WithType(shape.kind, [&]<class T>(Type<T>) {
        if constexpr (std::is_arithmetic_v<T>)
            return *static_cast<const T*>(value) != T(usual);
        else
            return !IsNullOrEmpty(*static_cast<const T*>(value));
    });
}
}   // namespace GameMsg

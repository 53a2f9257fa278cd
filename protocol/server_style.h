#pragma once
#include "protocol/message.h"
#include <atomic>

// How a server words its messages. Servers differ in this, and the client has to understand all of them. For
// tests the small servers can use any of these styles: tests create a ScopedServerStyle; for a program, set
// SERVER_STYLE to one of the names in server_style.cpp.
namespace GameMsg {

enum class ServerStyle {
    Usual,   // optional fields without a value are left out, unless their Has flag is set
    Brief,   // empty optional fields never appear (see AbsenceMatters), in battles no default values either
    ReversedLists,      // of records, but see OrderMatters
    ResponseFirst,      // everything else the request caused comes a moment later
    SwappedResponses,   // the second of two requests is answered first
};

extern std::atomic<ServerStyle> serverStyle;

// As long as it exists, the small servers use this style.
struct ScopedServerStyle {
    explicit ScopedServerStyle(ServerStyle now) : previous(serverStyle.exchange(now)) {}
    ~ScopedServerStyle() { serverStyle = previous; }
    const ServerStyle previous;
};

// The message as a server writes it. If it has an error code, all fields without a value are left out. In
// JSON, a text that nobody has set is an empty one.
std::string SerializeAsServer(const JsonMessage& message);
std::string SerializeAsServer(const WireMessage& message);

// Whether a value isn't empty: a number other than `usual`, a text or list that isn't empty, or a record with
// such a field.
bool HasValue(const Shape& shape, const void* value, std::int32_t usual = 0);

// Exceptions that no style changes, because order or absence has a meaning there; server_style.cpp has the
// lists.
bool OrderMatters(const FieldTable& table, const ::Field& list);   // the order says what each element is
bool AbsenceMatters(const FieldTable& table);   // the client checks which fields are present
}   // namespace GameMsg

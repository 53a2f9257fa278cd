#pragma once
#include "protocol/message.h"
#include <atomic>

// How a server words its messages. Servers differ in this, and the client has to understand all of them. For
// tests the small servers can use any of these styles: tests create a ScopedManner; for a program, set
// MANNER=brief.
namespace GameMsg {

enum class Manner {
    Usual,     // optional fields without a value are left out, unless their Has flag is set
    Brief,     // empty optional fields never appear (see AbsenceMatters), in battles no default values either
    Turned,    // lists of records come in reverse order (but see OrderMatters)
    Hasty,     // a response comes first, and everything else the request caused a moment later
    Crossed,   // the second of two requests is answered first
};
extern std::atomic<Manner> manner;

// As long as it exists, the small servers use this style.
struct ScopedManner {
    explicit ScopedManner(Manner now) : usual(manner.exchange(now)) {}
    ~ScopedManner() { manner = usual; }
    const Manner usual;
};

// The message as a server writes it. If it has an error code, all fields without a value are left out.
std::string Spoken(const JsonMessage& message);
std::string Spoken(const WireMessage& message);

// Whether a value isn't empty: a number other than `usual`, a text or list that isn't empty, or a record with
// such a field.
bool Says(const Shape& shape, const void* value, std::int32_t usual = 0);

// Exceptions that no style changes, because order or absence has a meaning there; manner.cpp has the lists.
bool OrderMatters(const ::Record& record, const ::Field& list);   // the order says what each element is
bool AbsenceMatters(const ::Record& record);   // the client checks which fields are present
}   // namespace GameMsg

#pragma once
#include "net/message.h"
#include <atomic>

// How a server words its messages. Each has habits of its own, and the client has to understand them all. The
// small servers take any of these for tests: a test has a SpokenIn, and who starts a program says
// MANNER=brief.
namespace GameMsg {

enum class Manner {
    Usual,     // optional fields without a value are left out, unless their Has flag is set
    Brief,     // they always are (but see IsPartial), and in battles whatever a new message holds anyway
    Turned,    // lists of records come in the other order (but see HasPlaces)
    Hasty,     // an answer comes first, and a moment later what else the request has caused
    Crossed,   // of two requests the second is answered first
};
extern std::atomic<Manner> manner;

// Until it ends, the small servers speak so.
struct SpokenIn {
    explicit SpokenIn(Manner now) : usual(manner.exchange(now)) {}
    ~SpokenIn() { manner = usual; }
    const Manner usual;
};

// The message as a server writes it. With an error code all fields without a value are left out.
std::string Spoken(const JsonMessage& message);
std::string Spoken(const WireMessage& message);

// Whether a value says something: a number other than `usual`, a text that isn't empty, any in a list or
// record.
bool Says(const Shape& shape, const void* value, std::int32_t usual = 0);

// What no manner changes, as it has a meaning there; the lists are in manner.cpp.
bool HasPlaces(const ::Record& record, const ::Field& list);   // whose order says who or what each one is
bool IsPartial(const ::Record& record);                        // whose fields count only if they are there
}   // namespace GameMsg

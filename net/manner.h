#pragma once
#include "net/message.h"
#include <atomic>

// How a server words its messages. Each has habits of its own, and the client has to understand them all. The
// small servers take any of these for tests: a test sets `manner`, and who starts a program says
// MANNER=brief.
namespace GameMsg {

enum class Manner {
    Usual,     // optional fields without a value are left out, unless their Has flag is set
    Brief,     // they always are, and in battles whatever a new message holds anyway
    Turned,    // lists of records come in the other order, but where their places mean something
    Hasty,     // an answer comes first, and a moment later what else the request has caused
    Crossed,   // of two requests the second is answered first
};
extern std::atomic<Manner> manner;

// The message as a server writes it. With an error code all fields without a value are left out.
std::string Spoken(const JsonMessage& message);
std::string Spoken(const WireMessage& message);

// Whether a value says something: a number other than `usual`, a text that isn't empty, any in a list or
// record.
bool Says(const Shape& shape, const void* value, std::int32_t usual = 0);
}   // namespace GameMsg

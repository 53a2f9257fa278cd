/*
 * Feeds arbitrary bytes to the message classes, to WithoutCredentials() and to the Protobuf codec.
 * ReadAs() reads a body, writes it, reads that and writes it again, and aborts if the two written
 * forms differ. Refusing a body by one of the two message exceptions is a normal result, which
 * Try() swallows.
 */
#include "base/fuzz.h"
#include "protocol/credentials.h"
#include "protocol/json.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/local_battle_server.h"
#include "protocol/messages/login.h"
#include "protocol/messages/rooms.h"
#include "protocol/protobuf.h"
#include <cstdlib>

using namespace GameMsg;

namespace {
template <class Read> void Try(Read read) {
    try {
        read();
    } catch (const MalformedMessage&) {
    } catch (const MissingField&) {
    }
}

// Whatever can be read can also be written, and then reads the same.
template <class Message> void ReadAs(std::string_view bytes) {
    Try([&] {
        Message message, again;
        message.Clear();
        message.Deserialize(bytes);
        const std::string written = message.SerializeToBytes();
        again.Clear();
        again.Deserialize(written);
        // Compares the written forms, not the messages, so a field that is read but never written
        // can't be noticed here.
        if (again.SerializeToBytes() != written) std::abort();
    });
}
}   // namespace

FUZZ(JsonMessages) {
    ReadAs<EnterRoomResponse>(bytes);
    ReadAs<GateQueryEnterResponse>(bytes);
    // Called outside Try(), so an exception from it isn't swallowed here.
    WithoutCredentials(bytes);
}

FUZZ(WireMessages) {
    ReadAs<MsgHero>(bytes);
    ReadAs<MsgUserAttrib>(bytes);
}

FUZZ(FixedMessages) {
    ReadAs<MsgReportGSLoad>(bytes);
    ReadAs<MsgPSPvpBattleResult>(bytes);
}

// Input: the server's schemas, a zero byte, and a body encoded by the schema of message 1.
FUZZ(Protobuf) {
    const std::string_view schemas = bytes.substr(0, bytes.find('\0'));
    Try([&] {
        const JsonBody json(schemas);
        const Protobuf codec(json, json);
        // Without a zero byte, the whole input is the schemas, and std::min keeps the start of the
        // body at the end of the input, which makes it empty.
        const auto message = codec.decode(1, bytes.substr(std::min(schemas.size() + 1, bytes.size())));
        codec.encode(1, message);
    });
}

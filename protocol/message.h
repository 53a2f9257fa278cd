#pragma once
#include "protocol/records.h"
#include <rapidjson/fwd.h>
#include <stdexcept>

// Messages between the client and its servers. They are defined in schema files (protocol/messages/*.msg, see
// docs/schema.md), from which the build generates their classes.
//
//     GameMsg::EnQueueRequest request;
//     request.Account = account;
//     net.SendToServerLobbyProtocol(ELobbyMsgProto::Enqueue, request);
//
// A message must not be used by two threads at once.
namespace GameMsg {

struct Message : Object {
    virtual const FieldTable& Fields() const = 0;

    // Resets all values to their defaults, but texts to empty instead of missing. The Has flags stay.
    void Clear() { ClearFields(Fields(), this); }

    // Reads the fields that the body contains; others keep their values, and lists grow. So clear a used
    // message first. Throws MissingField or MalformedMessage; fields read by then keep their new values.
    virtual void Deserialize(std::string_view body) = 0;
    // Appends the body. Throws MissingField when a required text is missing.
    virtual void Serialize(std::string& out) const = 0;

    std::string SerializeToBytes() const {
        std::string body;
        Serialize(body);
        return body;
    }
};

// Login server and lobby: a JSON object. Each field has a flag that says whether the received object had its
// key; sending ignores these flags and writes every field.
struct JsonMessage : Message {
    void Deserialize(std::string_view body) override;
    void Deserialize(const rapidjson::Value& object);
    void Serialize(std::string& out) const override;
};

// Battle: numbered fields in the protocol-buffers encoding.
struct WireMessage : Message {
    void Deserialize(std::string_view body) override;
    void Serialize(std::string& out) const override;
};

// Simulated lobby and local battle server: each field in its fixed place and width.
struct FixedMessage : Message {
    void Deserialize(std::string_view body) override;
    void Serialize(std::string& out) const override;
};

// A required field is missing: in a received body (named by its key) or in a message to send (named by its
// member).
struct MissingField : std::runtime_error {
    explicit MissingField(const char* field)
        : runtime_error(std::string(field) + ": Required by proto specification."), name(field) {}

    const char* name;
};

// The body can't be read or written for any other reason.
struct MalformedMessage : std::runtime_error {
    using runtime_error::runtime_error;
};
}   // namespace GameMsg

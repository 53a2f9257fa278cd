#pragma once
#include "net/records.h"
#include <rapidjson/fwd.h>
#include <stdexcept>

// What travels between the client and its servers. The messages themselves are written down in schema files
// (net/messages/*.msg, see docs/schema.md), from which the build makes their classes.
//
//     GameMsg::EnQueueRequest request;
//     request.Account = account;
//     net.SendToServerLobbyProtocol(ELobbyMsgProto::Enqueue, request);
//
// A message is read and written by one thread at a time.
namespace GameMsg {

struct Message : Object {
    virtual const ::Record& Fields() const = 0;

    // All values as they start, but texts empty instead of missing. The Has flags stay.
    void Clear() { ClearFields(Fields(), this); }

    // Takes over what the body says; what it doesn't say stays, and lists grow. So clear a used message
    // first. Throws MissingField or MalformedMessage, and what was read until then stays.
    virtual void Deserialize(std::string_view body) = 0;
    // Appends the body. Throws MissingField when a required text is missing.
    virtual void Serialize(std::string& out) const = 0;
    std::string SerializeToBytes() const {
        std::string body;
        Serialize(body);
        return body;
    }
};

// Login and lobby: a JSON object. Each field has a flag that tells whether the received object had its key;
// sending ignores them and writes every field.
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

// A required field that the body lacks (by its key), or that a message to send doesn't have (by its name).
struct MissingField : std::runtime_error {
    explicit MissingField(const char* field)
        : runtime_error(std::string(field) + ": Required by proto specification."), name(field) {}
    const char* name;
};
// Any other body that can't be read or written.
struct MalformedMessage : std::runtime_error {
    using runtime_error::runtime_error;
};
}   // namespace GameMsg

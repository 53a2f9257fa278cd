#pragma once
#include <cstdint>
#include <rapidjson/document.h>
#include <string>
#include <string_view>

// Bodies in few bytes instead of JSON, for the messages of which the server's handshake brought a schema:
//
//     {"506": {"id": {"option": "required", "type": "uInt32", "tag": 1}, "__messages": {}, "__tags": {"1":
//     "id"}}}
//
// It never changes, so that any thread may use it.
class Protobuf {
public:
    Protobuf() = default;
    // By message id: what the client encodes, and what it decodes.
    Protobuf(const rapidjson::Value& clientProtos, const rapidjson::Value& serverProtos);

    bool Encodes(int route) const { return Find(encoder_, route); }
    bool Decodes(int route) const { return Find(decoder_, route); }
    // Encoding and decoding throw MalformedMessage for what doesn't fit the schema.
    std::string encode(int route, const rapidjson::Value& message) const;
    rapidjson::Document decode(int route, std::string_view body) const;

private:
    static const rapidjson::Value* Find(const rapidjson::Document& schemas, int route);
    rapidjson::Document encoder_, decoder_;
};

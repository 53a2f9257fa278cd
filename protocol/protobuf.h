#pragma once
#include <cstdint>
#include <rapidjson/document.h>
#include <string>
#include <string_view>

// Encodes bodies in few bytes instead of as JSON, for messages whose schema came with the server's handshake:
//
//     {"506": {"id": {"option": "required", "type": "uInt32", "tag": 1}, "__messages": {}, "__tags": {"1":
//     "id"}}}
//
// It is immutable, so any thread may use it.
class Protobuf {
public:
    Protobuf() = default;
    // Schemas by message id: for what the client encodes, and for what it decodes.
    Protobuf(const rapidjson::Value& clientProtos, const rapidjson::Value& serverProtos);

    bool CanEncode(int route) const { return Find(encoder_, route); }
    bool CanDecode(int route) const { return Find(decoder_, route); }
    // encode and decode throw MalformedMessage for data that doesn't fit the schema.
    std::string encode(int route, const rapidjson::Value& message) const;
    rapidjson::Document decode(int route, std::string_view body) const;

private:
    static const rapidjson::Value* Find(const rapidjson::Document& schemas, int route);
    rapidjson::Document encoder_, decoder_;
};

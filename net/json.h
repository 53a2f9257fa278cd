#pragma once
#include <rapidjson/document.h>
#include <string_view>

namespace GameMsg {

// The JSON of a received body, taken apart. Throws MalformedMessage when it isn't JSON or is nested deeper
// than any message.
class JsonBody : public rapidjson::Document {
public:
    explicit JsonBody(std::string_view text);

    // What the parser tells while it reads.
    bool StartObject() { return ++depth_ <= maxDepth && rapidjson::Document::StartObject(); }
    bool StartArray() { return ++depth_ <= maxDepth && rapidjson::Document::StartArray(); }
    bool EndObject(rapidjson::SizeType count) { return --depth_, rapidjson::Document::EndObject(count); }
    bool EndArray(rapidjson::SizeType count) { return --depth_, rapidjson::Document::EndArray(count); }

private:
    static constexpr int maxDepth = 64;
    int depth_ = 0;
};
}   // namespace GameMsg

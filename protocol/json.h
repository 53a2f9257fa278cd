#pragma once
#include <rapidjson/document.h>
#include <string_view>

namespace GameMsg {

struct JsonMemory {
    alignas(8) char first[4096];   // enough for most bodies
    rapidjson::MemoryPoolAllocator<> pool{first, sizeof first};
};

// The parsed JSON of a received body. Throws MalformedMessage if it isn't JSON or is nested deeper than any
// message.
class JsonBody : JsonMemory, public rapidjson::Document {
public:
    explicit JsonBody(std::string_view text);

    // Called by the parser while it reads.
    bool StartObject() { return ++depth_ <= maxDepth && Document::StartObject(); }
    bool StartArray() { return ++depth_ <= maxDepth && Document::StartArray(); }

    bool EndObject(rapidjson::SizeType count) {
        --depth_;
        return Document::EndObject(count);
    }

    bool EndArray(rapidjson::SizeType count) {
        --depth_;
        return Document::EndArray(count);
    }

private:
    using Document = rapidjson::Document;
    static constexpr int maxDepth = 64;
    int depth_ = 0;
};
}   // namespace GameMsg

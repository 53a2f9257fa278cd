/*
 * Rewrites JSON for logs with the values of credential keys masked. Write walks the tree, and for
 * a text that may itself hold JSON it goes back through WithoutCredentials, so messages within
 * messages are masked too.
 */
#include "net/credentials.h"
#include "net/json.h"
#include "net/message.h"
#include <algorithm>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {
using Json = rapidjson::Value;
using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

std::string_view Text(const Json& json) { return {json.GetString(), json.GetStringLength()}; }

void Write(const Json& json, Writer& out) {
    if (json.IsObject()) {
        out.StartObject();
        for (const auto& [key, value] : json.GetObject()) {
            out.Key(key.GetString(), key.GetStringLength());
            // The whole value is replaced, so an object or array under such a key shows nothing of
            // its contents.
            IsCredential(Text(key)) ? void(out.String("***")) : Write(value, out);
        }
        out.EndObject();
    } else if (json.IsArray()) {
        out.StartArray();
        for (const Json& element : json.GetArray()) Write(element, out);
        out.EndArray();
    } else if (json.IsString() && Text(json).find('"') != std::string_view::npos) {
        // JSON with a key needs a quotation mark, so texts without one are copied unchanged. A
        // text with one that is rejected as malformed becomes ***.
        const std::string text = WithoutCredentials(Text(json));
        out.String(text.data(), rapidjson::SizeType(text.size()));
    } else {
        json.Accept(out);
    }
}
}   // namespace

bool IsCredential(std::string_view key) {
    std::string small(key);
    std::transform(key.begin(), key.end(), small.begin(), [](unsigned char c) { return std::tolower(c); });
    for (const std::string_view part :
         {"token", "password", "passwd", "session", "secret", "appkey", "accesskey", "jsonopts", "extjson"})
        if (small.find(part) != small.npos) return true;
    // These short names must match whole: "sid" also occurs in "inside" and "sign" in "design".
    return small == "sid" || small == "pwd" || small == "sign";
}

std::string WithoutCredentials(const Json& json) {
    rapidjson::StringBuffer buffer;
    Writer out(buffer);
    Write(json, out);
    return {buffer.GetString(), buffer.GetSize()};
}
std::string WithoutCredentials(std::string_view json) try {
    return WithoutCredentials(GameMsg::JsonBody(json));
} catch (const GameMsg::MalformedMessage&) {
    return "***";   // it may be anything
}

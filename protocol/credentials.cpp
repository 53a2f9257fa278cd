#include "protocol/credentials.h"
#include "protocol/json.h"
#include "protocol/message.h"
#include <algorithm>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {
using Json = rapidjson::Value;
using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

std::string_view StringOf(const Json& json) { return {json.GetString(), json.GetStringLength()}; }

// Writes a value of the same type, but empty.
void WriteBlank(const Json& json, Writer& out) {
    if (json.IsObject()) {
        out.StartObject();
        for (const auto& [key, value] : json.GetObject()) {
            out.Key(key.GetString(), key.GetStringLength());
            WriteBlank(value, out);
        }
        out.EndObject();
    } else if (json.IsArray()) {
        out.StartArray();
        out.EndArray();
    } else if (json.IsNumber()) {
        out.Int(0);
    } else if (json.IsString()) {
        out.String("");
    } else {
        json.Accept(out);
    }
}

void Write(const Json& json, Writer& out, bool blank) {
    if (json.IsObject()) {
        out.StartObject();
        for (const auto& [key, value] : json.GetObject()) {
            out.Key(key.GetString(), key.GetStringLength());
            if (!IsCredential(StringOf(key)))
                Write(value, out, blank);
            else if (blank)
                WriteBlank(value, out);
            else
                out.String("***");
        }
        out.EndObject();
    } else if (json.IsArray()) {
        out.StartArray();
        for (const Json& element : json.GetArray()) Write(element, out, blank);
        out.EndArray();
    } else if (json.IsString() && StringOf(json).find('"') != std::string_view::npos) {
        const std::string text =
            blank ? BlankCredentials(StringOf(json)) : WithoutCredentials(StringOf(json));
        out.String(text.data(), rapidjson::SizeType(text.size()));
    } else {
        json.Accept(out);
    }
}

std::string Written(const Json& json, bool blank) {
    rapidjson::StringBuffer buffer;
    Writer out(buffer);
    Write(json, out, blank);
    return {buffer.GetString(), buffer.GetSize()};
}
}   // namespace

bool IsCredential(std::string_view key) {
    std::string lowerKey(key);
    std::transform(key.begin(), key.end(), lowerKey.begin(), [](unsigned char c) { return std::tolower(c); });
    for (const std::string_view part :
         {"token", "password", "passwd", "session", "secret", "appkey", "accesskey", "jsonopts", "extjson"})
        if (lowerKey.find(part) != lowerKey.npos) return true;
    return lowerKey == "sid" || lowerKey == "pwd" || lowerKey == "sign";
}

std::string WithoutCredentials(const Json& json) { return Written(json, false); }

std::string WithoutCredentials(std::string_view json) try {
    return WithoutCredentials(GameMsg::JsonBody(json));
} catch (const GameMsg::MalformedMessage&) {
    return "***";   // unreadable, so it may contain anything
}

std::string BlankCredentials(const Json& json) { return Written(json, true); }

std::string BlankCredentials(std::string_view json) try {
    return BlankCredentials(GameMsg::JsonBody(json));
} catch (const GameMsg::MalformedMessage&) {
    return std::string(json);   // a text like any other
}

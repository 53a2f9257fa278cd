/*
 * Parses JSON text and reads values from it leniently. A LooseJson is a pointer to a node plus a
 * share in the parsed document, so parts, elements and members are light copies that keep the
 * whole document alive. Lookups go through Find; the typed Read overloads then convert the node
 * and return false if it doesn't fit, and Get in the header decides whether that throws. The Write
 * overloads go the other way and build JSON text.
 */
#include "native/loose_json.h"
#include "base/numbers.h"
#include "native/base64.h"
#include <rapidjson/error/en.h>
#include <rapidjson/writer.h>

namespace {
using Json = rapidjson::Value;

std::string_view TextOf(const Json& json) { return {json.GetString(), json.GetStringLength()}; }

// The order of the tests matters: for an integral T, whole numbers are read as 64 bits rather than
// as a double, which would lose digits beyond 2^53. The inner conditional_t is needed because
// these branches are compiled for floating T too, although they never run for it. Null, lists and
// objects return false and leave the value alone.
template <class T> bool ReadNumber(const Json& json, T& value) {
    if (json.IsBool())
        value = T(json.GetBool());
    else if (json.IsInt64() && std::is_integral_v<T>)
        value = Saturate<std::conditional_t<std::is_integral_v<T>, T, int>>(json.GetInt64());
    else if (json.IsNumber() && std::is_integral_v<T>)
        value = Saturate<std::conditional_t<std::is_integral_v<T>, T, int>>(json.GetDouble());
    else if (json.IsNumber())
        value = T(json.GetDouble());
    else if (json.IsString())
        if (const auto number = ParseNumber<T>(TextOf(json)))
            value = *number;
        else
            return false;
    else
        return false;
    return true;
}
}   // namespace

LooseJson::LooseJson(const std::string& text, Missing missing) : missing_(missing) {
    constexpr int maxDepth = 64;   // writing uses the stack for each level
    int depth = 0;
    for (const char c : text) {
        depth += (c == '[' || c == '{') - (c == ']' || c == '}');
        if (depth > maxDepth) throw std::invalid_argument("nested too deeply");
    }
    // The iterative parser doesn't recurse for nested values. Parse fills the existing Document,
    // so json_, which already points to it, stays valid.
    document_->Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    if (document_->HasParseError())
        throw std::invalid_argument(rapidjson::GetParseError_En(document_->GetParseError()));
}

std::optional<LooseJson> LooseJson::Object(const std::string& text, Missing missing) try {
    LooseJson message(text, missing);
    return message.IsObject() ? std::optional(std::move(message)) : std::nullopt;
} catch (const std::invalid_argument&) {
    return std::nullopt;
}

const Json* LooseJson::Find(const char* key) const {
    if (!json_->IsObject()) return nullptr;
    const auto member = json_->FindMember(key);
    return member == json_->MemberEnd() ? nullptr : &member->value;
}

// The static null outlives the parts, so a missing key still gives a usable LooseJson, and
// Part("a").Part("b") needs no check in between. The copy takes over missing_ as well.
LooseJson LooseJson::Part(const char* key) const {
    static const Json null;
    LooseJson part(*this);
    const Json* const member = Find(key);
    part.json_ = member ? member : &null;
    return part;
}

std::vector<LooseJson> LooseJson::Elements() const {
    std::vector<LooseJson> elements;
    if (IsList())
        for (const Json& element : json_->GetArray()) elements.emplace_back(*this).json_ = &element;
    return elements;
}

std::vector<std::pair<std::string, LooseJson>> LooseJson::Members() const {
    std::vector<std::pair<std::string, LooseJson>> members;
    if (IsObject())
        for (const auto& [key, value] : json_->GetObject())
            members.emplace_back(TextOf(key), *this).second.json_ = &value;
    return members;
}

std::string LooseJson::Text() const {
    std::string text;
    Read(text);
    return text;
}

bool LooseJson::Read(const Json& json, int& value) { return ReadNumber(json, value); }
bool LooseJson::Read(const Json& json, std::int64_t& value) { return ReadNumber(json, value); }
bool LooseJson::Read(const Json& json, float& value) { return ReadNumber(json, value); }
bool LooseJson::Read(const Json& json, double& value) { return ReadNumber(json, value); }

bool LooseJson::Read(const Json& json, bool& value) {
    if (const auto parsed = json.IsString() ? ParseBool(TextOf(json)) : std::nullopt) {
        value = *parsed;
        return true;
    }
    // Read as a double so that 0.5 counts as true instead of being cut to a whole number first.
    // Texts that ParseBool doesn't accept get a second chance here as numbers.
    double number = 0;
    if (!ReadNumber(json, number)) return false;
    value = number != 0;
    return true;
}

bool LooseJson::Read(const Json& json, std::string& value) {
    if (json.IsString()) {
        value = TextOf(json);
    } else if (json.IsNull()) {
        value.clear();
    } else {
        rapidjson::StringBuffer buffer;
        rapidjson::Writer writer(buffer);
        json.Accept(writer);
        value = {buffer.GetString(), buffer.GetSize()};
    }
    return true;
}

bool LooseJson::Read(const Json& json, MaybeText& value) {
    std::string text;
    Read(json, text);
    value = json.IsNull() ? MaybeText() : MaybeText(std::move(text));
    return true;
}

bool LooseJson::Read(const Json& json, Bytes& value) {
    const auto bytes = json.IsString() ? FromBase64(TextOf(json)) : std::nullopt;
    if (bytes) value.assign(bytes->begin(), bytes->end());
    return bool(bytes);
}

// The check comes before the clearing, so a value that isn't an object leaves the map as it was.
// Nested lists and objects end up in it as JSON text, and null as an empty text.
bool LooseJson::Read(const Json& json, TextMap& value) {
    if (!json.IsObject()) return false;
    value = {};
    for (const auto& member : json.GetObject()) Read(member.value, value[std::string(TextOf(member.name))]);
    return true;
}

std::string LooseJson::Write(const MaybeText& value) {
    if (!value) return "null";
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    writer.String(value->data(), rapidjson::SizeType(value->size()));
    return {buffer.GetString(), buffer.GetSize()};
}

std::string LooseJson::Write(const TextMap& value) {
    std::string object = "{";
    // A size above 1 means that something follows the opening brace, so a comma is due.
    for (const auto& [key, text] : value)
        object += (object.size() > 1 ? "," : "") + Write(key) + ":" + Write(text);
    return object + "}";
}

#include "base/fields_json.h"
#include <fmt/format.h>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>

namespace {
using Json = rapidjson::Value;

std::string_view TextOf(const Json& json) { return {json.GetString(), json.GetStringLength()}; }

// What didn't fit. Each level that it passes on its way out adds its place.
struct Mismatch {
    std::string message, path;
    const char* line = nullptr;   // the innermost key, in the text
};

[[noreturn]] void Refuse(std::string_view expected, const Json& found) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    found.Accept(writer);
    std::string excerpt(buffer.GetString(), std::min<std::size_t>(buffer.GetSize(), 40));
    if (excerpt.size() < buffer.GetSize()) excerpt += "...";
    throw Mismatch{fmt::format("must be {}, not {}", expected, excerpt), {}};
}

// "1,2,3" from {"x": 1, "y": 2, "z": 3} or [1, 2, 3].
std::string Joined(const Json& json) {
    std::string text;
    const auto add = [&](const Json& number) {
        text += (text.empty() ? "" : ",") + (number.IsNumber() ? fmt::format("{}", number.GetDouble()) : "?");
    };
    if (json.IsObject())
        for (const auto& member : json.GetObject()) add(member.value);
    if (json.IsArray())
        for (const Json& element : json.GetArray()) add(element);
    return text;
}

// If `record` or `value` is null, these functions only check that the JSON fits.
void Set(const FieldTable& fields, void* record, const Json& json);

template <class T> void SetPlain(void* value, const Json& json) {
    const auto set = [&](auto found) {
        if (value) *static_cast<T*>(value) = T(std::move(found));
    };
    if constexpr (std::is_same_v<T, bool>) {
        if (json.IsBool()) return set(json.GetBool());
        if (json.IsInt() && (json.GetInt() | 1) == 1) return set(json.GetInt());
        Refuse("true or false", json);
    } else if constexpr (std::is_floating_point_v<T>) {
        if (json.IsNumber() && std::isfinite(T(json.GetDouble()))) return set(json.GetDouble());
        Refuse("a number", json);
    } else if constexpr (std::is_integral_v<T>) {
        if (json.IsBool()) return set(json.GetBool());
        if (json.IsInt64() && std::in_range<T>(json.GetInt64())) return set(json.GetInt64());
        if (json.IsUint64() && std::in_range<T>(json.GetUint64())) return set(json.GetUint64());
        using Limits = std::numeric_limits<T>;
        Refuse(fmt::format("a whole number from {} to {}", Limits::min(), Limits::max()), json);
    } else {
        if (json.IsString()) return set(std::string(TextOf(json)));
        Refuse("a string", json);
    }
}

void Set(const Shape& shape, void* value, const Json& json) {
    if (json.IsNull()) return;
    switch (shape.kind) {
    case Kind::Record: return Set(*shape.record, value, json);
    case Kind::Link: Refuse("left out", json);
    case Kind::Value: {
        const std::string text = json.IsString() ? std::string(TextOf(json)) : Joined(json);
        if (!ParseField(shape, text, value)) Refuse("a valid value", json);
        return;
    }
    case Kind::Enum:
        if (!json.IsString()) break;
        if (ParseField(shape, TextOf(json), value)) return;
        Refuse("a known name", json);
    case Kind::List:
        if (!json.IsArray()) Refuse("a list", json);
        if (value) shape.list->clear(value);
        for (rapidjson::SizeType i = 0; i < json.Size(); ++i) {
            try {
                Set(*shape.element, value ? shape.list->add(value) : nullptr, json[i]);
            } catch (Mismatch& mismatch) {
                mismatch.path = fmt::format("[{}]{}", i, mismatch.path);
                throw;
            }
        }
        return;
    default: break;
    }
    WithType(shape.kind, [&]<class T>(Type<T>) { SetPlain<T>(value, json); });
}

void Set(const FieldTable& fields, void* record, const Json& json) {
    if (!json.IsObject()) Refuse("an object", json);
    for (const auto& [key, value] : json.GetObject())
        if (const Field* field = fields.Find(TextOf(key))) {
            try {
                Set(*field->shape, record ? At(record, *field) : nullptr, value);
            } catch (Mismatch& mismatch) {
                mismatch.path = fmt::format(".{}{}", TextOf(key), mismatch.path);
                if (!mismatch.line) mismatch.line = key.GetString();
                throw;
            }
        }
    for (const Field& field : fields.fields)
        if (field.required && !json.HasMember(field.key))
            throw Mismatch{"is missing", fmt::format(".{}", field.key)};
}

using Writer = rapidjson::PrettyWriter<rapidjson::StringBuffer>;
void Put(const Shape& shape, const void* value, Writer& out);

void PutMembers(const FieldTable& fields, const void* record, Writer& out) {
    if (fields.base) PutMembers(*fields.base, record, out);
    for (const Field& field : fields.fields) {
        if (field.shape->kind == Kind::Link) continue;
        out.Key(field.key, field.keyLength);
        Put(*field.shape, At(record, field), out);
    }
}

void Put(const Shape& shape, const void* value, Writer& out) {
    switch (shape.kind) {
    case Kind::Record:
        out.StartObject();
        PutMembers(*shape.record, value, out);
        out.EndObject();
        return;
    case Kind::List:
        out.StartArray();
        for (std::size_t i = 0; i < shape.list->size(value); ++i)
            Put(*shape.element, shape.list->at(value, i), out);
        out.EndArray();
        return;
    case Kind::MaybeText:
        if (!*static_cast<const MaybeText*>(value)) return void(out.Null());
        break;
    default: break;
    }
    const std::string text = PrintField(shape, value);
    const bool isUnquoted = shape.kind < Kind::String ||
                            (shape.kind == Kind::Enum && text.find_first_not_of("-0123456789") == text.npos);
    if (!isUnquoted)
        out.String(text.data(), rapidjson::SizeType(text.size()));
    else if (text.find('n') != text.npos)   // nan, inf
        out.Null();
    else
        out.RawValue(text.data(), text.size(), rapidjson::kNumberType);
}
}   // namespace

void ReadJson(const FieldTable& fields, void* record, std::string_view text, std::string_view file) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    std::string parsed(text);   // the document's keys point into it, and give their line numbers
    const auto fail = [&](std::size_t offset, std::string_view message) {
        const auto line = 1 + std::count(text.begin(), text.begin() + std::ptrdiff_t(offset), '\n');
        throw JsonError(fmt::format("{}:{}: {}", file, line, message));
    };
    rapidjson::Document json;
    json.ParseInsitu<rapidjson::kParseIterativeFlag | rapidjson::kParseFullPrecisionFlag>(parsed.data());
    if (json.HasParseError()) fail(json.GetErrorOffset(), GetParseError_En(json.GetParseError()));
    try {
        Set(fields, nullptr, json);
    } catch (const Mismatch& mismatch) {
        const std::string path = mismatch.path.empty() ? fields.name : mismatch.path.substr(1);
        fail(mismatch.line ? std::size_t(mismatch.line - parsed.data()) : 0, path + " " + mismatch.message);
    }
    Set(fields, record, json);
}

std::string WriteJson(const FieldTable& fields, const void* record) {
    rapidjson::StringBuffer buffer;
    Writer out(buffer);
    out.SetIndent(' ', 2);
    out.StartObject();
    PutMembers(fields, record, out);
    out.EndObject();
    return std::string(buffer.GetString(), buffer.GetSize()) + "\n";
}

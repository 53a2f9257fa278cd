#include "base/numbers.h"
#include "protocol/credentials.h"
#include "protocol/json.h"
#include "protocol/server_style.h"
#include <charconv>
#include <fmt/format.h>
#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/writer.h>

namespace GameMsg {
namespace {
using Json = rapidjson::Value;
using namespace std::literals;

template <class T> T& As(void* value) { return *static_cast<T*>(value); }
template <class T> const T& As(const void* value) { return *static_cast<const T*>(value); }

std::string JsonText(const Json& json) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    json.Accept(writer);
    return {buffer.GetString(), buffer.GetSize()};
}

// Servers may write numbers as texts, flags as numbers and so on: any value that makes sense for the field's
// type is accepted.
class Reader {
public:
    void Read(const FieldTable& table, void* fields, const Json& object);

private:
    [[noreturn]] void Refuse(const Json& json, const char* expected) const {
        throw MalformedMessage(fmt::format("{} must be {}, not {:.100}", field_->key, expected,
                                           IsCredential(field_->key) ? "***" : WithoutCredentials(json)));
    }

    template <class T> T Number(const Json& json) const {
        if (json.IsNull()) return 0;
        if (json.IsBool()) return json.GetBool();
        if (json.IsInt64()) return T(json.GetInt64());
        std::optional<T> value;
        if (json.IsString())
            value = ParseNumber<T>({json.GetString(), json.GetStringLength()});
        else if (!json.IsNumber())
            Refuse(json, "a number");
        else if (std::is_floating_point_v<T> || std::abs(json.GetDouble()) < 0x1p63)
            value = T(std::is_floating_point_v<T> ? json.GetDouble() : std::nearbyint(json.GetDouble()));
        if (!value || !std::isfinite(double(*value))) Refuse(json, "a number in range");
        return *value;
    }

    std::int32_t Int32(const Json& json, std::int32_t lowest = INT32_MIN) const {
        if (json.IsInt() && json.GetInt() >= lowest) [[likely]]
            return json.GetInt();
        const auto value = Number<std::int64_t>(json);
        if (value < lowest || value > INT32_MAX) Refuse(json, "a number in range");
        return std::int32_t(value);
    }

    void Value(const Shape& shape, void* value, const Json& json) {
        switch (shape.kind) {
        case Kind::I32: As<std::int32_t>(value) = Int32(json); return;
        case Kind::Enum: As<std::int32_t>(value) = Int32(json, 0); return;
        case Kind::I64: As<std::int64_t>(value) = Number<std::int64_t>(json); return;
        case Kind::Bool: As<bool>(value) = Int32(json) != 0; return;
        case Kind::F64: As<double>(value) = Number<double>(json); return;
        case Kind::F32: As<float>(value) = Number<float>(json); return;
        case Kind::MaybeText:
            if (json.IsString())
                As<MaybeText>(value).emplace({json.GetString(), json.GetStringLength()});
            else
                As<MaybeText>(value).emplace(json.IsNull() ? "" : JsonText(json));
            return;
        case Kind::Record: return Read(*shape.record, value, json);
        case Kind::List:
            if (json.IsArray())
                for (const Json& element : json.GetArray()) Append(shape, value, element);
            else if (field_->lone && !json.IsNull())
                Append(shape, value, json);
            return;
        default: throw std::logic_error("unsupported type in a JSON message");
        }
    }

    void Append(const Shape& list, void* value, const Json& json) {
        if (--elements_ < 0) throw MalformedMessage("too many list elements");
        void* element = list.list->add(value);
        try {
            Value(*list.element, element, json);
        } catch (...) {
            list.list->dropLast(value);
            throw;
        }
    }

    const ::Field* field_ = nullptr;   // the field being read
    int elements_ = 100'000;           // list elements still allowed: each takes few bytes but much memory
};

void Reader::Read(const FieldTable& table, void* fields, const Json& object) {
    if (!object.IsObject()) {
        if (!field_) throw MalformedMessage("not an object");
        Refuse(object, "an object");
    }
    const std::size_t count = table.fields.size();
    const Json* values[256];   // by field; no table has more
    std::fill_n(values, count, nullptr);
    std::size_t next = 0;   // keys mostly come in the order of the fields
    for (const auto& member : object.GetObject())
        for (std::size_t tried = 0; tried < count; ++tried) {
            const std::size_t i = next;
            next = next + 1 < count ? next + 1 : 0;
            const ::Field& field = table.fields[i];
            if (member.name.GetStringLength() == field.keyLength &&
                std::memcmp(member.name.GetString(), field.key, field.keyLength) == 0) {
                values[i] = &member.value;
                break;
            }
        }

    for (std::size_t i = 0; i < count; ++i) static_cast<bool*>(fields)[table.fields[i].has] = values[i];
    for (std::size_t i = 0; i < count; ++i) {
        field_ = &table.fields[i];
        if (values[i] && field_->at != field_->has) {
            Value(*field_->shape, At(fields, *field_), *values[i]);
        } else if (!values[i] && field_->required) {
            // A response with an error code may leave out the rest.
            const auto code = object.FindMember("code");
            if (code == object.MemberEnd() || Int32(code->value) == 0) throw MissingField(field_->key);
        }
    }
}

class Writer {
public:
    explicit Writer(std::string& out, std::optional<ServerStyle> style = {}) : out_(out), style_(style) {}

    // `failed`: the message has an error code and may leave out the rest.
    void Write(const FieldTable& table, const void* fields, bool failed = false) {
        out_ += '{';
        for (const ::Field& field : table.fields) {
            if (field.readonly || !Tells(table, field, fields, failed)) continue;
            if (out_.back() != '{') out_ += ',';
            out_ += '"';
            out_.append(field.key, field.keyLength).append("\":");
            const void* value = At(fields, field);
            if (!style_ && field.required && field.shape->kind == Kind::MaybeText && !As<MaybeText>(value))
                throw MissingField(field.name);
            Value(*field.shape, value, style_ == ServerStyle::ReversedLists && !OrderMatters(table, field));
        }
        out_ += '}';
    }

private:
    bool Tells(const FieldTable& table, const ::Field& field, const void* fields, bool failed) const {
        if (!style_ || field.key == "code"sv || (field.required && !failed)) return true;
        const bool isPresent = static_cast<const bool*>(fields)[field.has];
        return (isPresent && (style_ != ServerStyle::Brief || AbsenceMatters(table))) ||
               HasValue(*field.shape, At(fields, field));
    }

    template <class T> void Number(T value) {
        if constexpr (std::is_floating_point_v<T>)
            if (!std::isfinite(value)) throw MalformedMessage("JSON can't represent infinite numbers");
        char text[32];
        out_.append(text, std::to_chars(text, std::end(text), value).ptr);
    }

    void Text(std::string_view text) {
        out_ += '"';
        std::size_t unwrittenStart = 0;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const char c = text[i];
            if (std::uint8_t(c) >= 0x20 && c != '"' && c != '\\') [[likely]]
                continue;
            out_.append(text, unwrittenStart, i - unwrittenStart);
            unwrittenStart = i + 1;
            if (std::uint8_t(c) >= 0x20)
                out_.append({'\\', c});
            else
                fmt::format_to(std::back_inserter(out_), "\\u{:04x}", c);
        }
        out_.append(text, unwrittenStart).append(1, '"');
    }

    void Value(const Shape& shape, const void* value, bool isReversed = false) {
        switch (shape.kind) {
        case Kind::I32:
        case Kind::Enum: return Number(As<std::int32_t>(value));
        case Kind::I64: return Number(As<std::int64_t>(value));
        case Kind::Bool: out_ += As<bool>(value) ? "true" : "false"; return;
        case Kind::F32: return Number(As<float>(value));
        case Kind::F64: return Number(As<double>(value));
        case Kind::MaybeText:
            if (style_ || As<MaybeText>(value))
                Text(*As<MaybeText>(value));
            else
                out_ += "null";
            return;
        case Kind::Record: return Write(*shape.record, value);
        case Kind::List: {
            const std::size_t size = shape.list->size(value);
            isReversed &= shape.element->kind == Kind::Record;
            out_ += '[';
            for (std::size_t i = 0; i < size; ++i) {
                if (i) out_ += ',';
                Value(*shape.element, shape.list->at(value, isReversed ? size - 1 - i : i));
            }
            out_ += ']';
            return;
        }
        default: throw std::logic_error("unsupported type in a JSON message");
        }
    }

    std::string& out_;
    const std::optional<ServerStyle> style_;   // a server's; clients write every field
};
}   // namespace

JsonBody::JsonBody(std::string_view text) : Document(&pool) {
    rapidjson::ParseResult result;
    const auto parse = [&](Document&) {
        rapidjson::Reader reader;
        rapidjson::MemoryStream stream(text.data(), text.size());
        result = reader.Parse(stream, *this);
        return !result.IsError();
    };
    Populate(parse);
    if (result.Code() == rapidjson::kParseErrorTermination) throw MalformedMessage("nested too deeply");
    if (result.IsError())
        throw MalformedMessage(fmt::format("{} (at {})", GetParseError_En(result.Code()), result.Offset()));
}

void JsonMessage::Deserialize(std::string_view body) { Deserialize(JsonBody(body)); }
void JsonMessage::Deserialize(const rapidjson::Value& object) { Reader().Read(Fields(), this, object); }
void JsonMessage::Serialize(std::string& out) const { Writer(out).Write(Fields(), this); }

std::string SerializeAsServer(const JsonMessage& message) {
    const ::Field* const code = message.Fields().Find("code");
    // Only responses are complete. In pushes, a field that is present has changed, even if to 0.
    const ServerStyle style =
        serverStyle == ServerStyle::Brief && !code ? ServerStyle::Usual : serverStyle.load();
    std::string out;
    Writer(out, style).Write(message.Fields(), &message, code && HasValue(*code->shape, At(&message, *code)));
    return out;
}
}   // namespace GameMsg

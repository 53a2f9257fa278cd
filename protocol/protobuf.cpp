/*
 * Converts JSON values to compact bytes and back, guided by schemas that are JSON themselves and
 * are found by message id. Protobuf keeps the schemas; each call creates an Encoder or Decoder
 * that refers to them and calls itself for nested messages. Both read field descriptions through
 * FieldSchema and MessageSchema, so the two directions agree on types and layout. Whatever doesn't
 * fit the schema ends the call with MalformedMessage, and no partial result is returned.
 */
#include "protocol/protobuf.h"
#include "base/numbers.h"
#include "protocol/message.h"
#include "protocol/package.h"
#include <cmath>
#include <fmt/format.h>

namespace {
using GameMsg::MalformedMessage;
using Json = rapidjson::Value;

// Limits the recursion, since a message type can contain itself. The outermost message has depth
// 0, so 64 levels below it are accepted.
constexpr int maxDepth = 64;

std::string_view StringOf(const Json& json) { return {json.GetString(), json.GetStringLength()}; }

// A null or non-object parent gives nullptr, so lookups can be chained without checks in between.
// The temporary key only refers to the text and isn't copied.
const Json* Member(const Json* object, std::string_view key) {
    if (!object || !object->IsObject()) return nullptr;
    const auto found = object->FindMember(Json(rapidjson::StringRef(key.data(), key.size())));
    return found == object->MemberEnd() ? nullptr : &found->value;
}

// A missing member and one that isn't a text both give an empty view. Otherwise the view refers to
// the schema's memory.
std::string_view TextMember(const Json& object, std::string_view key) {
    const Json* const text = Member(&object, key);
    return text && text->IsString() ? StringOf(*text) : "";
}

// The order matters: the values index wireTypes, and those before String are the numbers, which
// lists store without a key for each element.
enum class Type { UInt32, Int32, Float, Double, String, Message };

// Any other name is taken for a message type, so a misspelled or unsupported one is noticed only
// when MessageSchema looks for it.
Type TypeOf(std::string_view name) {
    if (name == "uInt32") return Type::UInt32;
    if (name == "int32" || name == "sInt32") return Type::Int32;
    if (name == "float") return Type::Float;
    if (name == "double") return Type::Double;
    if (name == "string") return Type::String;
    return Type::Message;
}

// The low 3 bits of a key, by Type: 0 for a varint, 5 for 4 bytes, 1 for 8 bytes, 2 for a length
// followed by data. A string with tag 3 gets 3 << 3 | 2, hex 1A.
constexpr std::uint32_t wireTypes[] = {0, 0, 5, 1, 2, 2};

struct FieldSchema {
    explicit FieldSchema(const Json& field)
        : typeName(TextMember(field, "type")),
          type(TypeOf(typeName)),
          repeated(TextMember(field, "option") == "repeated"),
          required(TextMember(field, "option") == "required") {
        if (const Json* const number = Member(&field, "tag"); number && number->IsUint())
            tag = number->GetUint();
    }

    // Must stay in front of the type, which is initialized from it. It refers to the schema, which
    // has to outlive this object.
    std::string_view typeName;
    Type type;
    bool repeated, required;
    std::uint32_t tag = 0;
};

// The schema of a field's message type: either within the schema that contains the field, or shared by all
// messages.
const Json& MessageSchema(const Json& schemas, const Json& schema, std::string_view name) {
    // A type of the containing schema hides a shared one of the same name. Without this member,
    // even an empty one, shared types aren't searched either. Types of messages further out aren't
    // found from here.
    if (const Json* const ownSchemas = Member(&schema, "__messages")) {
        if (const Json* const found = Member(ownSchemas, name)) return *found;
        if (const Json* const found = Member(&schemas, fmt::format("message {}", name))) return *found;
    }
    throw MalformedMessage(fmt::format("the schemas have no type {}", name));
}

class Encoder {
public:
    explicit Encoder(const Json& schemas) : schemas_(schemas) {}

    void Message(std::string& out, const Json& schema, const Json& message, int depth = 0) const {
        if (!message.IsObject() || depth > maxDepth) throw MalformedMessage("invalid message");
        // Checked before anything of this message is written. Null counts as present. The tables
        // of types and tags pass because they have no text called option.
        for (const auto& [name, field] : schema.GetObject())
            if (TextMember(field, "option") == "required" && !Member(&message, StringOf(name)))
                throw MalformedMessage(fmt::format("{} is missing", StringOf(name)));
        // Fields are written in the order of the JSON, not of their tags.
        for (const auto& [name, value] : message.GetObject()) {
            const Json* const description = Member(&schema, StringOf(name));
            // Members unknown to the schema are left out silently. Names with two underscores
            // would find the schema's own tables, which don't describe fields.
            if (!description || StringOf(name).starts_with("__")) continue;
            if (value.IsNull() && TextMember(*description, "option") == "optional") continue;   // no value
            const FieldSchema field(*description);
            const auto key = [&] { AppendVarint(out, field.tag << 3 | wireTypes[int(field.type)]); };
            if (!field.repeated) {
                key();
                Value(out, schema, field, value, depth);
            } else if (value.IsArray() && !value.Empty()) {
                // Numbers share one key, followed by the count of elements, not of bytes: [1,2]
                // with tag 2 becomes 10 02 01 02. Texts and messages repeat the key before each
                // element. An empty list writes nothing.
                const bool packed = field.type < Type::String;
                if (packed) {
                    key();
                    AppendVarint(out, value.Size());
                }
                for (const Json& element : value.GetArray()) {
                    if (!packed) key();
                    Value(out, schema, field, element, depth);
                }
            }
        }
    }

private:
    // Booleans count as 0 or 1, and texts are parsed; null, lists and objects throw.
    static double Number(const Json& json) {
        if (json.IsNumber()) return json.GetDouble();
        if (json.IsBool()) return json.GetBool();
        const auto number = json.IsString() ? ParseNumber<double>(StringOf(json)) : std::nullopt;
        if (!number) throw MalformedMessage("not a number");
        return *number;
    }

    // Copies the value as it lies in memory, the low byte first on x86 and ARM: 1.5 as a float is
    // 00 00 C0 3F. The Decoder's counterpart reads it the same way.
    template <class T> static void Plain(std::string& out, T value) {
        out.append(reinterpret_cast<const char*>(&value), sizeof value);
    }

    void Value(std::string& out, const Json& schema, const FieldSchema& field, const Json& value,
               int depth) const {
        switch (field.type) {
        case Type::UInt32:
        case Type::Int32: {
            const double number = Number(value);
            // Negated so that NaN, for which both comparisons are false, throws too. The range
            // covers signed and unsigned numbers for both types.
            if (!(number >= INT32_MIN && number <= UINT32_MAX)) throw MalformedMessage("not a 32-bit number");
            // The detour over 64 bits keeps negative numbers defined, as converting a negative
            // double directly to unsigned isn't. Fractions are cut off.
            const auto integer = std::uint32_t(std::int64_t(number));
            // Signed numbers alternate, so that small negative ones stay short: 0, -1, 1, -2
            // become 0, 1, 2, 3. For -1 the shift gives FFFFFFFE, and the exclusive or with
            // FFFFFFFF leaves 1.
            return AppendVarint(out, field.type == Type::UInt32
                                         ? integer
                                         : integer << 1 ^ std::uint32_t(std::int32_t(integer) >> 31));
        }
        case Type::Float: return Plain(out, float(Number(value)));
        case Type::Double: return Plain(out, Number(value));
        case Type::String: {
            if (!value.IsString()) throw MalformedMessage("not a string");
            AppendVarint(out, value.GetStringLength());
            out += StringOf(value);
            return;
        }
        case Type::Message: {
            // The length comes first but is known only after encoding, hence the separate string.
            std::string inner;
            Message(inner, MessageSchema(schemas_, schema, field.typeName), value, depth + 1);
            AppendVarint(out, std::uint32_t(inner.size()));
            out += inner;
        }
        }
    }

    const Json& schemas_;
};

// Builds all values with the allocator it is given, which must be that of the document that
// finally holds them.
class Decoder {
public:
    Decoder(const Json& schemas, rapidjson::Document::AllocatorType& memory)
        : schemas_(schemas), memory_(memory) {}

    Json Message(const Json& schema, std::string_view body, int depth = 0) {
        if (depth > maxDepth) throw MalformedMessage("nested too deeply");
        Json message(rapidjson::kObjectType);
        const Json* const tags = Member(&schema, "__tags");
        while (!body.empty()) {
            // Only the tag is used; how to read the value follows from the schema. An unknown tag
            // therefore throws instead of being skipped.
            const std::uint32_t tag = TakeVarint(body) >> 3;
            const Json* const name = Member(tags, fmt::format_int(tag).str());
            const Json* const description =
                name && name->IsString() ? Member(&schema, StringOf(*name)) : nullptr;
            if (!description) throw MalformedMessage(fmt::format("the schema has no field {}", tag));
            const FieldSchema field(*description);
            // The reference stays valid while the value is read, because nested messages add
            // members only to their own objects. A single field that occurs twice keeps the last
            // value.
            Json& member = MemberOf(message, *name);
            if (!field.repeated) {
                member = Value(schema, field, body, depth);
                continue;
            }
            // Each text or message of a list arrives with its own key, so later ones join the
            // array that the first one created.
            if (!member.IsArray()) member.SetArray();
            // Every element takes at least one byte, so a count that is too high ends in an
            // exception once the body is used up.
            for (std::uint32_t left = field.type < Type::String ? TakeVarint(body) : 1; left > 0; --left)
                member.PushBack(Value(schema, field, body, depth), memory_);
        }
        return message;
    }

private:
    Json& MemberOf(Json& message, const Json& name) {
        if (const auto found = message.FindMember(name); found != message.MemberEnd()) return found->value;
        message.AddMember(Json(name, memory_), Json(), memory_);
        // AddMember appends, so the new member, still null, is the last. Adding another may move
        // it.
        return (message.MemberEnd() - 1)->value;
    }

    static std::string_view Take(std::string_view& body, std::size_t count) {
        if (body.size() < count) throw MalformedMessage("unexpected end of the message");
        const std::string_view bytes = body.substr(0, count);
        body.remove_prefix(count);
        return bytes;
    }

    template <class T> static T Plain(std::string_view& body) {
        T value;
        // Copied because the bytes may lie at an address that isn't aligned for T.
        std::memcpy(&value, Take(body, sizeof value).data(), sizeof value);
        return value;
    }

    Json Value(const Json& schema, const FieldSchema& field, std::string_view& body, int depth) {
        switch (field.type) {
        case Type::UInt32: return Json(TakeVarint(body));
        case Type::Int32: {
            const std::uint32_t value = TakeVarint(body);
            // Reverses the Encoder's mapping: 3 >> 1 is 1, and the exclusive or with FFFFFFFF,
            // from the odd bit, gives -2.
            return Json(std::int32_t(value >> 1 ^ (0 - (value & 1))));
        }
        case Type::Float: return Json(Plain<float>(body));
        case Type::Double: return Json(Plain<double>(body));
        case Type::String: {
            // The length is taken before Take starts, and as body is passed by reference, Take
            // sees what follows the length.
            const std::string_view text = Take(body, TakeVarint(body));
            return Json(text.data(), rapidjson::SizeType(text.size()), memory_);
        }
        default: {
            const std::string_view inner = Take(body, TakeVarint(body));
            // The nested message gets just its own bytes, so its loop stops at its end.
            return Message(MessageSchema(schemas_, schema, field.typeName), inner, depth + 1);
        }
        }
    }

    const Json& schemas_;
    rapidjson::Document::AllocatorType& memory_;
};
}   // namespace

// Note the order: what the client sends comes first, while the constructor of MessageProtocol
// takes the server's schemas first.
Protobuf::Protobuf(const Json& clientProtos, const Json& serverProtos) {
    if (!clientProtos.IsObject() || !serverProtos.IsObject()) throw MalformedMessage("invalid schemas");
    static_cast<Json&>(encoder_).CopyFrom(clientProtos, encoder_.GetAllocator());
    static_cast<Json&>(decoder_).CopyFrom(serverProtos, decoder_.GetAllocator());
}

const Json* Protobuf::Find(const rapidjson::Document& schemas, int route) {
    // Default-constructed documents are null, so without schemas CanEncode and CanDecode return
    // false for each id.
    if (!schemas.IsObject() || schemas.ObjectEmpty()) return nullptr;
    const Json* const schema = Member(&schemas, fmt::format_int(route).str());
    return schema && schema->IsObject() ? schema : nullptr;
}

std::string Protobuf::encode(int route, const Json& message) const {
    const Json* const schema = Find(encoder_, route);
    if (!schema) throw MalformedMessage("missing schema");
    std::string out;
    Encoder(encoder_).Message(out, *schema, message);
    return out;
}

rapidjson::Document Protobuf::decode(int route, std::string_view body) const {
    const Json* const schema = Find(decoder_, route);
    if (!schema) throw MalformedMessage("missing schema");
    rapidjson::Document document;
    Json message = Decoder(decoder_, document.GetAllocator()).Message(*schema, body);
    // Moves the root into the document whose allocator already owns its parts. The cast selects
    // the assignment of a value, not that of a document.
    static_cast<Json&>(document) = message;
    return document;
}

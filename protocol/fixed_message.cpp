#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "protocol/message.h"
#include <bit>

// Values follow one another without gaps, each in its own width. Enumerations take 16 bits. A list has as
// many entries as the preceding number says, or always the same number of places.
namespace GameMsg {
namespace {
static_assert(std::endian::native == std::endian::little);

std::size_t WidthOf(Kind kind) {
    switch (kind) {
    case Kind::U8: return 1;
    case Kind::I16:
    case Kind::U16:
    case Kind::Enum: return 2;
    case Kind::U32: return 4;
    case Kind::U64: return 8;
    default: throw std::logic_error("unsupported type in a fixed message");
    }
}

class Reader {
public:
    explicit Reader(std::string_view body) : body_(body) {}

    void Read(const FieldTable& table, void* fields) {
        std::optional<int> entries;   // as given by the last number
        for (const ::Field& field : table.fields) {
            const Shape& shape = *field.shape;
            void* value = At(fields, field);
            if (shape.kind == Kind::List) {
                if (!field.width && !entries)
                    throw std::logic_error("a list in a fixed message has no length");
                for (int left = field.width ? field.width : *entries; left > 0; --left) Append(shape, value);
            } else {
                Value(shape, value, field.width);
                entries.reset();
                if (shape.kind == Kind::I16) entries = *static_cast<std::int16_t*>(value);
            }
        }
    }

private:
    void Value(const Shape& shape, void* value, std::size_t width) {
        if (shape.kind == Kind::Record) return Read(*shape.record, value);
        const bool isText = shape.kind == Kind::MaybeText;
        const std::string_view bytes = body_.substr(0, isText ? width : WidthOf(shape.kind));
        if (!isText && bytes.size() < WidthOf(shape.kind)) throw MalformedMessage("End of stream");
        body_.remove_prefix(bytes.size());
        if (isText)   // without the zeros that pad it
            static_cast<MaybeText*>(value)->emplace(bytes.substr(0, bytes.find_last_not_of('\0') + 1));
        else
            std::memcpy(value, bytes.data(), bytes.size());
        if (shape.kind == Kind::Enum) {
            auto& wide = *static_cast<std::int32_t*>(value);
            wide = std::int16_t(wide);
        }
    }

    void Append(const Shape& list, void* value) {
        void* entry = list.list->add(value);
        try {
            Value(*list.element, entry, 0);
        } catch (...) {
            list.list->dropLast(value);
            throw;
        }
    }

    std::string_view body_;
};

void Write(const FieldTable& table, const void* fields, std::string& out);

void Write(const ::Field& field, const Shape& shape, const void* value, std::string& out) {
    if (shape.kind == Kind::Record) return Write(*shape.record, value, out);
    if (shape.kind != Kind::MaybeText) {
        out.append(static_cast<const char*>(value), WidthOf(shape.kind));
        return;
    }
    const auto& text = *static_cast<const MaybeText*>(value);
    if (!text && field.required) throw MissingField(field.name);
    if (!text)
        GameLogging::Fatal(FatalDefine::LocalBattleNULL, "A message's text is missing; sending it empty");
    std::size_t length = std::min<std::size_t>(text->size(), field.width);
    // A text that is too long ends before the character that doesn't fit.
    while (length && length < text->size() && ((*text)[length] & 0xC0) == 0x80) --length;
    out.append(*text, 0, length).append(field.width - length, '\0');
}

void Write(const FieldTable& table, const void* fields, std::string& out) {
    for (const ::Field& field : table.fields) {
        const Shape& shape = *field.shape;
        const void* value = At(fields, field);
        if (shape.kind != Kind::List) {
            Write(field, shape, value, out);
            continue;
        }
        std::size_t entries = shape.list->size(value);
        if (field.width) entries = std::min<std::size_t>(entries, field.width);
        for (std::size_t i = 0; i < entries; ++i) Write(field, *shape.element, shape.list->at(value, i), out);
        if (entries < field.width) out.append((field.width - entries) * WidthOf(shape.element->kind), '\0');
    }
}
}   // namespace

void FixedMessage::Deserialize(std::string_view body) { Reader(body).Read(Fields(), this); }
void FixedMessage::Serialize(std::string& out) const { Write(Fields(), this, out); }
}   // namespace GameMsg

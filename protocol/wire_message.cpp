/*
 * Turns the fields that a message's table describes into protocol-buffers bytes and back. Reader
 * takes a key, looks its number up in the table and lets Value write through an untyped pointer;
 * Writer goes through the table in its own order. Both call themselves again for nested records,
 * and both ask WireTypeOf, so a field has the same wire type in either direction. Malformed input
 * throws, and the fields read until then keep their new values.
 */
#include "protocol/server_style.h"
#include <bit>
#include <fmt/format.h>

// The protocol-buffers encoding: each value follows its field number and wire type. List elements are written
// one by one, never packed, and unknown fields are skipped.
namespace GameMsg {
namespace {
// Floats are copied byte by byte in both directions, which matches the wire's order only on a
// little-endian machine.
static_assert(std::endian::native == std::endian::little);

enum WireType : std::uint32_t { Varint = 0, Eight = 1, Counted = 2, Four = 5 };

// A list has the wire type of its elements, because each element gets a key of its own. Numbers,
// enumerations and booleans share the default.
WireType WireTypeOf(const Shape& shape) {
    switch (shape.kind == Kind::List ? shape.element->kind : shape.kind) {
    case Kind::F32: return Four;
    case Kind::MaybeText:
    case Kind::Record: return Counted;
    default: return Varint;
    }
}

class Reader {
public:
    explicit Reader(std::string_view body) : body_(body) {}

    // Reads to the end of the body or, if there is a limit, exactly up to it.
    void Read(const FieldTable& table, void* fields, const std::uint64_t* limit = nullptr) {
        std::size_t next = 0;   // fields mostly come in order of their numbers
        while (true) {
            // Skip moves at_ without looking, and a nested value may run over the limit of its
            // record. With a limit of 10, a text that ends at 12 is caught here.
            if (at_ > body_.size() || (limit && at_ > *limit)) throw MalformedMessage("Read past max limit");
            if (at_ == (limit ? *limit : body_.size())) return;
            if (at_ == body_.size()) throw MalformedMessage("End of stream");

            const std::uint32_t key = Byte(), type = key & 7;
            // The first byte holds three bits of type and four of the number; if its top bit is
            // set, a varint supplies the bits from the fifth on. 82 01 is type 2 and number 0 | 1
            // << 4 = 16.
            const std::uint32_t number = (key & 0x7F) >> 3 | (key < 0x80 ? 0 : Varint32() << 4);
            if (number == 0)
                throw MalformedMessage("Invalid field id: 0, something went wrong in the stream");
            const ::Field* field = Find(table.fields, next, number);
            // A known number with another wire type is skipped like an unknown field, so Value
            // only gets bytes that suit the shape.
            if (field && WireTypeOf(*field->shape) == type)
                Value(*field->shape, At(fields, *field));
            else
                Skip(type);
        }
    }

private:
    static const ::Field* Find(std::span<const ::Field> fields, std::size_t& next, std::uint32_t number) {
        // Starts at the last match, so repeated list elements are found at the first try. After a
        // full round without a match, next is back where it was.
        for (std::size_t tried = 0; tried < fields.size(); ++tried) {
            if (fields[next].number == number) return &fields[next];
            next = next + 1 < fields.size() ? next + 1 : 0;
        }
        return nullptr;
    }

    std::uint8_t Byte() {
        if (at_ >= body_.size()) throw MalformedMessage("Stream ended too early");
        return std::uint8_t(body_[at_++]);
    }

    std::uint64_t VarintOf(int bytes, std::uint8_t beyondLast, const char* tooLong) {
        std::uint64_t value = 0;
        for (int i = 0;; ++i) {
            const std::uint8_t byte = Byte();
            // Five bytes carry 35 bits, so the fifth may only add four, hence 0x10; ten carry 70,
            // so the tenth may only add one, hence 2. A continuation bit in the last byte fails
            // here too, which ends the loop.
            if (i == bytes - 1 && byte >= beyondLast) throw MalformedMessage(tooLong);
            value |= std::uint64_t(byte & 0x7F) << (7 * i);
            if (byte < 0x80) return value;
        }
    }

    std::uint32_t Varint32() {
        return std::uint32_t(VarintOf(5, 0x10, "Got larger VarInt than 32bit unsigned"));
    }

    std::uint64_t Varint64() { return VarintOf(10, 2, "Got larger VarInt than 64 bit unsigned"); }

    void Value(const Shape& shape, void* value) {
        switch (shape.kind) {
        case Kind::U32: *static_cast<std::uint32_t*>(value) = Varint32(); return;
        case Kind::U64: *static_cast<std::uint64_t*>(value) = Varint64(); return;
        case Kind::I32:
        // Negative numbers come as ten bytes, extended to 64 bits; cutting off the upper half
        // restores them.
        case Kind::Enum: *static_cast<std::int32_t*>(value) = std::int32_t(Varint64()); return;
        case Kind::Bool: {
            const std::uint8_t byte = Byte();
            if (byte > 1) throw MalformedMessage("Invalid boolean value");
            *static_cast<bool*>(value) = byte;
            return;
        }
        case Kind::F32: {
            // A braced list is evaluated from left to right, which keeps the bytes in order.
            const std::uint8_t bytes[] = {Byte(), Byte(), Byte(), Byte()};
            std::memcpy(value, bytes, sizeof bytes);
            return;
        }
        case Kind::MaybeText: {
            const std::uint32_t count = Varint32();
            const std::string_view text = body_.substr(at_, count);
            at_ += text.size();
            // substr stops at the end of the body, so a shorter text means that bytes are lacking:
            // a count of 5 with 3 left reports "Expected 2 got 3".
            if (text.size() < count)
                throw MalformedMessage(fmt::format("Expected {} got {}", count - text.size(), text.size()));
            static_cast<MaybeText*>(value)->emplace(text);
            return;
        }
        case Kind::Record: {
            // The limit is taken after the length has been consumed, and in 64 bits, so that
            // adding a large count can't wrap. Fields that don't occur keep what the record held
            // before.
            const std::uint64_t count = Varint32(), limit = at_ + count;
            return Read(*shape.record, value, &limit);
        }
        case Kind::List: {
            // Value needs a place to write to, so the element is added first, and dropped again if
            // reading it fails.
            void* element = shape.list->add(value);
            try {
                return Value(*shape.element, element);
            } catch (...) {
                shape.list->dropLast(value);
                throw;
            }
        }
        default: throw std::logic_error("unsupported type in a wire message");
        }
    }

    void Skip(std::uint32_t type) {
        switch (type) {
        case Varint:
            while (Byte() >= 0x80) {
            }
            return;
        // These may pass the end, which Read notices.
        case Eight: at_ += 8; return;
        // The right side is evaluated first, so at_ is already behind the length when the count is
        // added.
        case Counted: at_ += Varint32(); return;
        case Four: at_ += 4; return;
        default: throw MalformedMessage(fmt::format("Unknown wire type: {}", type));
        }
    }

    std::string_view body_;
    std::uint64_t at_ = 0;
};

class Writer {
public:
    explicit Writer(std::string& out, ServerStyle style = ServerStyle::Usual) : out_(out), style_(style) {}

    // `isNew`: the reader creates the record for this, so its defaults are those of a new one, not of a
    // cleared one.
    void Write(const FieldTable& table, const void* fields, bool isNew = false) {
        for (const ::Field& field : table.fields) {
            const Shape& shape = *field.shape;
            const void* value = At(fields, field);
            if (shape.kind == Kind::List) {
                const std::size_t size = shape.list->size(value);
                const bool isReversed =
                    style_ == ServerStyle::ReversedLists && shape.element->kind == Kind::Record;
                for (std::size_t i = 0; i < size; ++i)
                    Write(field, *shape.element, shape.list->at(value, isReversed ? size - 1 - i : i), true);
            } else if (style_ == ServerStyle::Brief && shape.kind != Kind::Record &&
                       !HasValue(shape, value, isNew ? 0 : field.cleared)) {
                continue;
            } else if (shape.kind != Kind::MaybeText || *static_cast<const MaybeText*>(value)) {
                Write(field, shape, value, isNew);
            } else if (field.required) {
                throw MissingField(field.name);
            }
        }
    }

private:
    void Number(std::uint64_t value) {
        // The cast keeps the low eight bits: seven of the value and the mark that more follow. 300
        // becomes AC 02.
        for (; value >= 0x80; value >>= 7) out_ += char(value | 0x80);
        out_ += char(value);
    }

    void Write(const ::Field& field, const Shape& shape, const void* value, bool isNew) {
        Number(std::uint32_t(field.number) << 3 | WireTypeOf(shape));
        switch (shape.kind) {
        case Kind::U32: return Number(*static_cast<const std::uint32_t*>(value));
        case Kind::U64: return Number(*static_cast<const std::uint64_t*>(value));
        case Kind::I32:
        // Extends the sign to 64 bits, so -1 takes ten bytes, as Reader expects.
        case Kind::Enum: return Number(std::uint64_t(std::int64_t(*static_cast<const std::int32_t*>(value))));
        case Kind::Bool: return Number(*static_cast<const bool*>(value));
        case Kind::F32: out_.append(static_cast<const char*>(value), 4); return;
        case Kind::MaybeText: {
            const std::string& text = **static_cast<const MaybeText*>(value);
            Number(text.size());
            out_ += text;
            return;
        }
        case Kind::Record: {   // its length is only known, and inserted in front, once it is written
            const std::size_t begin = out_.size();
            Write(*shape.record, value, isNew);
            std::string length;
            Writer(length).Number(out_.size() - begin);
            // begin is an index and not a pointer, so it stays valid when the string grows. Outer
            // records measure their length after this insertion and therefore include it.
            out_.insert(begin, length);
            return;
        }
        default: throw std::logic_error("unsupported type in a wire message");
        }
    }

    std::string& out_;
    const ServerStyle style_;
};
}   // namespace

// Nothing is cleared beforehand: fields that the body lacks keep their values, and lists grow.
void WireMessage::Deserialize(std::string_view body) { Reader(body).Read(Fields(), this); }
void WireMessage::Serialize(std::string& out) const { Writer(out).Write(Fields(), this); }

std::string SerializeAsServer(const WireMessage& message) {
    std::string out;
    Writer(out, serverStyle).Write(message.Fields(), &message);
    return out;
}
}   // namespace GameMsg

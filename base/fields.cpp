#include "base/fields.h"
#include <charconv>
#include <fmt/format.h>

const Field* Record::Find(std::string_view key) const {
    for (const Record* record = this; record; record = record->base)
        for (const Field& field : record->fields)
            if (key == std::string_view(field.key, field.keyLength)) return &field;
    return nullptr;
}

namespace {
template <class T> struct Type { using type = T; };

// Calls `use` with the Type of a number, a flag or a text.
template <class Use> auto WithType(Kind kind, const Use& use) {
    switch (kind) {
    case Kind::Bool: return use(Type<bool>());
    case Kind::I8: return use(Type<std::int8_t>());
    case Kind::U8: return use(Type<std::uint8_t>());
    case Kind::I16: return use(Type<std::int16_t>());
    case Kind::U16: return use(Type<std::uint16_t>());
    case Kind::U32: return use(Type<std::uint32_t>());
    case Kind::I64: return use(Type<std::int64_t>());
    case Kind::U64: return use(Type<std::uint64_t>());
    case Kind::F32: return use(Type<float>());
    case Kind::F64: return use(Type<double>());
    case Kind::String: return use(Type<std::string>());
    case Kind::MaybeText: return use(Type<MaybeText>());
    default: return use(Type<std::int32_t>());   // I32, Enum
    }
}

template <class T> bool Parse(std::string_view text, T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        if (text != "true" && text != "false") return false;
        value = text == "true";
        return true;
    } else if constexpr (std::is_arithmetic_v<T>) {
        T read{};
        const char* end = text.data() + text.size();
        const auto [at, error] = std::from_chars(text.data(), end, read);
        if (error != std::errc() || at != end) return false;
        if constexpr (std::is_floating_point_v<T>)
            if (!std::isfinite(read)) return false;
        value = read;
        return true;
    } else {
        value = std::string(text);
        return true;
    }
}
}   // namespace

bool ParseField(const Shape& shape, std::string_view text, void* value) {
    switch (shape.kind) {
    case Kind::Value: return shape.value->parse(text, value);
    case Kind::Link:
    case Kind::Record: return false;
    case Kind::Enum:
        if (shape.texts)
            for (const EnumText& named : shape.texts())
                if (text == named.name) {
                    *static_cast<std::int32_t*>(value) = named.value;
                    return true;
                }
        break;
    case Kind::List:
        shape.list->clear(value);
        while (!text.empty()) {
            const auto end = std::min(text.find_first_of(" ;"), text.size());
            if (end && !ParseField(*shape.element, text.substr(0, end), shape.list->add(value))) {
                shape.list->clear(value);
                return false;
            }
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        return true;
    default: break;
    }
    return WithType(shape.kind, [&]<class T>(Type<T>) { return Parse(text, *static_cast<T*>(value)); });
}

std::string PrintField(const Shape& shape, const void* value) {
    switch (shape.kind) {
    case Kind::Value: return shape.value->print(value);
    case Kind::Link:
    case Kind::Record: return {};
    case Kind::Enum:
        if (shape.texts)
            for (const EnumText& named : shape.texts())
                if (named.value == *static_cast<const std::int32_t*>(value)) return named.name;
        break;
    case Kind::List: {
        std::string text;
        for (std::size_t i = 0; i < shape.list->size(value); ++i)
            text += (i ? " " : "") + PrintField(*shape.element, shape.list->at(value, i));
        return text;
    }
    default: break;
    }
    return WithType(shape.kind, [&]<class T>(Type<T>) -> std::string {
        const T& v = *static_cast<const T*>(value);
        if constexpr (std::is_same_v<T, MaybeText>)
            return v.value_or("");
        else
            return fmt::format("{}", v);
    });
}

void CopyField(const Shape& shape, void* to, const void* from) {
    switch (shape.kind) {
    case Kind::Value: return shape.value->copy(to, from);
    case Kind::Link: return void(shape.link->set(to, shape.link->get(from)));
    case Kind::Record: return CopyFields(*shape.record, to, from);
    case Kind::List:
        shape.list->clear(to);
        for (std::size_t i = 0; i < shape.list->size(from); ++i)
            CopyField(*shape.element, shape.list->add(to), shape.list->at(from, i));
        return;
    default:
        return WithType(shape.kind,
                        [&]<class T>(Type<T>) { *static_cast<T*>(to) = *static_cast<const T*>(from); });
    }
}

void CopyFields(const Record& record, void* to, const void* from) {
    if (record.base) CopyFields(*record.base, to, from);
    for (const Field& field : record.fields) {
        CopyField(*field.shape, At(to, field), At(from, field));
        if (field.has != 0xFFFF)
            static_cast<bool*>(to)[field.has] = static_cast<const bool*>(from)[field.has];
    }
}

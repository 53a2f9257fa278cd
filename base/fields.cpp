/*
 * Parses, prints, copies and clears values through void pointers, guided by their Shape. Each
 * operation switches on the kind: small values, links and lists go through their tables of
 * functions, records through their field tables, and WithType turns the remaining kinds into a
 * typed call. Lists and records recurse into their parts. The caller must pass memory that really
 * holds the shape's type, since nothing here can check that.
 */
#include "base/fields.h"
#include <charconv>
#include <fmt/format.h>

const Field* FieldTable::Find(std::string_view key) const {
    // A key in a derived table hides the same key in its base.
    for (const FieldTable* table = this; table; table = table->base)
        for (const Field& field : table->fields)
            if (key == std::string_view(field.key, field.keyLength)) return &field;
    return nullptr;
}

std::string IdString(std::span<const EnumText> texts, std::int32_t id) {
    for (const EnumText& text : texts)
        if (text.value == id) return fmt::format("{}->id:{}", text.name, id);
    return {};
}

namespace {
template <class T> bool Parse(std::string_view text, T* value) {
    // Parsed into a local first, so that an invalid text leaves the target as it was.
    T read{};
    if constexpr (std::is_same_v<T, bool>) {
        if (text != "true" && text != "false") return false;
        read = text == "true";
    } else if constexpr (std::is_arithmetic_v<T>) {
        const char* end = text.data() + text.size();
        const auto [at, error] = std::from_chars(text.data(), end, read);
        // The whole text must be used up and the number must fit: 12x is refused, and so is 300
        // for a std::uint8_t.
        if (error != std::errc() || at != end) return false;
        // from_chars also accepts inf and nan, which are refused here.
        if constexpr (std::is_floating_point_v<T>)
            if (!std::isfinite(read)) return false;
    } else {
        read = std::string(text);
    }
    if (value) *value = std::move(read);
    return true;
}

bool ParseList(const Shape& shape, std::string_view text, void* list) {
    const char* const between = shape.element->kind == Kind::Value ? " ;" : " ;,";
    while (!text.empty()) {
        // For the integers "1, 2" this finds 1, then an empty piece between the comma and the
        // blank, which is skipped because end is 0, and then 2.
        const auto end = std::min(text.find_first_of(between), text.size());
        if (end && !ParseField(*shape.element, text.substr(0, end), list ? shape.list->add(list) : nullptr))
            return false;
        // No separator follows the last piece, so end + 1 is limited to what is left.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return true;
}
}   // namespace

bool ParseField(const Shape& shape, std::string_view text, void* value) {
    switch (shape.kind) {
    case Kind::Value: {
        // The parse function needs a place to write to even if the caller only wants a check.
        // ShapeOf makes sure that such types fit and are trivially copyable.
        alignas(std::max_align_t) std::byte unused[ValueOps::maxSize];
        return shape.value->parse(text, value ? value : unused);
    }
    case Kind::Link:
    case Kind::Record: return false;
    case Kind::Enum:
        if (shape.texts)
            for (const EnumText& entry : shape.texts())
                if (text == entry.name) {
                    if (value) *static_cast<std::int32_t*>(value) = entry.value;
                    return true;
                }
        // A text that is no known name is tried as a number below, whether or not an entry has
        // that value.
        break;
    case Kind::List:
        // The first pass only checks. Without it, an error in a later element would leave the list
        // cleared and half filled.
        if (!ParseList(shape, text, nullptr)) return false;
        if (!value) return true;
        shape.list->clear(value);
        return ParseList(shape, text, value);
    default: break;
    }
    return WithType(shape.kind, [&]<class T>(Type<T>) { return Parse(text, static_cast<T*>(value)); });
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
        // A value without a name is printed as its number, which ParseField also takes.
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
    // Copies only the link, so both records then refer to the same object.
    case Kind::Link: return void(shape.link->set(to, shape.link->get(from)));
    case Kind::Record: return CopyFields(*shape.record, to, from);
    case Kind::List:
        // Clears the target before reading the source, so the two must be different lists.
        shape.list->clear(to);
        for (std::size_t i = 0; i < shape.list->size(from); ++i)
            CopyField(*shape.element, shape.list->add(to), shape.list->at(from, i));
        return;
    default:
        return WithType(shape.kind,
                        [&]<class T>(Type<T>) { *static_cast<T*>(to) = *static_cast<const T*>(from); });
    }
}

void CopyFields(const FieldTable& table, void* to, const void* from) {
    if (table.base) CopyFields(*table.base, to, from);
    for (const Field& field : table.fields) {
        CopyField(*field.shape, At(to, field), At(from, field));
        // The offset counts from the start of the record, as the field's own does.
        if (field.has != 0xFFFF)
            static_cast<bool*>(to)[field.has] = static_cast<const bool*>(from)[field.has];
    }
}

namespace {
// The number is the field's cleared value, converted to its type; for a bool, anything but 0 gives
// true. Kinds other than numbers, flags and enumerations ignore it, so a record inside uses the
// cleared values of its own table.
void Clear(const Shape& shape, void* value, std::int32_t number) {
    switch (shape.kind) {
    case Kind::Value:
    case Kind::Link: return;
    case Kind::Record: return ClearFields(*shape.record, value);
    case Kind::List: return shape.list->clear(value);
    default:
        WithType(shape.kind, [&]<class T>(Type<T>) {
            if constexpr (std::is_arithmetic_v<T>)
                *static_cast<T*>(value) = T(number);
            else if constexpr (std::is_same_v<T, std::string>)
                static_cast<T*>(value)->clear();
            else
                static_cast<T*>(value)->emplace();
        });
    }
}
}   // namespace

void ClearFields(const FieldTable& table, void* fields) {
    if (table.base) ClearFields(*table.base, fields);
    for (const Field& field : table.fields) Clear(*field.shape, At(fields, field), field.cleared);
}

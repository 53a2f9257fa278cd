#pragma once
#include "base/object.h"
#include "base/text.h"
#include <cstddef>
#include <span>
#include <type_traits>
#include <vector>

// Field tables: a record lists its fields once, and everything that reads, writes, clears or copies such
// records by name uses that list: messages, configuration assets, layouts, behavior trees.
//
//     struct HeroRow {                        // hero_row.h
//         int id = 0;
//         std::string name;
//         std::vector<int> skills;
//         HAS_FIELDS;
//     };
//     FIELDS(HeroRow, FIELD(id), FIELD(name), FIELD(skills))   // hero_row.cpp

struct FieldTable;
struct Shape;

enum class Kind : std::uint8_t {
    Bool,
    I8,
    U8,
    I16,
    U16,
    I32,
    U32,
    I64,
    U64,
    F32,
    F64,
    String,      // std::string
    MaybeText,   // a text that may be missing
    Enum,        // 32 bits
    Value,       // a small value with its own text form: a vector, a color
    Link,        // Ref or Weak to another object of the same asset
    Record,
    List,   // std::vector of any of these
};

struct EnumText {
    const char* name;
    std::int32_t value;
};

// "Name->id:5" for logs; empty if that value has no name.
std::string IdString(std::span<const EnumText> texts, std::int32_t id);

struct ListOps {
    std::size_t (*size)(const void* list);
    void* (*add)(void* list);   // returns the new element
    const void* (*at)(const void* list, std::size_t index);
    void (*dropLast)(void* list);
    void (*clear)(void* list);
};

struct ValueOps {
    static constexpr std::size_t maxSize = 64;
    bool (*parse)(std::string_view text, void* value);   // false: invalid text, `value` is unchanged
    std::string (*print)(const void* value);
    void (*copy)(void* to, const void* from);
};

struct LinkOps {
    bool (*set)(void* link, Object* target);   // false: the target has another class
    Object* (*get)(const void* link);
};

// Describes how a type is stored; shapeOf<T> is the one of T.
struct Shape {
    Kind kind;
    const FieldTable* record = nullptr;   // for Kind::Record
    const Shape* element = nullptr;       // for Kind::List
    const ListOps* list = nullptr;
    std::span<const EnumText> (*texts)() = nullptr;   // for Kind::Enum, if its values have names
    const ValueOps* value = nullptr;
    const LinkOps* link = nullptr;
};

struct Field {
    const char* key;    // its name in files and messages
    const char* name;   // the member's name, for errors
    const Shape* shape;
    std::uint16_t at;             // offset of the member
    std::uint16_t has = 0xFFFF;   // offset of the flag that says whether it was present; 0xFFFF: none
    std::uint8_t keyLength = 0;
    std::uint8_t number = 0;   // its number in wire messages
    bool required = false;
    bool lone = false;          // a list that may also be written as a single element, without brackets
    bool readonly = false;      // never written
    std::uint16_t width = 0;    // in fixed messages: bytes of a text, elements of a list
    std::int32_t cleared = 0;   // value of a number or enumeration after clearing
};

struct FieldTable {
    const char* name;
    const FieldTable* base;   // its fields come first; null if there is none
    std::span<const Field> fields;

    const Field* Find(std::string_view key) const;   // searches its own fields first, then the base's
};

// The address of a field within a record.
inline void* At(void* record, const Field& field) { return static_cast<char*>(record) + field.at; }

inline const void* At(const void* record, const Field& field) {
    return static_cast<const char*>(record) + field.at;
}

// Parses a value as people write it in layouts and settings: numbers, true or false, enumerations by name or
// number, plain texts, vectors and colors, lists with blanks or ; between their elements (or commas, if the
// elements contain none). Returns false for an invalid text, and leaves `value` unchanged; if `value` is
// null, it only checks the text.
bool ParseField(const Shape& shape, std::string_view text, void* value);
// The text that ParseField reads back. Not for records and links.
std::string PrintField(const Shape& shape, const void* value);

void CopyField(const Shape& shape, void* to, const void* from);
void CopyFields(const FieldTable& table, void* to, const void* from);   // including those of its base

// Sets numbers to their field's `cleared` value (0 by default), empties texts and lists, and clears records
// inside. Everything else stays, including the flags that say which fields were present.
void ClearFields(const FieldTable& table, void* fields);

// Calls `use` with the Type of a number, an enumeration, a flag or a text.
template <class T> struct Type {
    using type = T;
};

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

// A small value type gets its text form from these two functions, found by their argument.
//     bool ParseValue(std::string_view, Vector3&);   std::string PrintValue(const Vector3&);
template <class T>
concept TextValue = requires(std::string_view text, T& value) {
    { ParseValue(text, value) } -> std::same_as<bool>;
    { PrintValue(value) } -> std::same_as<std::string>;
};

template <class T>
concept HasFields = requires {
    { (T::fields) } -> std::same_as<const FieldTable&>;
};

template <class T> struct ShapeOf;
template <class T> inline constexpr Shape shapeOf = ShapeOf<T>::shape;

template <Kind K> struct PlainShape {
    static constexpr Shape shape{K};
};

template <> struct ShapeOf<bool> : PlainShape<Kind::Bool> {};
template <> struct ShapeOf<std::int8_t> : PlainShape<Kind::I8> {};
template <> struct ShapeOf<std::uint8_t> : PlainShape<Kind::U8> {};
template <> struct ShapeOf<std::int16_t> : PlainShape<Kind::I16> {};
template <> struct ShapeOf<std::uint16_t> : PlainShape<Kind::U16> {};
template <> struct ShapeOf<std::int32_t> : PlainShape<Kind::I32> {};
template <> struct ShapeOf<std::uint32_t> : PlainShape<Kind::U32> {};
template <> struct ShapeOf<std::int64_t> : PlainShape<Kind::I64> {};
template <> struct ShapeOf<std::uint64_t> : PlainShape<Kind::U64> {};
template <> struct ShapeOf<float> : PlainShape<Kind::F32> {};
template <> struct ShapeOf<double> : PlainShape<Kind::F64> {};
template <> struct ShapeOf<std::string> : PlainShape<Kind::String> {};
template <> struct ShapeOf<MaybeText> : PlainShape<Kind::MaybeText> {};

// An enumeration may name its values: std::span<const EnumText> EnumTexts(MyEnum);
template <class T>
    requires std::is_enum_v<T>
struct ShapeOf<T> {
    static_assert(sizeof(T) == 4);

    static constexpr Shape Make() {
        if constexpr (requires { EnumTexts(T{}); })
            return {.kind = Kind::Enum, .texts = [] { return std::span<const EnumText>(EnumTexts(T{})); }};
        return {Kind::Enum};
    }

    static constexpr Shape shape = Make();
};

template <HasFields T> struct ShapeOf<T> {
    static constexpr Shape shape{.kind = Kind::Record, .record = &T::fields};
};

template <TextValue T> struct ShapeOf<T> {
    static_assert(std::is_trivially_copyable_v<T> && sizeof(T) <= ValueOps::maxSize);
    static constexpr ValueOps ops{
        [](std::string_view text, void* v) { return ParseValue(text, *static_cast<T*>(v)); },
        [](const void* v) { return PrintValue(*static_cast<const T*>(v)); },
        [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
    static constexpr Shape shape{.kind = Kind::Value, .value = &ops};
};

template <class E> struct ShapeOf<std::vector<E>> {
    static_assert(!std::is_same_v<E, bool>,
                  "std::vector<bool> has no addressable elements: use std::uint8_t");
    using V = std::vector<E>;
    static constexpr ListOps ops{
        [](const void* v) { return static_cast<const V*>(v)->size(); },
        [](void* v) -> void* { return &static_cast<V*>(v)->emplace_back(); },
        [](const void* v, std::size_t i) -> const void* { return static_cast<const V*>(v)->data() + i; },
        [](void* v) { static_cast<V*>(v)->pop_back(); }, [](void* v) { static_cast<V*>(v)->clear(); }};
    static constexpr Shape shape{.kind = Kind::List, .element = &shapeOf<E>, .list = &ops};
};

template <class L, class T> struct LinkShape {
    static constexpr LinkOps ops{
        [](void* link, Object* target) {
            T* fits = dynamic_cast<T*>(target);
            if (target && !fits) return false;
            *static_cast<L*>(link) = L(fits);
            return true;
        },
        [](const void* link) -> Object* { return static_cast<const L*>(link)->get(); }};
    static constexpr Shape shape{.kind = Kind::Link, .link = &ops};
};

template <class T> struct ShapeOf<Ref<T>> : LinkShape<Ref<T>, T> {};
template <class T> struct ShapeOf<Weak<T>> : LinkShape<Weak<T>, T> {};

template <std::size_t N>
constexpr Field MakeField(const char (&key)[N], const char* name, const Shape* shape, std::size_t offset) {
    static_assert(N < 256);
    return {.key = key, .name = name, .shape = shape, .at = std::uint16_t(offset), .keyLength = N - 1};
}

template <class Base> constexpr const FieldTable* BaseFields() {
    if constexpr (std::is_void_v<Base>)
        return nullptr;
    else
        return &Base::fields;
}

// Belongs in the class's public part.
#define HAS_FIELDS                                                                                           \
    struct FieldList;                                                                                        \
    static const FieldTable fields

#define FIELD(member) FIELD_AS(#member, member)
#define FIELD_AS(key, member)                                                                                \
    MakeField(key, #member, &shapeOf<decltype(Self::member)>, offsetof(Self, member))

#define FIELDS(Class, ...) FIELDS_ON(Class, void, __VA_ARGS__)
#define FIELDS_ON(Class, Base, ...)                                                                          \
    struct Class::FieldList {                                                                                \
        using Self = Class;                                                                                  \
        static constexpr ::Field list[] = {__VA_ARGS__};                                                     \
    };                                                                                                       \
    constinit const FieldTable Class::fields{#Class, BaseFields<Base>(), Class::FieldList::list};

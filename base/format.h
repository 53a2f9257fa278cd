#pragma once
#include "base/text.h"
#include <concepts>
#include <initializer_list>
#include <stdexcept>
#include <variant>

// The values that a placeholder can show. An enumeration shows its number; pass its name as text instead.
using FormatValue =
    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, float, double, std::string_view>;

struct FormatArg {
    template <std::same_as<bool> T> FormatArg(T v) : value(v) {}   // accepts no pointers
    FormatArg(char) = delete;                                      // pass a text of one character instead
    FormatArg(float v) : value(v) {}
    FormatArg(double v) : value(v) {}

    template <std::signed_integral T> FormatArg(T v) : value(std::int64_t(v)) {}

    template <std::unsigned_integral T>
        requires(!std::same_as<T, bool>)
    FormatArg(T v) : value(std::uint64_t(v)) {}

    template <class T>
        requires std::is_enum_v<T>
    FormatArg(T v) : FormatArg(std::underlying_type_t<T>(v)) {}

    FormatArg(const char* v) : value(std::string_view(v ? v : "")) {}
    FormatArg(std::string_view v) : value(v) {}
    FormatArg(const std::string& v) : value(std::string_view(v)) {}

    FormatArg(const MaybeText& v) {
        if (v) value = std::string_view(*v);
    }

    FormatValue value;
};

struct FormatError : std::invalid_argument {
    using invalid_argument::invalid_argument;
};

// Appends `pattern` to `out` with its placeholders replaced; {{ stands for a brace. Throws FormatError at the
// first placeholder that is malformed or has no argument.
//
//     {0}      the plain value; a float below 10 million has up to 7 digits, a double up to 15
//     {0,5}    at least five characters, padded on the left; {0,-5} on the right
//     {0:D2}   at least two digits           {0:F1}  one decimal        {0:P0}    0.12 as 12 %
//     {0:X4}   hexadecimal, x in lower case  {0:0.0#}, {0:#,##0}        required (0) and optional (#) digits
void AppendFormat(std::string& out, std::string_view pattern, std::initializer_list<FormatArg> args);

// Returns the filled pattern. Any thread may call it.
template <class... A> std::string Format(std::string_view pattern, const A&... args) {
    std::string out;
    AppendFormat(out, pattern, {FormatArg(args)...});
    return out;
}

#pragma once
#include "base/text.h"
#include <concepts>
#include <initializer_list>
#include <stdexcept>
#include <variant>

// What a placeholder can show. An enumeration shows its number; give its name as a text instead.
using FormatValue =
    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, float, double, std::string_view>;

struct FormatArg {
    FormatArg(bool v) : value(v) {}
    FormatArg(float v) : value(v) {}
    FormatArg(double v) : value(v) {}
    template <std::signed_integral T> FormatArg(T v) : value(std::int64_t(v)) {}
    template <std::unsigned_integral T> FormatArg(T v) : value(std::uint64_t(v)) {}
    template <class T>
    requires std::is_enum_v<T> FormatArg(T v) : FormatArg(std::underlying_type_t<T>(v)) {}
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

// Appends `pattern` to `out` with its placeholders replaced: {0}, {0,5}, {0:D2}, {0:F1}, {0:X4}, {0:0.00}; {{
// is a brace. Throws FormatError at the first placeholder that is malformed or has no argument.
void AppendFormat(std::string& out, std::string_view pattern, std::initializer_list<FormatArg> args);

// The formatter of the whole client, on any thread.
template <class... A> std::string Format(std::string_view pattern, const A&... args) {
    std::string out;
    AppendFormat(out, pattern, {FormatArg(args)...});
    return out;
}

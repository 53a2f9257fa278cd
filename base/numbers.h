#pragma once
#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <optional>
#include <stdexcept>
#include <string_view>
#include <type_traits>
#include <utility>

// Signed arithmetic must not overflow. Calculate what is meant to wrap around in the unsigned type of the
// same width.

// Converts `value` to a T: values beyond T's range become its smallest or largest value, not-a-number becomes
// 0, and a fraction is cut off toward zero.
template <class T, class From> constexpr T Saturate(From value) {
    static_assert(std::is_integral_v<T>);
    using Limits = std::numeric_limits<T>;
    if constexpr (std::is_floating_point_v<From>) {
        if (value != value) return 0;
        // The largest T has no exact floating-point form; the power of two above it has.
        constexpr From beyond = From(Limits::max() / 2 + 1) * 2;
        if (value >= beyond) return Limits::max();
        if (value <= From(Limits::min())) return Limits::min();
    } else {
        if (std::cmp_greater(value, Limits::max())) return Limits::max();
        if (std::cmp_less(value, Limits::min())) return Limits::min();
    }
    return static_cast<T>(value);
}

// The nearest whole number; halves are rounded to the even one: 0.5 -> 0, 1.5 -> 2, 2.5 -> 2.
template <class T = int> T RoundHalfEven(double value) { return Saturate<T>(std::nearbyint(value)); }

// a / b, toward zero, for a divisor that comes from outside. Where `/` would end the program, it throws (b is
// 0) or returns the largest value (for the smallest one divided by -1).
template <class T> constexpr T TruncDiv(T a, std::type_identity_t<T> b) {
    static_assert(std::is_integral_v<T>);
    if (b == 0) throw std::domain_error("division by zero");
    if constexpr (std::is_signed_v<T>)
        if (b == -1 && a == std::numeric_limits<T>::min()) return std::numeric_limits<T>::max();
    return a / b;
}

constexpr std::string_view TrimBlanks(std::string_view text) {
    constexpr const char* blanks = " \t\n\v\f\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

// Parses a number, which may have a sign and blanks around it. Returns nothing if `text` contains anything
// else, or if the number is too large for a T.
template <class T> std::optional<T> ParseNumber(std::string_view text) {
    text = TrimBlanks(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value{};
    const char* const end = text.data() + text.size();
    const auto [at, error] = std::from_chars(text.data(), end, value);
    if (text.empty() || at != end || error != std::errc()) return std::nullopt;
    return value;
}

// Parses "true" or "false" in any case. Returns nothing for anything else.
inline std::optional<bool> ParseBool(std::string_view text) {
    text = TrimBlanks(text);
    const auto is = [&](std::string_view word) {
        return std::ranges::equal(text, word, {}, [](char c) { return 'A' <= c && c <= 'Z' ? c + 32 : c; });
    };
    return is("true") ? std::optional(true) : is("false") ? std::optional(false) : std::nullopt;
}

// Whether `flags` holds any of the bits of `flag`.
template <class E>
    requires std::is_enum_v<E>
constexpr bool IsSet(E flags, std::type_identity_t<E> flag) {
    using Bits = std::underlying_type_t<E>;
    return (static_cast<Bits>(flags) & static_cast<Bits>(flag)) != 0;
}

#pragma once
#include <string>
#include <string_view>

// Converts only A to Z, whatever the machine's language.
constexpr char ToLower(char c) { return 'A' <= c && c <= 'Z' ? char(c + ('a' - 'A')) : c; }

inline std::string ToLower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = ToLower(c);
    return lower;
}

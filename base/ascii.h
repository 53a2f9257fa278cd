#pragma once
#include <string>
#include <string_view>

// Changes A to Z only, whatever the language of the machine.
constexpr char ToLower(char c) { return 'A' <= c && c <= 'Z' ? char(c + ('a' - 'A')) : c; }
inline std::string ToLower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = ToLower(c);
    return lower;
}

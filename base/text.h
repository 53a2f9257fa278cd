#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A text that may be missing; missing is not the same as empty. Only where the two differ, else std::string.
using MaybeText = std::optional<std::string>;

inline bool IsNullOrEmpty(const MaybeText& text) { return !text || text->empty(); }

// Texts are UTF-8. What counts, cuts or hashes characters does so in UTF-16 units, and comes through here.
// Ill-formed bytes read as U+FFFD, a lone surrogate is written as U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view units);
std::size_t Utf16Length(std::string_view text);

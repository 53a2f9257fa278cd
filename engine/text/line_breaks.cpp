/*
 * Decides from two neighbouring characters whether a line may end between them, keeping blanks on
 * the line they follow and brackets with what they enclose.
 */
#include "engine/text/line_breaks.h"
#include <string_view>

namespace {
// Characters between which a line may end anywhere: Chinese, Japanese and Korean ones, and pictures.
bool BreaksAnywhere(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFFF0) || c >= 0x1F000;
}

bool IsLetter(char32_t c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }
bool IsIn(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }
}   // namespace

bool MayBreakBetween(char32_t a, char32_t b) {
    if (IsBlank(b)) return false;
    if (IsBlank(a)) return true;
    // "well-known" may break after the hyphen, but "-5" stays whole.
    if (!BreaksAnywhere(a) && !BreaksAnywhere(b)) return a == '-' && IsLetter(b);
    // A shortcut: no character of the two sets below lies in this range.
    const auto plain = [](char32_t c) { return c >= 0x3400 && c < 0xFB00; };
    if (plain(a) && plain(b)) return true;
    return !IsIn(U"([{£¥‘“〈《「『【〔〖（［｛￡￥", a) &&
           !IsIn(U"!%),.:;?]}·¢°’”…‰℃、。々〉》」』】〕〗ー！％），．：；？］｝～", b);
}

bool IsInvisible(char32_t c) {
    // This includes '\r', so "\r\n" acts as a single new line.
    return (c < 0x20 && c != '\t' && c != '\n') || c == 0x7F || c == 0xAD || (c >= 0x200B && c < 0x2010) ||
           (c >= 0xFE00 && c < 0xFE10) || c == 0xFEFF;
}

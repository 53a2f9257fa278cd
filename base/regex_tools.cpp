/*
 * Implements the text tools that measure, cut or replace. The four width functions share one scan,
 * which returns a byte count: the checks compare it with the whole length, and the cuts keep that
 * many bytes. The scan moves by whole characters, so a cut falls between two of them.
 */
#include "base/regex_tools.h"

namespace {
using WhiteList = bool (*)(char32_t);

// How many bytes at the front of `text` fit into `width` places.
std::size_t FittingLength(std::string_view text, int width, WhiteList isInWhiteList) {
    std::string_view rest = text;
    while (!rest.empty()) {
        const std::size_t fittingLength = text.size() - rest.size();
        const char32_t c = TakeCharacter(rest);
        const bool wide = (c >= 0x4E00 && c <= 0x9FA5) || c >= 0x10000 || (isInWhiteList && isInWhiteList(c));
        width -= wide ? 2 : 1;
        // The length before this character: for "a中b" and width 2, a leaves 1 and 中 leaves -1, so
        // 1 byte fits.
        if (width < 0) return fittingLength;
    }
    return text.size();
}
}   // namespace

std::string RegexTools::MatchValue(std::string_view text, std::string_view pattern) {
    const std::vector<RegexMatch> matches = MatchGroup(text, pattern);
    // An empty match and no match give the same result.
    return matches.empty() ? "" : matches[0].Value();
}

bool RegexTools::CheckStrLen(std::string_view source, int width) {
    return FittingLength(source, width, isInWhiteList_) == source.size();
}

std::string RegexTools::TrimStr(std::string_view source, int width) {
    return std::string(source.substr(0, FittingLength(source, width, isInWhiteList_)));
}

bool RegexTools::CheckCharLen(std::string_view source, int width) {
    return FittingLength(source, width, nullptr) == source.size();
}

std::string RegexTools::TrimString(std::string_view source, int width) {
    return std::string(source.substr(0, FittingLength(source, width, nullptr)));
}

std::string RegexTools::ReplaceHalfSpaceToEntireSpace(std::string_view text) {
    return Replaced(text, " ", "\u00A0");
}

// The possessive and atomic parts of the pattern never give back what they took, so an attempt
// that meets a line break before > fails without trying other splits.
void RegexTools::FilterRichText(std::string& text) {
    // Matches the same as "<\/?(?:color\s*=*.*?|b|i|size\s*=*.*?)+?\/?>", which would never finish on a
    // player's text with many unclosed "color".
    static const Regex tags("</?[bi]*+(?:(?<=[bi])/?|(?=color|size)(?>(?:color|size)\\s*+|[^>\\n])++)>");
    text = tags.Replace(text, "");
}

void RegexTools::ReplaceSpecialKey(std::string_view pattern, std::string& text, std::string_view newValue) {
    if (pattern.empty()) return;
    // The matches own copies of their text, so `text` can change during the loop.
    for (const RegexMatch& match : MatchGroup(text, pattern)) text = Replaced(text, match.Value(), newValue);
}

#pragma once
#include "base/regex.h"

// Checks and edits of what players type: names, chat lines, signatures.
class RegexTools {
public:
    static bool CheckRegex(std::string_view source, std::string_view pattern) {
        return Regex(pattern).IsMatch(source);
    }
    // An empty text passes.
    static bool CheckRegex(std::string_view check, const Regex& regex) {
        return check.empty() || regex.IsMatch(check);
    }
    static bool CheckOnlyEnChar(std::string_view source) { return CheckRegex(source, "^[A-Za-z]+$"); }
    static bool CheckEnCharIsUpper(std::string_view source) { return CheckRegex(source, "^[A-Z]+$"); }
    // Only letters, digits, marks and underscores of every script, and vertical bars.
    static bool CheckSpecialChar(std::string_view source) { return CheckRegex(source, "^[\\w|一-龥]+$"); }

    static std::string MatchValue(std::string_view text, std::string_view pattern);   // the first one's
    static std::vector<RegexMatch> MatchGroup(std::string_view text, std::string_view pattern) {
        return Regex(pattern).Matches(text);
    }

    // Whether a text is no wider than `len`, and what of it is: an ideograph takes two places, and so does
    // what stands in the white list, which the ...Char... and ...String functions don't look at.
    static bool CheckStrLen(std::string_view source, int len);
    static std::string TrimStr(std::string_view source, int len);
    static bool CheckCharLen(std::string_view source, int len);
    static std::string TrimString(std::string_view source, int len);
    static void SetWhiteList(bool (*isInWhiteList)(char32_t)) { isInWhiteList_ = isInWhiteList; }

    // The text with no-break spaces in place of ordinary ones, so that no line breaks there.
    static std::string ReplaceHalfSpaceToEntireSpace(std::string_view text);
    // Takes out the tags of colour, size, bold and italic.
    static void FilterRichText(std::string& text);
    // For each match of the pattern, every occurrence of its text is replaced, also those that came in with
    // an earlier one.
    static void ReplaceSpecialKey(std::string_view pattern, std::string& text, std::string_view newValue);

private:
    static inline bool (*isInWhiteList_)(char32_t) = nullptr;
};

#pragma once
#include "base/regex.h"

// Checks and edits of what players type: names, chat lines, signatures.
class RegexTools {
public:
    static bool CheckRegex(std::string_view source, std::string_view pattern) {
        return Regex(pattern).IsMatch(source);
    }

    // An empty text is accepted.
    static bool CheckRegex(std::string_view check, const Regex& regex) {
        return check.empty() || regex.IsMatch(check);
    }

    static bool CheckOnlyEnChar(std::string_view source) { return CheckRegex(source, "^[A-Za-z]+$"); }
    static bool CheckEnCharIsUpper(std::string_view source) { return CheckRegex(source, "^[A-Z]+$"); }
    // Accepts only letters, digits, marks and underscores of any script, and vertical bars.
    static bool CheckSpecialChar(std::string_view source) { return CheckRegex(source, "^[\\w|一-龥]+$"); }

    static std::string MatchValue(std::string_view text, std::string_view pattern);   // the first match

    static std::vector<RegexMatch> MatchGroup(std::string_view text, std::string_view pattern) {
        return Regex(pattern).Matches(text);
    }

    // Check whether a text is at most `width` places wide, or cut it to that width. Ideographs and most
    // emojis take two places. So does a character in the white list, but CheckCharLen and TrimString ignore
    // that list.
    static bool CheckStrLen(std::string_view source, int width);
    static std::string TrimStr(std::string_view source, int width);
    static bool CheckCharLen(std::string_view source, int width);
    static std::string TrimString(std::string_view source, int width);
    static void SetWhiteList(bool (*isInWhiteList)(char32_t)) { isInWhiteList_ = isInWhiteList; }

    // Replaces ordinary spaces with no-break spaces, so that no line breaks there.
    static std::string ReplaceHalfSpaceToEntireSpace(std::string_view text);
    // Removes the tags for color, size, bold and italic.
    static void FilterRichText(std::string& text);
    // Replaces the text of each match everywhere in `text`, even where an earlier replacement inserted it.
    static void ReplaceSpecialKey(std::string_view pattern, std::string& text, std::string_view newValue);

private:
    static inline bool (*isInWhiteList_)(char32_t) = nullptr;
};

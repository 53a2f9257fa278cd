#pragma once
#include "base/text.h"
#include <functional>
#include <memory>
#include <span>
#include <stdexcept>

struct RegexError : std::invalid_argument {
    using invalid_argument::invalid_argument;
};

// One place where a pattern matched: the text of each of its groups, the whole as group 0. A group that took
// no part in it is missing.
struct RegexMatch {
    std::vector<MaybeText> groups;
    std::vector<std::pair<std::string, int>> names;   // of groups

    const std::string& Value() const { return *groups[0]; }
    MaybeText Group(std::string_view name) const {
        for (const auto& [known, group] : names)
            if (known == name) return groups[group];
        return {};
    }
};

// A regular expression over UTF-8 text, with \w, \d, \s and \b by Unicode. Making it again from the same
// pattern costs next to nothing. A text on which it would take too long counts as not matching.
class Regex {
public:
    explicit Regex(std::string_view pattern);   // throws RegexError

    bool IsMatch(std::string_view text) const;                      // anywhere in it
    std::vector<RegexMatch> Matches(std::string_view text) const;   // from left to right, not overlapping
    std::string Replace(std::string_view text, std::string_view to) const;   // by a plain text

private:
    struct Code;
    // Calls use(ends), the begin and end of each group, for every match until that returns false.
    void ForEach(std::string_view text, const std::function<bool(std::span<const std::size_t>)>& use) const;

    std::shared_ptr<const Code> code_;
};

#pragma once
#include "base/text.h"
#include <functional>
#include <memory>
#include <span>
#include <stdexcept>

struct RegexError : std::invalid_argument {
    using invalid_argument::invalid_argument;
};

// One match of a pattern: the text of each group, with the whole match as group 0. Groups that took no part
// in it are missing.
struct RegexMatch {
    std::vector<MaybeText> groups;
    std::vector<std::pair<std::string, int>> names;   // names and numbers of the groups

    const std::string& Value() const { return *groups[0]; }

    MaybeText Group(std::string_view name) const {
        for (const auto& [known, group] : names)
            if (known == name) return groups[group];
        return {};
    }
};

// A regular expression over UTF-8 text; \w, \d, \s and \b follow Unicode. Creating it again from the same
// pattern is cheap. A text on which it would take too long counts as not matching.
class Regex {
public:
    explicit Regex(std::string_view pattern);   // throws RegexError

    bool IsMatch(std::string_view text) const;                      // anywhere in it
    std::vector<RegexMatch> Matches(std::string_view text) const;   // from left to right, not overlapping
    std::string Replace(std::string_view text, std::string_view to) const;   // with plain text

private:
    struct Code;
    // Calls use(offsets) for every match, with the begin and end of each group, until it returns false.
    void ForEach(std::string_view text, const std::function<bool(std::span<const std::size_t>)>& use) const;

    std::shared_ptr<const Code> code_;
};

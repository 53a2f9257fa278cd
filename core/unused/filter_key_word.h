#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace UserText {
// Finds and masks key words in texts. Words are case-sensitive; words of a single character are never found.
class FilterKeyWord {
public:
    void AddFilterWord(std::string_view word);

    void InitFilterWord(const std::vector<std::string>& words) {
        for (const std::string& word : words) AddFilterWord(word);
    }

    void ClearFilterWord() { root_ = {}; }

    bool HasFilterChar(std::string_view text) const { return !FindOne(text).empty(); }
    std::string FindOne(std::string_view text) const;
    // All of them, including overlapping ones, from left to right and shorter ones first.
    std::vector<std::string> FindAll(std::string_view text) const;
    std::string ReplaceFilterChar(std::string_view text, char16_t mask = u'*') const;

private:
    struct TrieNode {
        bool end = false;   // a word ends here
        std::map<char16_t, TrieNode> values;
    };

    // Calls use(first, last) for each word found, until it returns false. The search continues after `first`.
    template <class Use> void Find(std::u16string_view text, const Use& use) const;
    TrieNode root_;
};
}   // namespace UserText

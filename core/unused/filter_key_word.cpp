/*
 * Finds stored words in a text by walking a trie of UTF-16 units from each start position. The
 * public searches convert the text, pass a callback to Find and convert the result back to UTF-8;
 * the callback decides whether the search goes on.
 */
#include "core/unused/filter_key_word.h"
#include "base/text.h"

namespace UserText {
void FilterKeyWord::AddFilterWord(std::string_view word) {
    if (word.empty()) return;
    TrieNode* node = &root_;
    for (const char16_t c : ToUtf16(word)) node = &node->values[c];
    node->end = true;
}

template <class Use> void FilterKeyWord::Find(std::u16string_view text, const Use& use) const {
    for (std::size_t first = 0; first < text.size(); ++first) {
        const TrieNode* node = &root_;
        for (std::size_t last = first; last < text.size(); ++last) {
            // With "ab", "abc" and "bc" stored, "xabcx" yields the pairs (1,2), (1,3) and (2,3).
            const auto next = node->values.find(text[last]);
            if (next == node->values.end()) break;
            node = &next->second;
            if (last > first && node->end && !use(first, last)) return;
        }
    }
}

std::string FilterKeyWord::FindOne(std::string_view text) const {
    const std::u16string units = ToUtf16(text);
    std::string word;
    Find(units, [&](std::size_t first, std::size_t last) {
        word = ToUtf8(std::u16string_view(units).substr(first, last + 1 - first));
        return false;
    });
    return word;
}

std::vector<std::string> FilterKeyWord::FindAll(std::string_view text) const {
    const std::u16string units = ToUtf16(text);
    std::vector<std::string> words;
    Find(units, [&](std::size_t first, std::size_t last) {
        words.push_back(ToUtf8(std::u16string_view(units).substr(first, last + 1 - first)));
        return true;
    });
    return words;
}

std::string FilterKeyWord::ReplaceFilterChar(std::string_view text, char16_t mask) const {
    const std::u16string units = ToUtf16(text);
    std::u16string masked = units;
    // Taking `first` by reference moves Find's outer loop, while its inner loop goes on down the
    // trie. In "xabcx", "ab" masks 1 to 2, then "abc" extends the mask to 3, and the search
    // resumes at 4.
    Find(units, [&](std::size_t& first, std::size_t last) {
        std::fill(masked.begin() + long(first), masked.begin() + long(last) + 1, mask);
        first = last;   // words that begin within this one are skipped
        return true;
    });
    return masked == units ? std::string(text) : ToUtf8(masked);
}
}   // namespace UserText

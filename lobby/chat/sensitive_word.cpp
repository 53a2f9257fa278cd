/*
 * Finds banned words in a text and masks them. OnLoad puts the words into a trie, one node per
 * character, and fills the table from traditional to simplified characters. The searches cut the
 * text into letters and walk the trie from each start until no word continues. Matching works on
 * characters, while the byte offsets serve to cut pieces out of the original text.
 */
#include "lobby/chat/sensitive_word.h"
#include "base/text.h"
#include "core/assets/resources_mgr.h"

namespace {
struct Letter {
    char32_t code;
    std::size_t begin, end;   // in the text
};

// TakeCharacter shortens the view, so the offsets follow from what is left. A one-byte letter
// before a three-byte one gives the ranges 0 to 1 and 1 to 4.
std::vector<Letter> Letters(std::string_view text) {
    std::vector<Letter> letters;
    for (std::string_view left = text; !left.empty();) {
        const std::size_t begin = text.size() - left.size();
        const char32_t code = TakeCharacter(left);
        letters.push_back({code, begin, text.size() - left.size()});
    }
    return letters;
}
}   // namespace

void SensitiveWord::OnLoad() {
    const auto file = [](const char* name) {
        return ResourcesMgr::Instance().GetStreamReaderFromExternal(name);
    };
    const MaybeText pairs = file("XML/SimplifiedText.txt"), words = file("XML/SensitiveText.txt");
    const auto letters = Letters(*pairs);   // pairs of a traditional and a simplified character
    // A last character without a partner is ignored.
    for (std::size_t i = 0; i + 1 < letters.size(); i += 2)
        tradToSimp_[letters[i].code] = letters[i + 1].code;
    for (const std::string& word : SplitNonEmpty(*words, "\r\n")) AddKey(word);
}

void SensitiveWord::OnUnload() {
    words_ = {};
    tradToSimp_.clear();
}

// Keys are stored as given, not through GetSimp, so the searches that use it expect them in
// simplified characters.
void SensitiveWord::AddKey(std::string_view word) {
    if (word.empty()) return;
    TrieNode* node = &words_;
    while (!word.empty()) node = &node->next[TakeCharacter(word)];
    node->isEnd = true;
}

char32_t SensitiveWord::GetSimp(char32_t c) const {
    const auto simplified = tradToSimp_.find(c);
    return simplified == tradToSimp_.end() ? c : simplified->second;
}

bool SensitiveWord::IsContainsFilterChar(std::string_view text) const {
    const auto letters = Letters(text);
    for (std::size_t start = 0; start < letters.size(); ++start) {
        const TrieNode* node = &words_;
        for (std::size_t i = start; i < letters.size() && (node = node->Find(letters[i].code)); ++i)
            if (node->isEnd) return true;
    }
    return false;
}

std::vector<std::string> SensitiveWord::GetContainsFilterChar(std::string_view text) const {
    const auto letters = Letters(text);
    std::vector<std::string> found;
    for (std::size_t start = 0; start < letters.size(); ++start) {
        const TrieNode* node = &words_;
        // Each end on the way counts, so the words found may overlap: with the keys ab, abc and b,
        // the text abc gives ab, abc and b.
        for (std::size_t i = start; i < letters.size() && (node = node->Find(GetSimp(letters[i].code))); ++i)
            if (node->isEnd)
                found.emplace_back(text.substr(letters[start].begin, letters[i].end - letters[start].begin));
    }
    return found;
}

// Searches from left to right for the longest words. Words that begin inside another one are skipped.
std::string SensitiveWord::FilterString(std::string_view text, char mask) const {
    const auto letters = Letters(text);
    std::string filtered;
    for (std::size_t start = 0; start < letters.size();) {
        std::size_t end = start;   // end of the longest word that begins here
        const TrieNode* node = &words_;
        // Goes on past a shorter word. With the keys ab and abcd, the text abcx reaches c without
        // an end there, so end stays 2 and the result is two masks and cx.
        for (std::size_t i = start; i < letters.size() && (node = node->Find(GetSimp(letters[i].code))); ++i)
            if (node->isEnd) end = i + 1;
        if (end == start) {
            filtered += text.substr(letters[start].begin, letters[start].end - letters[start].begin);
            ++start;
        } else {
            filtered.append(end - start, mask);
            start = end;
        }
    }
    return filtered;
}
